/*
 * Searches from the start through linked cells, taking first the one with the lowest sum of cost
 * so far and estimated rest. Each reached cell gets one PathComponent, whose origin leads back
 * towards the start. When a neighbour proves to be the target, pathThrough() follows these origins
 * to build the path. Cells are told apart by address, so start and target must come from the same
 * graph.
 */
#include "farm/model/roads/Pathfinder.h"

#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>

namespace game::farm {

namespace {

float distanceBetween(const RoadCell& a, const RoadCell& b) {
    return std::hypot(a.x - b.x, a.y - b.y);
}

/// What the search knows of a cell that it has reached.
struct PathComponent {
    void setOrigin(const PathComponent& from) {
        origin = &from;
        g = distanceBetween(*cell, *from.cell) + from.g;
    }
    float f() const { return g + h; }
    float originCost() const { return origin ? origin->g : 0; }

    const RoadCell* cell;
    float h;                                ///< the estimate from here to the target
    float g = 0;                            ///< the cost from the start
    const PathComponent* origin = nullptr;  ///< null for the start
    bool closed = false;
};

std::vector<const RoadCell*> pathThrough(const PathComponent& last, const RoadCell& target) {
    std::vector<const RoadCell*> path;
    // The start has no origin, which ends the loop and leaves it out. A start right beside a
    // blocked target therefore gives an empty path, which isn't the same as no path.
    for (const PathComponent* node = &last; node->origin; node = node->origin) {
        path.push_back(node->cell);
    }
    std::ranges::reverse(path);
    if (!target.isBlocked()) {
        path.push_back(&target);
    }
    return path;
}

}  // namespace

std::optional<std::vector<const RoadCell*>> Pathfinder::getPath(const RoadCell& start, const RoadCell& target) {
    if (&start == &target) {
        return std::nullopt;
    }
    // Origins and the queue point into this map, whose elements stay in place when it grows.
    std::unordered_map<const RoadCell*, PathComponent> nodes;
    const auto reach = [&](const RoadCell& cell) {
        // A cell reached before keeps its entry. The target's weight is added to every estimate
        // alike, so it doesn't change the order of the queue.
        return nodes.try_emplace(&cell, PathComponent{&cell, distanceBetween(cell, target) + target.weight});
    };
    std::deque<PathComponent*> queue{&reach(start).first->second};
    while (!queue.empty()) {
        PathComponent& current = *queue.front();
        queue.pop_front();
        current.closed = true;
        for (const RoadCell* const neighbour : current.cell->neighbours) {
            // Tested before isBlocked(), or a blocked target could never be reached.
            if (neighbour == &target) {
                return pathThrough(current, target);
            }
            if (neighbour->isBlocked()) {
                continue;
            }
            const auto [entry, isNew] = reach(*neighbour);
            PathComponent& node = entry->second;
            if (isNew) {
                // Must come before the insertion, which sorts by f() and so needs the cost. Among
                // equal sums the earlier cell stays in front. Only new cells are queued, so each
                // enters once and the search ends.
                node.setOrigin(current);
                queue.insert(
                    std::ranges::find_if(queue, [&](const PathComponent* queued) { return queued->f() > node.f(); }),
                    &node);
            } else if (!node.closed && node.originCost() > current.originCost()) {
                node.setOrigin(current);
            }
        }
    }
    return std::nullopt;
}

}  // namespace game::farm
