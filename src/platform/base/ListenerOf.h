#pragma once

#include <concepts>

#include "platform/base/Delegate.h"

namespace game {

/// A listener to events of the class Event: an object and its method, which takes an Event or one of its bases.
///
/// It is kept and called like a listener to any event. That is safe because the type under which it is added says which
/// class the events have: an EventOf<Event> is taken by the constructors of that class alone.
template <class AnyEvent, class Event>
class ListenerOf : public Delegate<void(AnyEvent&)> {
    using Base = Delegate<void(AnyEvent&)>;

public:
    template <class T, class Owner, class Taken>
    ListenerOf(T* target, void (Owner::*method)(Taken&)) : Base(Base::narrowed(target, method)) {
        static_assert(std::derived_from<Event, Taken>,
                      "the events of this type are of another class than the method takes");
    }

    /// See Delegate::closure().
    template <class Function>
    static ListenerOf closure(Object* owner, Function function) {
        static_assert(std::invocable<Function&, Event&>,
                      "the events of this type are of another class than the closure takes");
        return Base::closure(
            owner, [function = std::move(function)](AnyEvent& event) mutable { function(static_cast<Event&>(event)); });
    }

private:
    ListenerOf(Base listener) : Base(std::move(listener)) {}
};

}  // namespace game
