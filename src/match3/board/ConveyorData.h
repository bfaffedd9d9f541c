#pragma once

#include <string>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;

/// Where stones leave a conveyor or come back, and the side that the opening faces.
struct PortalPosition {
    Position position;
    std::string direction;

    /// Null if the level file names no valid direction.
    const Direction* getDirrection() const;
};

/// A conveyor, given on its first cell.
struct ConveyorData {
    ConveyorData() = default;
    explicit ConveyorData(const Value& settings);

    int color = 0;
    int id = 0;
    /// What makes it move: 1 a period of moves, 2 trigger stones, 3 the player's explosions on it.
    int typeActivation = 1;
    int speed = 1;
    /// The period, in moves.
    int period = 1;
    bool glowed = false;
    /// The cells after the first.
    std::vector<Position> path;
    std::vector<PortalPosition> portals;

    // Which cell properties travel with the conveyor.
    bool moveDrop = false;
    bool moveClimbSpawn = false;
    bool moveGhostSpawn = false;
    bool moveClinch = false;
};

}  // namespace game::match3
