#pragma once

#include <vector>

#include "platform/geom/Point.h"

namespace game {

/// Points on the straight way of a finger that has moved between two frames, at most `step` apart. They leave out
/// `from` and end with `to`.
std::vector<Point> pointsOnWay(Point from, Point to, float step);

}  // namespace game
