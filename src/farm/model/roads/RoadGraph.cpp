/*
 * Stores the road cells and their links, and finds cells by place. The list owns the cells, while
 * the key map and the neighbours hold bare pointers to them, so the three must change together.
 */
#include "farm/model/roads/RoadGraph.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "platform/base/Numbers.h"
#include "platform/base/random.h"

namespace game::farm {

// Puts tenths of x above four digits for tenths of y: x 12.5 and y 3.5 give 1250035. Keys stay
// distinct while y is from 0 to below 1000. The sum is formed as a double, so it can't overflow an
// int before toInt().
int RoadGraph::getKey(float x, float y) {
    return toInt(toInt(y * 10) + toInt(x * 10) * 10000.0);
}

RoadCell& RoadGraph::getOrCreateRoadCell(Point place) {
    // A missing key gets a null pointer here, which is filled in below. A cell that exists keeps
    // its own coordinates, even if the place differs slightly.
    RoadCell*& cell = _byKey[getKey(place.x, place.y)];
    if (!cell) {
        cell = &_roadCells.emplace_back(RoadCell{place.x, place.y});
    }
    return *cell;
}

void RoadGraph::addBuildPathLine(Point a, Point b) {
    RoadCell& first = getOrCreateRoadCell(a);
    RoadCell& second = getOrCreateRoadCell(b);
    for (const auto& [from, to] : {std::pair{&second, &first}, {&first, &second}}) {
        // A line that is added twice leaves a single link each way.
        if (std::ranges::count(from->neighbours, to) == 0) {
            from->neighbours.push_back(to);
        }
    }
}

void RoadGraph::removeRoadCell(const RoadCell& cell) {
    for (RoadCell& other : _roadCells) {
        std::erase(other.neighbours, &cell);
    }
    // The cell itself goes last, as its coordinates and address are needed until then. The
    // caller's reference is dead afterwards.
    _byKey.erase(getKey(cell.x, cell.y));
    _roadCells.remove_if([&cell](const RoadCell& each) { return &each == &cell; });
}

const RoadCell* RoadGraph::getRoadCell(Point place, const std::function<Point(Point)>& isoToLocal, float radius) const {
    const Point wanted = isoToLocal(place);
    const RoadCell* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (const RoadCell& cell : _roadCells) {
        const Point local = isoToLocal({cell.x, cell.y});
        if (const float distance = std::hypot(local.x - wanted.x, local.y - wanted.y); distance < shortest) {
            shortest = distance;
            nearest = &cell;
        }
    }
    // The radius is measured in the units that isoToLocal returns, and its edge counts as within:
    // with 50, a cell at exactly 50 is found.
    return radius > 0 && shortest > radius ? nullptr : nearest;
}

const RoadCell* RoadGraph::getRandomRoadCell(const std::function<bool(Point)>& isRevealedIso) const {
    std::vector<const RoadCell*> revealed;
    for (const RoadCell& cell : _roadCells) {
        if (isRevealedIso({cell.x, cell.y})) {
            revealed.push_back(&cell);
        }
    }
    // The empty case must be caught first, as the last index would be -1.
    return revealed.empty() ? nullptr
                            : revealed[static_cast<size_t>(randomInt(0, static_cast<int>(revealed.size()) - 1))];
}

}  // namespace game::farm
