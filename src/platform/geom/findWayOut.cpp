/*
 * Lists the moves worth trying along one axis, sorts them by length and takes the first that
 * leaves the box within the area and off the obstacles. The moves are staying put and, for each
 * obstacle, stopping just before or just behind it.
 */
#include "platform/geom/findWayOut.h"

#include <algorithm>
#include <cmath>
#include <vector>

namespace game {

std::optional<float> findWayOut(const Rectangle& box, std::span<const Rectangle> obstacles, const Rectangle& area,
                                Axis axis) {
    constexpr float GAP = 4;
    const bool isSideways = axis == Axis::X;
    std::vector<float> ways{0};
    for (const Rectangle& each : obstacles) {
        // For a box from 0 to 10 and an obstacle from 5 to 25 the moves are 5 - 10 - 4 = -9 and 25
        // - 0 + 4 = 29, so -9 is tried first.
        ways.push_back((isSideways ? each.left() - box.right() : each.top() - box.bottom()) - GAP);
        ways.push_back((isSideways ? each.right() - box.left() : each.bottom() - box.top()) + GAP);
    }
    std::ranges::sort(ways, {}, [](float way) { return std::abs(way); });
    const auto isFree = [&](float way) {
        const Rectangle moved{box.x + (isSideways ? way : 0), box.y + (isSideways ? 0 : way), box.width, box.height};
        return area.contains(moved) &&
               std::ranges::none_of(obstacles, [&](const Rectangle& each) { return moved.intersects(each); });
    };
    const auto nearest = std::ranges::find_if(ways, isFree);
    return nearest != ways.end() ? std::optional(*nearest) : std::nullopt;
}

}  // namespace game
