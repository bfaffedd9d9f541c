/*
 * Keeps one list of waiting callbacks, with one entry and one real listener for each pair of
 * dispatcher and event type. once() extends the entry or creates it together with its listener;
 * the event itself or a cancelling call removes both. Changes must keep that pairing, or an event
 * would find no callbacks or callbacks no event.
 */
#include "services/calls/E.h"

#include <algorithm>

namespace game::services {

namespace {

using display::EventDispatcher;
using display::EventType;

struct Waiting {
    Weak<Object> dispatcher;  // weak, because a new object may get the address of a destroyed one
    EventType type;
    std::vector<E::Callback> callbacks;

    bool isFor(const EventDispatcher* other, EventType otherType) const {
        // The reference of a destroyed dispatcher locks to null, so its entry can't match a living
        // object at the same address.
        return type == otherType && dispatcher.lock().get() == other;
    }
};

std::vector<Waiting> all;

void onEvent(display::Event& event);

auto find(const EventDispatcher* dispatcher, EventType type) {
    return std::ranges::find_if(all, [&](const Waiting& waiting) { return waiting.isFor(dispatcher, type); });
}

void remove(std::vector<Waiting>::iterator waiting, EventDispatcher* dispatcher) {
    // The listener goes first because the type is read from the entry, which erase() destroys. The
    // iterator is invalid afterwards.
    dispatcher->removeEventListener(waiting->type, &onEvent);
    all.erase(waiting);
}

void onEvent(display::Event& event) {
    const auto waiting = find(event.currentTarget(), event.type());
    if (waiting == all.end()) {
        return;
    }
    // The callbacks are moved out and the entry is removed before the first call. A callback may
    // itself change the list, which would invalidate the iterator, and a once() for the same event
    // then makes a new entry instead of extending this loop.
    const std::vector<E::Callback> callbacks = std::move(waiting->callbacks);
    remove(waiting, event.currentTarget());
    for (const E::Callback& callback : callbacks) {
        callback();
    }
}

}  // namespace

void E::once(EventDispatcher* dispatcher, EventType type, Callback callback) {
    auto waiting = find(dispatcher, type);
    if (waiting == all.end()) {
        // Entries of destroyed dispatchers are cleared out only when a new one is added. This may
        // move the others, so the iterator is set anew below.
        std::erase_if(all, [](const Waiting& each) { return each.dispatcher.expired(); });
        all.push_back({weakTo(dispatcher), type, {}});
        waiting = std::prev(all.end());
        dispatcher->addEventListener(type, &onEvent);
    }
    waiting->callbacks.push_back(std::move(callback));
}

bool E::unTriggerEvent(EventDispatcher* dispatcher, EventType type, const Callback& callback) {
    const auto waiting = find(dispatcher, type);
    if (waiting == all.end()) {
        return false;
    }
    std::vector<Callback>& callbacks = waiting->callbacks;
    // Only the first match is removed: a callback added twice is still called once.
    if (const auto found = std::ranges::find(callbacks, callback); found != callbacks.end()) {
        callbacks.erase(found);
    }
    if (callbacks.empty()) {
        remove(waiting, dispatcher);
    }
    return true;
}

bool E::unTriggerEvent(EventDispatcher* dispatcher, EventType type) {
    const auto waiting = find(dispatcher, type);
    if (waiting == all.end()) {
        return false;
    }
    remove(waiting, dispatcher);
    return true;
}

void E::unTrigger(EventDispatcher* dispatcher) {
    const auto isIts = [dispatcher](const Waiting& waiting) { return waiting.dispatcher.lock().get() == dispatcher; };
    // Each removal invalidates the iterators, so the search starts again from the front.
    for (auto waiting = std::ranges::find_if(all, isIts); waiting != all.end();
         waiting = std::ranges::find_if(all, isIts)) {
        remove(waiting, dispatcher);
    }
}

}  // namespace game::services
