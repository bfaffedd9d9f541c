#pragma once

#include "display/tree/Event.h"

namespace game::display {

class WheelEvent : public Event {
public:
    inline static const EventType SCROLL_ENABLE = "scroll_enable";
    inline static const EventType SCROLL_DISABLE = "scroll_disable";

    explicit WheelEvent(EventType type, bool bubbles = false, int wheelDelta = 0)
        : Event(type, bubbles), delta(wheelDelta) {}

    int delta;
};

}  // namespace game::display
