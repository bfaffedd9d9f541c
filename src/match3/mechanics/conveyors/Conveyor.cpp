/*
 * Works out the geometry of a belt: which sides its portals face, where its neighbours lie, and
 * which steps a move consists of. Indexes run along the path and wrap at its end. The paths and
 * the total time depend on the number of steps, which has to be set before they are asked for.
 */
#include "match3/mechanics/conveyors/Conveyor.h"

#include <algorithm>

#include "match3/board/GameCell.h"

namespace game::match3 {

// The settings are kept by reference and must outlive the belt. The cells are moved into the base,
// so the portals are sized by unionCells.
Conveyor::Conveyor(const ConveyorData& settings, std::vector<GameCell*> cells, const LevelCounter& counter)
    : Carrier{settings.id, settings.glowed, {settings.typeActivation, counter, {settings.period}}, std::move(cells)},
      data(settings),
      _portals(unionCells.size()) {
    bool isExit = true;  // exits and entries alternate along the path
    for (size_t index = 0; index < unionCells.size(); ++index) {
        if (std::ranges::count(data.portals, positionAt(index), &PortalPosition::position) > 0) {
            (isExit ? _portals[index].out : _portals[index].in) = Direction::invert(getPortalDirrection(index));
            isExit = !isExit;
        }
    }
}

Position Conveyor::positionAt(size_t index) const {
    return unionCells[index % unionCells.size()]->position();
}

/// The direction from a portal to the belt's cell beside it.
const Direction* Conveyor::getPortalDirrection(size_t index) const {
    const Position portal = positionAt(index);
    const auto isBeside = [&](size_t other) { return Position::distance(portal, positionAt(other)) == 1; };
    const bool isLast = index + 1 == unionCells.size();
    const Direction* direction = nullptr;
    // The previous cell is preferred when it is adjacent. The last cell looks back even across a
    // gap, as it has no later cell on the path.
    if (index > 0 && (isLast || isBeside(index - 1))) {
        direction = Direction::getDirectionByPosition(portal, positionAt(index - 1));
    } else if (index == 0 || isBeside(index + 1)) {
        direction = Direction::getDirectionByPosition(portal, positionAt(index + 1));
    }
    return direction ? direction : Direction::LEFT;
}

/// The directions to the previous and the next cell. Only the nearer of the two counts, so that the ends of an open
/// belt don't point at each other.
ConveyorDirections Conveyor::getConveyorDirections(size_t index) const {
    constexpr int FARTHEST = 8;
    const size_t count = unionCells.size();
    // With two cells, wrapping round would make the same neighbour both previous and next, so each
    // end keeps just one.
    const bool hasPrevious = index > 0 || count > 2;
    const bool hasNext = index + 1 < count || count > 2;
    const Position here = positionAt(index);
    for (int distance = 1; distance <= FARTHEST; ++distance) {
        const auto towards = [&](Position other) {
            return Position::distance(here, other) == static_cast<float>(distance)
                       ? Direction::getDirectionByPosition(here, other)
                       : nullptr;
        };
        // Adding the count before taking 1 keeps the unsigned index from falling below zero at the
        // first cell.
        const ConveyorDirections directions{hasPrevious ? towards(positionAt(index + count - 1)) : nullptr,
                                            hasNext ? towards(positionAt(index + 1)) : nullptr};
        if (directions.direction1 || directions.direction2) {
            return directions;
        }
    }
    return {};
}

std::vector<Conveyor::Step> Conveyor::getMovePath(size_t index) const {
    std::vector<Step> path;
    // On a belt of 5 cells, a move by 2 from index 3 gives the steps 3 to 4 and 4 to 0.
    for (size_t at = index; at < index + steps; ++at) {
        Step step{.from = positionAt(at), .to = positionAt(at + 1), .in = positionAt(at)};
        if (const Direction* out = getPortalOutDirection((at + 1) % unionCells.size())) {
            const Direction* in = getPortalInDirection(at % unionCells.size());
            // The stone comes in from just outside the exit, so the gap between the portals
            // doesn't add to the length of the step.
            step.from = step.to + Position{out->x, out->y};
            step.teleportOutDirection = out;
            step.teleportInDirection = in ? in : Direction::invert(out);
        }
        if (step.from != step.to) {
            path.push_back(step);
        }
    }
    return path;
}

float Conveyor::getTotalTime() const {
    float cells = 0;
    // The path from the first cell stands for the whole belt.
    for (const Step& step : getMovePath(0)) {
        cells += Position::distance(step.from, step.to);
    }
    return cells * SECONDS_PER_CELL;
}

}  // namespace game::match3
