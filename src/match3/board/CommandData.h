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

/// Lets the player move stones, or keeps him from it, all but those at some places.
struct AvailableMoveStonesCommandData {
    bool allow;
    std::vector<Position> skipPositions;
    /// Those left out are shown as a match.
    bool showCombination;
};

}  // namespace game::match3
