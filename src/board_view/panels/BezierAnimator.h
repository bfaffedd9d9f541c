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
    /// The object doesn't live because of it.
    explicit BezierAnimator(const Ref<display::DisplayObject>& object, std::span<const Point> bezierPoints = {});

    /// Replaces the curve. Where all points are one, the object stays on it.
    void initFromPoints(std::span<const Point> bezierPoints);
    /// Bends the curve to another end, also under way. It keeps its beginning and its middle.
    void updateLastPoint(Point end);
    /// Turns the object to where it comes from, and then by so many radians: pi makes it look ahead.
    void alignRotation(bool flag, float startRotation = 0);

    /// From 0 at the first point to 1 at the last. Beyond these the curve goes on.
    float progress() const { return _progress; }
    virtual void setProgress(float progress);
    /// The progress at which the curve passes one of its points. They must not all be the same.
    float progressAt(size_t point) const { return _durations[point]; }
    Point getSuperPoint(float progress) const;

    /// Grows with the curve's length in pixels, and is somewhat less: what the time of a flight goes by.
    float totalLength() const { return _totalLength; }
    /// Null when it is gone.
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
