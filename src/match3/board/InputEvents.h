// The player's gestures. Touches and replays send the same ones, on the level's dispatcher.
#pragma once

#include "platform/events/Event.h"
#include "platform/geom/Point.h"

namespace game::match3 {

class Direction;
class GameCell;
class GameStone;

/// The player drags a stone to swap it with its neighbour.
class DragEvent : public events::Event {
public:
    static constexpr events::EventOf<DragEvent> DRAG = "dragEvent";

    DragEvent(GameStone* dragged, GameStone* neighbour, const Direction* where)
        : Event(DRAG), stone(dragged), stone2(neighbour), direction(where) {}

    GameStone* const stone;
    /// Null at the edge of the board.
    GameStone* const stone2;
    const Direction* const direction;
};

/// A cell is tapped for a booster, or pointed at.
class InteractiveStoneMouseEvent : public events::Event {
public:
    static constexpr events::EventOf<InteractiveStoneMouseEvent> RAW_CLICK = "rawClickEvent";
    /// InteractionController dispatches this in response to a raw click.
    static constexpr events::EventOf<InteractiveStoneMouseEvent> CLICK = "clickEvent";
    static constexpr events::EventOf<InteractiveStoneMouseEvent> OVER = "overEvent";
    static constexpr events::EventOf<InteractiveStoneMouseEvent> OUT = "outEvent";

    InteractiveStoneMouseEvent(events::EventOf<InteractiveStoneMouseEvent> type, Point place, GameCell* target)
        : Event(type), coords(place), cell(target) {}

    /// For a click, the centre of the cell in board pixels; otherwise its column and row.
    const Point coords;
    GameCell* const cell;
};

/// The player draws a way over the board: "swipeStart" with its first stone, "swipeNext" with the finger's
/// position, and "swipeEnd".
class SwipeEvent : public events::Event {
public:
    static constexpr events::EventOf<SwipeEvent> SWIPE_START = "swipeStart";
    static constexpr events::EventOf<SwipeEvent> SWIPE_NEXT = "swipeNext";
    static constexpr events::EventOf<SwipeEvent> SWIPE_END = "swipeEnd";

    explicit SwipeEvent(events::EventOf<SwipeEvent> type, GameStone* stone = nullptr, Point point = {})
        : Event(type), swipeStone(stone), finger(point) {}

    GameStone* const swipeStone;
    /// In pixels of the board.
    const Point finger;
};

/// An event of a pool of objects. It has no payload.
class ObjectPoolEvent : public events::Event {
public:
    explicit ObjectPoolEvent(std::string type) : Event(std::move(type)) {}
};

}  // namespace game::match3
