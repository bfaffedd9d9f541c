#pragma once

#include <vector>

#include "display/tree/Event.h"
#include "platform/base/Hold.h"
#include "platform/base/ListenerOf.h"

namespace game::display {

/// An object and its method: addEventListener(Event::TRIGGERED, {this, &Shop::onBuy}).
using Listener = Delegate<void(Event&)>;
template <class E>
using ListenerOf = game::ListenerOf<Event, E>;

/// Listeners may add and remove listeners and dispatch events while one is on its way. A dispatch calls those that were
/// there when it came to this object: one added meanwhile waits for the next event, one removed meanwhile may still be
/// called once.
class EventDispatcher : public Object {
public:
    /// Adding the same listener again changes nothing.
    void addEventListener(EventType type, Listener listener);
    void removeEventListener(EventType type, const Listener& listener);
    void removeEventListeners(EventType type);
    void removeEventListeners();
    /// Adds the listener until the Hold ends. Listening again renews the registration: the listener is called once,
    /// until the newest Hold ends.
    Hold listen(EventType type, Listener listener);
    bool hasEventListener(EventType type) const;

    // The same for listeners that take the class of the type's events.
    template <class E>
    void addEventListener(EventOf<E> type, ListenerOf<E> listener) {
        addEventListener(EventType(type), Listener(std::move(listener)));
    }
    template <class E>
    void removeEventListener(EventOf<E> type, const ListenerOf<E>& listener) {
        removeEventListener(EventType(type), static_cast<const Listener&>(listener));
    }
    template <class E>
    Hold listen(EventOf<E> type, ListenerOf<E> listener) {
        return listen(EventType(type), Listener(std::move(listener)));
    }

    /// An event that bubbles goes from a display object up to the top of its tree, as the tree stands now.
    void dispatchEvent(Event& event);
    void dispatchEventWith(EventType type, bool bubbles = false, const Value& data = {});
    template <class E>
    void dispatchEventWith(EventOf<E> type, bool bubbles = false, const Value& data = {}) = delete;  // makes no E

    /// Calls this object's listeners alone. Returns whether the event stops here.
    bool invokeEvent(Event& event);

    void dispose() override { removeEventListeners(); }

protected:
    /// The next dispatcher for a bubbling event.
    virtual EventDispatcher* bubblesTo() const { return nullptr; }

private:
    struct Entry {
        EventType type;
        Listener listener;
        int id;
    };
    using Entries = std::vector<Entry>;

    void bubbleEvent(Event& event);
    template <class Condition>
    void removeWhere(const Condition& condition);

    Ref<Entries> _listeners;  // shared with running dispatches; null without listeners
    int _lastId = 0;
};

}  // namespace game::display
