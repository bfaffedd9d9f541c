/*
 * Point arithmetic in which the factor weighs the first point: 10 and 20 at 0.25 give 2.5 + 15 =
 * 17.5.
 */
#include "platform/geom/Point.h"

#include <cmath>

namespace game {

float Point::length() const {
    return std::hypot(x, y);
}

float Point::distance(Point a, Point b) {
    return (a - b).length();
}

Point Point::interpolate(Point a, Point b, float factor) {
    return {a.x * factor + b.x * (1 - factor), a.y * factor + b.y * (1 - factor)};
}

}  // namespace game
