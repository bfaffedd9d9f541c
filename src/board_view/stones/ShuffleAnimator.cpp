#include "board_view/stones/ShuffleAnimator.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "board_view/stones/StoneWrapper.h"
#include "platform/base/random.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

namespace {

constexpr double PI = std::numbers::pi;
constexpr double RADIUS = 50;
/// The largest random distance of a point from the circle, in pixels and for each coordinate.
constexpr double JITTER = 10;
/// The part of the way on which the stone shrinks.
constexpr float SHRINKING = 0.3F;

float jittered(double value) {
    return static_cast<float>(value + (2 * randomDouble() - 1) * JITTER);
}

/// A curve from the start and one to three times around the centre. The number of turns depends on the side from which
/// the stone comes.
std::vector<Point> calculateBezierPoints(Point centre, Point start) {
    std::vector<Point> points{start};
    const double first = std::atan2(start.y - centre.y, start.x - centre.x);
    for (double angle = first; angle < 4 * PI - first; angle += PI / 3 * (1 + randomDouble())) {
        points.push_back(
            {jittered(centre.x + RADIUS * std::cos(angle)), jittered(centre.y + RADIUS * std::sin(angle))});
    }
    return points;
}

}  // namespace

ShuffleAnimator::ShuffleAnimator(StoneWrapper& wrapper, Point centerPoint, Point startPoint, float scale)
    : BezierAnimator(refTo(&wrapper), calculateBezierPoints(centerPoint, startPoint)), _scale(scale) {}

void ShuffleAnimator::setProgress(float progress) {
    if (const Ref<display::DisplayObject> stone = displayObject()) {
        stone->setScale(std::lerp(1.0F, _scale, std::min(progress / SHRINKING, 1.0F)));
    }
    BezierAnimator::setProgress(progress);
}

void ShuffleAnimator::finish() {
    tween::Tweens::killTweensOf(this);
}

}  // namespace game::board_view
