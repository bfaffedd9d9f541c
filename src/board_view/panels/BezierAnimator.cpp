/*
 * Builds a smooth chain of cubic Bezier segments through the given points and moves an object
 * along it. initFromPoints() computes the segments and gives each a share of the progress from 0
 * to 1 according to its size. setProgress() finds the segment for a progress, places the object
 * there and remembers the point, from which the next call derives the rotation.
 */
#include "board_view/panels/BezierAnimator.h"

#include <algorithm>
#include <cmath>

namespace game::board_view {

namespace {

Point over(Point point, float divisor) {
    return {point.x / divisor, point.y / divisor};
}

/// The first control point of each segment, such that neither direction nor bend jumps at a knot. That is a tridiagonal
/// system, solved by a sweep down and one up.
std::vector<Point> computeControlPoints(std::span<const Point> knots) {
    // Needs at least two knots, or the unsigned subtraction wraps around. For the knots 0, 6, 12
    // the sweep down gives 12 and 48 with diagonals 2 and 6, and the sweep up gives the control
    // points 2 and 8.
    const size_t last = knots.size() - 2;
    std::vector<float> diagonal(last + 1, 4);
    std::vector<Point> points(last + 1);
    for (size_t i = 1; i < last; ++i) {
        points[i] = knots[i] * 4 + knots[i + 1] * 2;
    }
    diagonal[0] = 2;
    points[0] = knots[0] + knots[1] * 2;
    diagonal[last] = 7;
    points[last] = knots[last] * 8 + knots[last + 1];

    for (size_t i = 1; i <= last; ++i) {
        // The last row of the system has a 2 below the diagonal where the others have a 1.
        const float factor = (i == last ? 2.0F : 1.0F) / diagonal[i - 1];
        diagonal[i] -= factor;
        points[i] = points[i] - points[i - 1] * factor;
    }
    points[last] = over(points[last], diagonal[last]);
    // Counts from last - 1 down to 0; testing before the decrement keeps the unsigned index from
    // passing below zero.
    for (size_t i = last; i-- > 0;) {
        points[i] = over(points[i] - points[i + 1], diagonal[i]);
    }
    return points;
}

float weightOf(const std::array<Point, 4>& segment) {
    float squares = 0;
    for (size_t i = 1; i < segment.size(); ++i) {
        const Point leg = segment[i] - segment[i - 1];
        squares += leg.x * leg.x + leg.y * leg.y;
    }
    return std::sqrt(squares);
}

Point cubicBezierPoint(float t, const std::array<Point, 4>& p) {
    const float rest = 1 - t;
    return p[0] * (rest * rest * rest) + p[1] * (3 * rest * rest * t) + p[2] * (3 * rest * t * t) + p[3] * (t * t * t);
}

}  // namespace

BezierAnimator::BezierAnimator(const Ref<display::DisplayObject>& object, std::span<const Point> bezierPoints)
    : _object(object) {
    initFromPoints(bezierPoints);
}

void BezierAnimator::initFromPoints(std::span<const Point> bezierPoints) {
    _controlPoints.clear();
    // After an early return this 0 is the only entry, so progressAt() is then valid for index 0
    // alone.
    _durations = {0};
    _totalLength = 0;
    if (bezierPoints.empty()) {
        return;
    }
    _lastPoint = bezierPoints.front();
    // A single point also ends here. This keeps computeControlPoints() from getting too few knots
    // and the division below from having a total of zero.
    if (std::ranges::count(bezierPoints, _lastPoint) == std::ssize(bezierPoints)) {
        return;
    }
    const std::vector<Point> first = computeControlPoints(bezierPoints);
    for (size_t i = 0; i < first.size(); ++i) {
        const Point end = bezierPoints[i + 1];
        // Mirrors the next segment's first control point at the shared knot, so the direction
        // carries over. With knots 0, 6, 12 and first points 2 and 8, the second points are 12 - 8
        // = 4 and (12 + 8) / 2 = 10.
        const Point second = i + 1 < first.size() ? end * 2 - first[i + 1] : (end + first[i]) * 0.5F;
        _controlPoints.push_back({bezierPoints[i], first[i], second, end});
        _totalLength += weightOf(_controlPoints.back());
        _durations.push_back(_totalLength);
    }
    for (float& share : _durations) {
        share /= _totalLength;
    }
}

void BezierAnimator::updateLastPoint(Point end) {
    // Both points are read from the old curve into the array before initFromPoints() clears it.
    // The object itself moves only at the next setProgress().
    initFromPoints(std::array{getSuperPoint(0), getSuperPoint(0.5F), end});
}

void BezierAnimator::alignRotation(bool flag, float startRotation) {
    _alignRotation = flag;
    _startRotation = startRotation;
}

Point BezierAnimator::getSuperPoint(float progress) const {
    for (size_t i = 0; i < _controlPoints.size(); ++i) {
        const float share = _durations[i + 1] - _durations[i];
        // Segments without a share are skipped, which avoids dividing by zero. A negative progress
        // lands in the first segment that has one and extends it backwards.
        if (progress <= _durations[i + 1] && share > 0) {
            return cubicBezierPoint((progress - _durations[i]) / share, _controlPoints[i]);
        }
    }
    // Reached with no segments, where the object stays at its point, or with a progress above 1,
    // which extends the last segment.
    return _controlPoints.empty() ? _lastPoint : cubicBezierPoint(progress, _controlPoints.back());
}

void BezierAnimator::setProgress(float progress) {
    _progress = progress;
    const Point point = getSuperPoint(progress);
    if (const Ref<display::DisplayObject> object = displayObject()) {
        object->setX(point.x);
        object->setY(point.y);
        if (_alignRotation) {
            // Points from the new position to the previous one, hence backwards: a move from (0,
            // 0) to (10, 0) gives pi.
            object->setRotation(std::atan2(_lastPoint.y - point.y, _lastPoint.x - point.x) + _startRotation);
        }
    }
    _lastPoint = point;
}

}  // namespace game::board_view
