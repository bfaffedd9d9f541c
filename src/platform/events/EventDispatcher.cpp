/*
 * Keeps one list of registrations per event type, sorted by priority, and replaces it as a whole
 * on a change. A dispatch first collects the way from this dispatcher up through its parents, with
 * the list each has at that moment. It then visits the parents from the outermost inwards, this
 * dispatcher itself and, if the event bubbles, the parents again on the way out.
 */
#include "platform/events/EventDispatcher.h"

#include <algorithm>
#include <ranges>

#include "platform/base/Log.h"

namespace game::events {

void EventDispatcher::addEventListener(std::string_view type, Listener listener, bool useCapture, int priority) {
    Registrations changed;
    if (const auto current = registrationsFor(type)) {
        // Registrations whose owner is gone are dropped here, and the shortened list is stored
        // only if the listener turns out to be new.
        std::ranges::copy_if(*current, std::back_inserter(changed),
                             [](const Registration& one) { return one.listener.isAlive(); });
    }
    const bool known = std::ranges::any_of(
        changed, [&](const Registration& one) { return one.useCapture == useCapture && one.listener == listener; });
    if (known) {
        return;
    }
    // Stops at the first lower priority: in 5, 0, 0 a new 3 goes second and a new 0 goes last.
    const auto place = std::ranges::find_if(changed, [&](const Registration& one) { return one.priority < priority; });
    changed.insert(place, {std::move(listener), useCapture, priority, ++_lastId});
    _registrations.insert_or_assign(std::string(type), std::make_shared<const Registrations>(std::move(changed)));
}

void EventDispatcher::removeEventListener(std::string_view type, const Listener& listener, bool useCapture) {
    removeWhere(type,
                [&](const Registration& one) { return one.useCapture == useCapture && one.listener == listener; });
}

template <class Condition>
void EventDispatcher::removeWhere(std::string_view type, const Condition& condition) {
    const auto found = _registrations.find(type);
    if (found == _registrations.end()) {
        return;
    }
    Registrations changed = *found->second;
    std::erase_if(changed, condition);
    if (changed.empty()) {
        _registrations.erase(found);
    } else {
        found->second = std::make_shared<const Registrations>(std::move(changed));
    }
}

Hold EventDispatcher::listen(std::string_view type, Listener listener, int priority) {
    // Removing an equal listener first makes sure that the next call isn't skipped as a duplicate,
    // so _lastId is the id of this registration. An older Hold carries the former id and finds
    // nothing to remove.
    removeEventListener(type, listener);
    addEventListener(type, std::move(listener), false, priority);
    return Hold(this, [this, name = std::string(type), id = _lastId] {
        removeWhere(name, [id](const Registration& one) { return one.id == id; });
    });
}

bool EventDispatcher::hasEventListener(std::string_view type) const {
    const auto registrations = registrationsFor(type);
    return registrations &&
           std::ranges::any_of(*registrations, [](const Registration& one) { return one.listener.isAlive(); });
}

bool EventDispatcher::dispatchEvent(Event& event) {
    const std::vector<Stop> way = wayOf(event);
    // A listener that dispatches this event again gets a fresh run, and the outer one is put back
    // afterwards. The prevented default isn't part of the run, so it carries over.
    const Event::Run outer = std::exchange(event._run, {.target = this});
    // The way starts with the target. For C within B within A it is C, B, A: capturing visits A,
    // B, and bubbling B, A.
    for (const Stop& parent : way | std::views::drop(1) | std::views::reverse) {
        visit(parent, Event::Phase::Capture, event);
    }
    visit(way.front(), Event::Phase::Target, event);
    if (event.bubbles()) {
        for (const Stop& parent : way | std::views::drop(1)) {
            visit(parent, Event::Phase::Bubble, event);
        }
    }
    event._run = outer;
    return !event.isDefaultPrevented();
}

std::vector<EventDispatcher::Stop> EventDispatcher::wayOf(const Event& event) {
    std::vector<Stop> way;
    for (EventDispatcher* one = this; one; one = one->parentDispatcher()) {
        way.push_back({one->weak_from_this().lock(), one, one->registrationsFor(event.type())});
    }
    return way;
}

void EventDispatcher::visit(const Stop& stop, Event::Phase phase, Event& event) {
    if (event._run.stopped || !stop.registrations) {
        return;
    }
    event._run.currentTarget = stop.dispatcher;
    event._run.phase = phase;
    for (const Registration& one : *stop.registrations) {
        // At the target itself the phase isn't Capture, so capturing listeners registered there
        // aren't called.
        if (one.useCapture == (phase == Event::Phase::Capture)) {
            log::contained(event.type(), [&] { one.listener(event); });
        }
        // stopPropagation() is checked only on entry, so the other listeners of this dispatcher
        // still run; only the immediate stop ends the loop.
        if (event._run.stoppedImmediately) {
            return;
        }
    }
}

Ref<const EventDispatcher::Registrations> EventDispatcher::registrationsFor(std::string_view type) const {
    const auto found = _registrations.find(type);
    return found == _registrations.end() ? nullptr : found->second;
}

}  // namespace game::events
