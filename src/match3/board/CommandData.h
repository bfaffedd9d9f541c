// What the tutorial hands to its commands.
#pragma once

#include <vector>

#include "match3/board/Position.h"

namespace game::match3 {

struct StonesVisibleCommandData {
    int posX;
    int posY;
    int radius;
};

/// Allows or forbids the player to move stones, except for those at the listed positions.
struct AvailableMoveStonesCommandData {
    bool allow;
    std::vector<Position> skipPositions;
    /// The excepted stones are highlighted as a match.
    bool showCombination;
};

}  // namespace game::match3
