#pragma once

#include <functional>
#include <vector>

#include "display/tree/EventDispatcher.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/Tween.h"

namespace game::flow {

/// What an object waits for during one phase of its life: listeners, delayed calls and Holds. clear() ends them all;
/// after it no handler runs, not even for an event that is being dispatched. The owner is kept alive while one runs.
class Subscriptions {
public:
    explicit Subscriptions(Object& owner) : _owner(owner) {}
    Subscriptions(const Subscriptions&) = delete;
    Subscriptions& operator=(const Subscriptions&) = delete;
    ~Subscriptions() { clear(); }

    /// A handler takes the event, or nothing.
    template <class Event, class Handler>
    void on(events::EventDispatcher& dispatcher, events::EventOf<Event> type, Handler handler, int priority = 0) {
        hold(dispatcher.listen(type, events::ListenerOf<Event>::closure(&_owner, guarded<Event>(std::move(handler))),
                               priority));
    }
    template <class Handler>
    void on(events::EventDispatcher& dispatcher, std::string_view type, Handler handler, int priority = 0) {
        hold(dispatcher.listen(type, events::Listener::closure(&_owner, guarded<events::Event>(std::move(handler))),
                               priority));
    }
    template <class Event, class Handler>
    void on(display::EventDispatcher& dispatcher, display::EventOf<Event> type, Handler handler) {
        hold(dispatcher.listen(type, display::ListenerOf<Event>::closure(&_owner, guarded<Event>(std::move(handler)))));
    }
    template <class Handler>
    void on(display::EventDispatcher& dispatcher, display::EventType type, Handler handler) {
        hold(dispatcher.listen(type, display::Listener::closure(&_owner, guarded<display::Event>(std::move(handler)))));
    }
    tween::Tween after(double seconds, std::function<void()> step);
    void hold(Hold held) { _holds.push_back(std::move(held)); }
    /// A callback for somebody else to keep, which does nothing after clear().
    Delegate<void()> callback(std::function<void()> step);

    void clear();

private:
    template <class Event, class Handler>
    std::function<void(Event&)> guarded(Handler handler) {
        return [phase = Weak<bool>(_phase), handler = std::move(handler)](Event& event) {
            if (phase.expired()) {
                return;
            }
            if constexpr (std::invocable<Handler, Event&>) {
                handler(event);
            } else {
                handler();
            }
        };
    }

    Object& _owner;
    Ref<bool> _phase = std::make_shared<bool>();  // replaced by clear()
    std::vector<Hold> _holds;
};

}  // namespace game::flow
