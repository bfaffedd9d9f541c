#pragma once

#include <array>

#include "platform/geom/Point.h"

namespace game::animation {

/// An easing curve from (0, 0) to (1, 1) with two control points.
class CurveData {
public:
    CurveData(Point first, Point second);

    /// The eased progress at this fraction of the time.
    float getValueByProgress(float progress) const;

private:
    std::array<Point, 21> _sampling;
};

}  // namespace game::animation
