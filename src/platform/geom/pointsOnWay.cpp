/*
 * Divides the way into equal parts, their number rounded up: a distance of 25 with a step of 10
 * gives three parts.
 */
#include "platform/geom/pointsOnWay.h"

#include <algorithm>
#include <cmath>

#include "platform/base/Numbers.h"

namespace game {

std::vector<Point> pointsOnWay(Point from, Point to, float step) {
    const int count = std::max(1, toInt(std::ceil(Point::distance(from, to) / step)));
    std::vector<Point> points;
    for (int number = 1; number < count; ++number) {
        points.push_back(Point::interpolate(to, from, static_cast<float>(number) / static_cast<float>(count)));
    }
    // Added as it is, so the end is exact, and a way without length still gives one point.
    points.push_back(to);
    return points;
}

}  // namespace game
