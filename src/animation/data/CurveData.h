#pragma once

#include <array>

#include "platform/geom/Point.h"

namespace game::animation {

/// How a movement spreads over its time: a curve from (0, 0) to (1, 1), bent by two points.
class CurveData {
public:
    CurveData(Point first, Point second);

    /// How much of the way is done at this share of the time.
    float getValueByProgress(float progress) const;

private:
    std::array<Point, 21> _sampling;
};

}  // namespace game::animation
