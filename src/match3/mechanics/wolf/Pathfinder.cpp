/*
 * Searches a grid for a road by keeping open cells in a queue ordered by estimated total cost.
 * Each cell taken from the front is closed, and its neighbours are queued or given a new origin.
 * When a neighbour is the target, the origins are followed back to build the road. The records sit
 * in one vector that never grows during a search, because the queue and the origins point into it.
 */
#include "match3/mechanics/wolf/Pathfinder.h"

#include <algorithm>
#include <deque>

#include "match3/board/Direction.h"

namespace game::match3 {

namespace {

/// The search's record of one cell.
struct PathComponent {
    enum class State { Unseen, Open, Closed };

    void setOrigin(const PathComponent* from) {
        origin = from;
        g = from->g + 1;
    }
    float f() const { return g + h; }

    State state = State::Unseen;
    Position cell;
    /// From where it was reached; null at the start.
    const PathComponent* origin = nullptr;
    /// The cost from the start, and the estimate to the target.
    float g = 0;
    float h = 0;
};

// Collects the cells backwards, target first, then reverses them. The start has no origin, so it
// ends the loop and stays out of the road.
Pathfinder::Path roadThrough(const PathComponent* last, Position target) {
    Pathfinder::Path road{target};
    for (; last->origin; last = last->origin) {
        road.push_back(last->cell);
    }
    std::ranges::reverse(road);
    return road;
}

}  // namespace

Pathfinder::Pathfinder(int width, int height, std::span<const Position> pathCells)
    : _width(width), _height(height), _passable(static_cast<size_t>(width * height)) {
    for (const Position cell : pathCells) {
        _passable[indexOf(cell)] = true;
    }
}

bool Pathfinder::isPassable(Position cell) const {
    // The bounds must be tested before the index: on a grid 9 wide, cell (9, 0) would give index
    // 9, which is cell (0, 1).
    return cell.x >= 0 && cell.x < _width && cell.y >= 0 && cell.y < _height && _passable[indexOf(cell)];
}

std::optional<Pathfinder::Path> Pathfinder::getPath(Position start, Position target) const {
    using State = PathComponent::State;
    if (!isPassable(start) || start == target) {
        return {};
    }
    std::vector<PathComponent> components(_passable.size());
    std::deque<PathComponent*> queue{&components[indexOf(start)]};
    queue.front()->cell = start;
    while (!queue.empty()) {
        PathComponent& current = *queue.front();
        queue.pop_front();
        current.state = State::Closed;
        for (const Direction* direction : Direction::normal()) {
            const Position cell = current.cell + Position{direction->x, direction->y};
            // Tested before passability, so a road may end on a cell that can't be walked on.
            if (cell == target) {
                return roadThrough(&current, target);
            }
            if (!isPassable(cell)) {
                continue;
            }
            PathComponent& next = components[indexOf(cell)];
            if (next.state == State::Unseen) {
                // The assignment resets g and the origin, so setOrigin has to follow it, and both
                // must precede the insertion, which compares f. A cell goes behind queued ones of
                // equal f.
                next = {.state = State::Open, .cell = cell, .h = Position::distance(cell, target) + 1};
                next.setOrigin(&current);
                const auto isWorse = [&](const PathComponent* queued) { return queued->f() > next.f(); };
                queue.insert(std::ranges::find_if(queue, isWorse), &next);
            } else if (next.state == State::Open && next.origin->g > current.origin->g) {
                next.setOrigin(&current);  // it keeps its place in the queue
            }
        }
    }
    return {};
}

}  // namespace game::match3
