#pragma once

#include "display/tree/EventDispatcher.h"

namespace game::services {

/// Calls back on an object's next event of a type, and then no more.
class E {
public:
    E() = delete;

    using Callback = Delegate<void()>;

    /// Callbacks for the same event are called in the order of adding; one added twice, twice. From a callback on, this
    /// waits for the event after the present one.
    static void once(display::EventDispatcher* dispatcher, display::EventType type, Callback callback);

    /// Takes one callback back, or all of this type. Returns whether there were any of the type.
    static bool unTriggerEvent(display::EventDispatcher* dispatcher, display::EventType type, const Callback& callback);
    static bool unTriggerEvent(display::EventDispatcher* dispatcher, display::EventType type);
    static void unTrigger(display::EventDispatcher* dispatcher);
};

}  // namespace game::services
