/*
 * Turns a cubic Bezier curve into a table of 21 points once, then answers each query by
 * interpolating in a straight line between two of them.
 */
#include "animation/data/CurveData.h"

#include <cstddef>

namespace game::animation {

CurveData::CurveData(Point first, Point second) {
    for (size_t i = 0; i < _sampling.size(); ++i) {
        // Runs from 0 to 1 in steps of 0.05. The start point (0, 0) adds nothing to the sum, and
        // the end point (1, 1) adds t cubed to both coordinates.
        const float t = static_cast<float>(i) / static_cast<float>(_sampling.size() - 1);
        const float ofFirst = 3 * t * (1 - t) * (1 - t);
        const float ofSecond = 3 * t * t * (1 - t);
        _sampling[i] = {first.x * ofFirst + second.x * ofSecond + t * t * t,
                        first.y * ofFirst + second.y * ofSecond + t * t * t};
    }
}

float CurveData::getValueByProgress(float progress) const {
    size_t i = 1;
    // Stops at the last point at the latest, so progress above 1 continues the last segment. The
    // points' x must not decrease for the search to find the right segment.
    while (i + 1 < _sampling.size() && _sampling[i].x < progress) {
        ++i;
    }
    const Point before = _sampling[i - 1];
    const Point after = _sampling[i];
    // Two points with the same x would lead to a division by zero.
    return after.x == before.x ? after.y
                               : before.y + (after.y - before.y) * (progress - before.x) / (after.x - before.x);
}

}  // namespace game::animation
