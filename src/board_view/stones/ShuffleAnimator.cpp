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
/// Pixels by which each point may miss the circle, in both directions.
constexpr double JITTER = 10;
/// The share of the way in which the stone shrinks.
constexpr float SHRINKING = 0.3F;

float jittered(double value) {
    return static_cast<float>(value + (2 * randomDouble() - 1) * JITTER);
}

/// The start, then one to three turns around the centre, by the side from which it comes.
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
