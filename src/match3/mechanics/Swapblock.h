#pragma once

#include <utility>
#include <vector>

#include "match3/board/SwapblockData.h"
#include "match3/timeline/PathItem.h"

namespace game::match3 {

/// A swap block in a running level.
struct Swapblock {
    const SwapblockData* data = nullptr;
    /// The cells of its last move, from the first to the last.
    std::vector<PathItem> path;

    /// From where to where it slid in that move: without its jumps through teleports.
    std::vector<std::pair<Position, Position>> getSteps() const;
    /// The seconds that the move takes. Long moves are faster.
    float getTotalTime() const;
};

}  // namespace game::match3
