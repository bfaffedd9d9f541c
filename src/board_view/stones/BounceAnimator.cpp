/*
 * Fixes the offsets and scales of a bounce once, then blends them in each frame by the distance
 * from the bounce's middle, so the stone begins and ends at its final point.
 */
#include "board_view/stones/BounceAnimator.h"

#include <algorithm>
#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/StoneWrapper.h"

namespace game::board_view {

void BounceAnimator::init(StoneWrapper& wrapper, float sMain, float sSecondary, float direction, Point finalPoint,
                          float bounceH, float time, float delay) {
    initAnimation();
    _wrapper = &wrapper;
    _totalTime = time + delay;
    // A time of 0.3 after a delay of 0.1 starts at a quarter of the progress. Without any time
    // only the last frame acts, and nothing is divided by zero.
    _startProgress = time > 0 ? delay / _totalTime : 1;
    _finalPoint = finalPoint;
    _startScale = {wrapper.scaleX(), wrapper.scaleY()};
    _squash = stretch(direction, sMain, sSecondary);

    const Point way{std::cos(direction), std::sin(direction)};
    const Point shift = way * ((1 - std::min(sMain, sSecondary)) * CellsLayer::CELL);
    _bounce = way * bounceH;
    _bounceScale = {_squash.x < 1 ? shift.x : 0, _squash.y < 1 ? shift.y : 0};
}

void BounceAnimator::progressAnimation() {
    if (progress() < _startProgress) {
        return;
    }
    const float share = progress() < 1 ? (progress() - _startProgress) / (1 - _startProgress) : 1;
    const float fromMiddle = std::abs(2 * share - 1);
    // The fourth power keeps the stone far out for long: a quarter of the way through, the push is
    // already 0.94.
    const float push = 1 - fromMiddle * fromMiddle * fromMiddle * fromMiddle;
    _wrapper->setPosition(_finalPoint + _bounce * push + _bounceScale * (1 - fromMiddle));

    const Point atRest = share < 0.5F ? _startScale : Point{1, 1};
    _wrapper->setScaleX(std::lerp(_squash.x, atRest.x, fromMiddle));
    _wrapper->setScaleY(std::lerp(_squash.y, atRest.y, fromMiddle));
}

}  // namespace game::board_view
