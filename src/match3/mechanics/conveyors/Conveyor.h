#pragma once

#include <span>
#include <vector>

#include "match3/board/ConveyorData.h"
#include "match3/board/M3GameConstants.h"
#include "match3/mechanics/activation/Carrier.h"

namespace game::match3 {

/// Where a belt comes from and where it leads, seen from one of its cells. Either may be null at the ends of a belt.
struct ConveyorDirections {
    /// Towards the previous cell.
    const Direction* direction1 = nullptr;
    /// Towards the next cell.
    const Direction* direction2 = nullptr;
};

/// A belt in a running level. Its cells are in the order of its path, and the last feeds the first.
class Conveyor : public Carrier {
public:
    Conveyor(const ConveyorData& settings, std::vector<GameCell*> cells, const LevelCounter& counter);

    /// Seconds that stones take for one cell.
    static constexpr float SECONDS_PER_CELL = CELL * 0.007f;

    /// Without a direction where no neighbour on the path is in line with the cell.
    ConveyorDirections getConveyorDirections(size_t index) const;

    // The side through which stones leave the belt at a cell, or come back onto it; null where there is no portal.
    const Direction* getPortalInDirection(size_t index) const { return _portals[index].in; }
    const Direction* getPortalOutDirection(size_t index) const { return _portals[index].out; }

    /// One step of a stone on the belt.
    struct Step {
        /// Through a portal: the position behind the exit.
        Position from;
        Position to;
        /// Both null unless the step passes a portal.
        const Direction* teleportInDirection = nullptr;
        const Direction* teleportOutDirection = nullptr;
        /// The cell that the stone leaves.
        Position in;
    };
    /// The steps that the last move took from one of the cells.
    std::vector<Step> getMovePath(size_t index) const;
    /// The cell at which those steps end.
    GameCell* getTarget(size_t index) const { return unionCells[(index + steps) % unionCells.size()]; }
    /// Seconds that the last move takes.
    float getTotalTime() const;

    const ConveyorData& data;
    /// The number of cells by which the last move has carried the stones.
    size_t steps = 0;

private:
    struct Portal {
        const Direction* in = nullptr;
        const Direction* out = nullptr;
    };

    Position positionAt(size_t index) const;
    const Direction* getPortalDirrection(size_t index) const;

    std::vector<Portal> _portals;  // one for each cell
};

}  // namespace game::match3
