#pragma once

#include "display/tree/Event.h"

namespace game::display {

class WheelEvent : public Event {
public:
    inline static const EventOf<WheelEvent> SCROLL_ENABLE = "scroll_enable";
    inline static const EventOf<WheelEvent> SCROLL_DISABLE = "scroll_disable";

    explicit WheelEvent(EventOf<WheelEvent> type, bool bubbles = false, int wheelDelta = 0)
        : Event(type, bubbles), delta(wheelDelta) {}

    int delta;
};

}  // namespace game::display
