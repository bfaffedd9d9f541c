#pragma once

#include <string>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;
class GameCell;

/// A cell's part in the roads on which motion stones travel.
struct MotionData {
    // The values of motionType.
    static constexpr int START = 1;
    static constexpr int FINISH = 2;
    static constexpr int PORTAL_IN = 3;
    static constexpr int PORTAL_OUT = 4;

    MotionData() = default;
    /// `random`, in [0, 1), chooses among the stones that the settings allow. Take it from
    /// RandomGenerator::settingsRandom, so that a replayed level chooses the same.
    MotionData(const Value& settings, double random);

    /// Copies the state of the same cell on another board.
    void apply(const MotionData& origin);

    Value getData() const;
    /// getData() as a JSON text.
    std::string toJSON() const;

    /// Filled by the mechanic from the road.
    std::vector<GameCell*> roadCells;
    /// The kind of motion stone, 1 to 5.
    int subType = 1;
    /// The stone here can't be swapped.
    bool locked = false;
    /// A stone is on its way through this entry, so no other may enter.
    bool lockPortalIn = false;
    int motionType = 0;
    std::vector<int> subTypes;
    std::vector<Position> road;
    /// Pairs the two ends of a portal.
    int id = 0;
    /// Keys that a portal still needs.
    int keyCount = 0;
    /// A portal covers the cells from this one to its neighbour in this direction.
    const Direction* portalPivot = nullptr;
    bool neighbour = false;
};

}  // namespace game::match3
