#pragma once

#include "display/tree/Event.h"

namespace game::board_view {

/// An event of the board's display objects that carries any value and doesn't bubble. It has no fixed type.
class ZizoZerEvent : public display::Event {
public:
    ZizoZerEvent(display::EventType type, const Value& data) : Event(type, false, data) {}
};

}  // namespace game::board_view
