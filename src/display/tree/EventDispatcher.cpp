/*
 * Keeps a dispatcher's listeners in one list and runs events through it, either on this object
 * alone or up the chain of bubblesTo(). A running dispatch shares the list. Removal therefore
 * works on a copy while one runs, and additions go to the end, beyond the count that the dispatch
 * took at its start.
 */
#include "display/tree/EventDispatcher.h"

#include <algorithm>

namespace game::display {

void EventDispatcher::addEventListener(EventType type, Listener listener) {
    const auto isIt = [&](const Entry& entry) { return entry.type == type && entry.listener == listener; };
    if (_listeners && std::ranges::any_of(*_listeners, isIt)) {
        return;
    }
    removeWhere([](const Entry& entry) { return !entry.listener.isAlive(); });
    if (!_listeners) {
        _listeners = std::make_shared<Entries>();
    }
    _listeners->push_back({type, std::move(listener), ++_lastId});
}

void EventDispatcher::removeEventListener(EventType type, const Listener& listener) {
    removeWhere([&](const Entry& entry) { return entry.type == type && entry.listener == listener; });
}

void EventDispatcher::removeEventListeners(EventType type) {
    removeWhere([type](const Entry& entry) { return entry.type == type; });
}

void EventDispatcher::removeEventListeners() {
    _listeners.reset();
}

template <class Condition>
void EventDispatcher::removeWhere(const Condition& condition) {
    if (!_listeners || std::ranges::none_of(*_listeners, condition)) {
        return;
    }
    if (_listeners.use_count() > 1) {
        _listeners = std::make_shared<Entries>(*_listeners);  // the dispatch on its way keeps the old list
    }
    std::erase_if(*_listeners, condition);
    if (_listeners->empty()) {
        _listeners.reset();
    }
}

Hold EventDispatcher::listen(EventType type, Listener listener) {
    // Removing first forces a new entry with a new id, as a duplicate would not be added. If id 3
    // is renewed as 4, the end of the older Hold finds no 3 and leaves the new entry alone.
    removeEventListener(type, listener);
    addEventListener(type, std::move(listener));
    return Hold(this, [this, id = _lastId] { removeWhere([id](const Entry& entry) { return entry.id == id; }); });
}

bool EventDispatcher::hasEventListener(EventType type) const {
    return _listeners && std::ranges::any_of(*_listeners, [type](const Entry& entry) {
               return entry.type == type && entry.listener.isAlive();
           });
}

void EventDispatcher::dispatchEvent(Event& event) {
    // A bubbling event goes on without listeners here, since an object further up may have some.
    if (!event.bubbles() && !hasEventListener(event.type())) {
        return;
    }
    EventDispatcher* const firstTarget = event.target();
    event.setTarget(this);
    if (event.bubbles()) {
        bubbleEvent(event);
    } else {
        invokeEvent(event);
    }
    // A forwarded event has this object as its target during the nested dispatch, then gets its
    // earlier one back for the listeners still to come.
    if (firstTarget) {
        event.setTarget(firstTarget);
    }
}

void EventDispatcher::bubbleEvent(Event& event) {
    // The whole chain is collected before any listener runs, so one that changes the tree doesn't
    // alter the path, and the references keep the dispatchers alive.
    std::vector<Ref<EventDispatcher>> chain;
    for (EventDispatcher* dispatcher = this; dispatcher; dispatcher = dispatcher->bubblesTo()) {
        chain.push_back(refTo(dispatcher));
    }
    for (const Ref<EventDispatcher>& dispatcher : chain) {
        if (dispatcher->invokeEvent(event)) {
            return;
        }
    }
}

void EventDispatcher::dispatchEventWith(EventType type, bool bubbles, const Value& data) {
    if (bubbles || hasEventListener(type)) {
        Event event(type, bubbles, data);
        dispatchEvent(event);
    }
}

bool EventDispatcher::invokeEvent(Event& event) {
    // This second reference is what tells removeWhere to copy the list.
    const Ref<Entries> listeners = _listeners;
    if (!listeners) {
        return false;
    }
    bool heard = false;
    const size_t count = listeners->size();
    // By index, because a listener that adds another may make the vector reallocate, which
    // invalidates iterators.
    for (size_t i = 0; i < count; ++i) {
        if ((*listeners)[i].type != event.type()) {
            continue;
        }
        heard = true;
        event.setCurrentTarget(this);
        (*listeners)[i].listener(event);
        if (event.stopsImmediatePropagation()) {
            return true;
        }
    }
    return heard && event.stopsPropagation();
}

}  // namespace game::display
