// The events of the application's services. The display list has events of its own; the two never mix.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Hold.h"
#include "platform/base/ListenerOf.h"
#include "platform/events/Event.h"

namespace game::events {

using Listener = Delegate<void(Event&)>;
template <class E>
using ListenerOf = game::ListenerOf<Event, E>;

/// Calls its listeners synchronously, those of higher priority first, equal ones in the order in which they were added.
///
/// A listener may add and remove listeners, dispatch again, and destroy the dispatcher: the dispatch under way goes on
/// with the listeners it began with. A listener is dropped with its owner; an error in one is logged and doesn't affect
/// the others.
class EventDispatcher : public Object {
public:
    /// Adding an equal listener again changes nothing. With useCapture it receives the events of dispatchers below this
    /// one, before they do; else those dispatched here, and those that bubble up.
    void addEventListener(std::string_view type, Listener listener, bool useCapture = false, int priority = 0);
    void removeEventListener(std::string_view type, const Listener& listener, bool useCapture = false);
    /// Adds the listener until the Hold ends. For one that must stop while its owner lives on, as after dispose().
    /// Listening again renews the registration: the listener is called once, until the newest Hold ends.
    Hold listen(std::string_view type, Listener listener, int priority = 0);
    bool hasEventListener(std::string_view type) const;

    // The same for listeners that take the class of the type's events.
    template <class E>
    void addEventListener(EventOf<E> type, ListenerOf<E> listener, bool useCapture = false, int priority = 0) {
        addEventListener(std::string_view(type), Listener(std::move(listener)), useCapture, priority);
    }
    template <class E>
    void removeEventListener(EventOf<E> type, const ListenerOf<E>& listener, bool useCapture = false) {
        removeEventListener(std::string_view(type), static_cast<const Listener&>(listener), useCapture);
    }
    template <class E>
    Hold listen(EventOf<E> type, ListenerOf<E> listener, int priority = 0) {
        return listen(std::string_view(type), Listener(std::move(listener)), priority);
    }

    /// Returns false when a listener prevented the default.
    bool dispatchEvent(Event& event);
    bool dispatchEvent(Event&& event) { return dispatchEvent(event); }

protected:
    /// The dispatcher that captures this one's events and receives those that bubble.
    virtual EventDispatcher* parentDispatcher() const { return nullptr; }

private:
    struct Registration {
        Listener listener;
        bool useCapture;
        int priority;
        int id;
    };
    using Registrations = std::vector<Registration>;

    /// A dispatcher on an event's path, kept alive during the dispatch, and its listeners as they were at the start.
    struct Stop {
        Ref<Object> kept;
        EventDispatcher* dispatcher;
        Ref<const Registrations> registrations;
    };

    std::vector<Stop> wayOf(const Event& event);
    static void visit(const Stop& stop, Event::Phase phase, Event& event);
    Ref<const Registrations> registrationsFor(std::string_view type) const;
    template <class Condition>
    void removeWhere(std::string_view type, const Condition& condition);

    /// A list is never changed, only replaced: dispatches under way hold on to theirs.
    std::map<std::string, Ref<const Registrations>, std::less<>> _registrations;
    int _lastId = 0;
};

}  // namespace game::events
