#pragma once

#include <vector>

#include "match3/board/SwapblockData.h"
#include "match3/mechanics/activation/ActivationChecker.h"

namespace game::match3 {

class GameCell;

/// A swap block in a running level.
struct Swapblock {
    /// Seconds that its last move takes.
    float getTotalTime() const;

    SwapblockData* data;
    ActivationChecker checker;
    /// The cell on which it began, followed by the cells of its path.
    std::vector<GameCell*> pathCells;
    GameCell* currentCell;
    /// The number of steps made so far.
    size_t movedCount = 0;
    /// The positions of its last move, from the first to the last.
    std::vector<Position> path = {};
};

}  // namespace game::match3
