// What the board's view shows of wolves; see match3/timeline/ViewActions.h.
#pragma once

#include "match3/board/Position.h"

namespace game::match3 {

class Direction;
class GameStone;

/// Seconds for one step of a wolf.
inline constexpr float WOLF_SWAP_DURATION = 0.64f;

/// The wolf turns to face left or right.
struct WolfRotateViewAction {
    const GameStone* stone;
    const Direction* direction;
};

/// The wolf is stunned, or recovers.
struct WolfStunViewAction {
    const GameStone* stone;
    bool stunned;
};

/// The wolf has changed places with a stone.
struct WolfSwapViewAction {
    GameStone* wolf;
    GameStone* other;
};

/// The wolf has stepped from a cell onto the stone that it eats.
struct WolfEatViewAction {
    GameStone* wolf;
    const GameStone* food;
    Position from;
};

}  // namespace game::match3
