#pragma once

#include "display/tree/EventDispatcher.h"

namespace game::services {

/// One-shot listeners: calls back on an object's next event of a type, and only then.
class E {
public:
    E() = delete;

    using Callback = Delegate<void()>;

    /// Callbacks for the same event are called in the order of adding; one added twice is called twice. Called from a
    /// callback, it waits for the next event.
    static void once(display::EventDispatcher* dispatcher, display::EventType type, Callback callback);

    /// Removes one callback, or all of this type. Returns whether there were any of the type.
    static bool unTriggerEvent(display::EventDispatcher* dispatcher, display::EventType type, const Callback& callback);
    static bool unTriggerEvent(display::EventDispatcher* dispatcher, display::EventType type);
    static void unTrigger(display::EventDispatcher* dispatcher);
};

}  // namespace game::services
