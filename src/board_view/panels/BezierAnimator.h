#pragma once

#include <array>
#include <span>
#include <vector>

#include "display/tree/DisplayObject.h"
#include "platform/tween/Property.h"

namespace game::board_view {

/// Places an object on a smooth curve through some points. It has no clock: tween its PROGRESS.
///
///     const auto curve = make<BezierAnimator>(star, std::array{from, over, to});
///     tween::to(curve, 0.5, {{PROGRESS, 1}}).keep(curve);
class BezierAnimator : public Object {
public:
    /// The object is held weakly.
    explicit BezierAnimator(const Ref<display::DisplayObject>& object, std::span<const Point> bezierPoints = {});

    /// Replaces the curve. If all points coincide, the object stays there.
    void initFromPoints(std::span<const Point> bezierPoints);
    /// Moves the curve's end point, even during the flight. The beginning and the middle stay.
    void updateLastPoint(Point end);
    /// Turns the object to face backwards along the curve, plus `startRotation` radians: pi makes it face forwards.
    void alignRotation(bool flag, float startRotation = 0);

    /// From 0 at the first point to 1 at the last. Beyond these the curve goes on.
    float progress() const { return _progress; }
    virtual void setProgress(float progress);
    /// The progress at which the curve passes one of its points. They must not all be the same.
    float progressAt(size_t point) const { return _durations[point]; }
    Point getSuperPoint(float progress) const;

    /// Somewhat less than the curve's length in pixels, and growing with it; flight times are derived from it.
    float totalLength() const { return _totalLength; }
    /// Null once the object is destroyed.
    Ref<display::DisplayObject> displayObject() const { return _object.lock(); }

private:
    /// Its beginning, two control points and its end.
    using Segment = std::array<Point, 4>;

    Weak<display::DisplayObject> _object;
    std::vector<Segment> _controlPoints;
    std::vector<float> _durations;  // the progress at each point
    float _totalLength = 0;
    float _progress = 0;
    Point _lastPoint;
    bool _alignRotation = false;
    float _startRotation = 0;
};

inline constexpr auto PROGRESS = tween::property<&BezierAnimator::progress, &BezierAnimator::setProgress>;

}  // namespace game::board_view
