// What the board's view shows of climbing stones; see match3/timeline/ViewActions.h.
#pragma once

#include <vector>

#include "match3/board/M3GameConstants.h"
#include "match3/board/Position.h"

namespace game::match3 {

class GameCell;
class GameStone;

/// One step of a climber. The two stones have changed places already.
struct ClimbStoneMoveData {
    GameStone* climb;
    /// The stone that it passed. It may be an empty one.
    GameStone* stone;
    /// The cell that the climber left.
    Position start;
};

struct ClimbMoveViewAction {
    static constexpr float DURATION = M3GameConstants::DURATION_STONE_MOVE;
    std::vector<ClimbStoneMoveData> climsToMove;
};

/// A climber leaves the board through an exit. Its `penalti` tells how many moves it takes along.
struct ClimbFlyViewAction {
    const GameStone* stone;
    const GameCell* exit;
};

}  // namespace game::match3
