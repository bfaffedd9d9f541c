#pragma once

#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// A moving platform, given on its first cell.
struct PlatformData {
    PlatformData() = default;
    explicit PlatformData(const Value& settings);

    /// Whether cells must be copied before they move, because some of their properties stay behind.
    bool needSaveClones() const;

    int color = 0;
    int id = 0;
    /// 1 a period of moves, 2 trigger stones, 3 the player's explosions on it.
    int typeActivation = 1;
    /// How it moves: 1 along the path once, 2 back and forth, 3 in a loop; 4 and 5 rotate in place.
    int typeMove = 1;
    /// Steps, or quarter turns, at a time.
    int speed = 1;
    /// Milliseconds.
    int speedTime = 65;
    /// Moves to wait, used in turn; never empty.
    std::vector<int> period = {1};
    /// The periods for the way back; empty if `period` applies both ways.
    std::vector<int> backwardPeriod;
    bool glowed = false;
    bool collision = false;
    /// May leave the active area.
    bool ignoreArea = false;
    /// The cells after the first.
    std::vector<Position> path;
    /// More cells that move along.
    std::vector<Position> unionCells;

    // Which cell properties travel with the platform.
    bool moveDrop = false;
    bool moveClimbSpawn = false;
    bool moveGhostSpawn = false;
    bool moveRuneOut = false;
    bool moveClimbEnd = false;
    bool moveTeleport = false;
    bool moveClinch = false;
    bool moveColumn = true;
};

}  // namespace game::match3
