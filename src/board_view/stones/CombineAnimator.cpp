/*
 * Takes the stone's current position and scale as the start, then moves both towards their ends by
 * one shared, eased fraction.
 */
#include "board_view/stones/CombineAnimator.h"

#include <cmath>

#include "board_view/stones/StoneWrapper.h"

namespace game::board_view {

void CombineAnimator::init(StoneWrapper& wrapper, Point finalPoint, float sMain, float sSecondary, float time) {
    initAnimation();
    _wrapper = &wrapper;
    _totalTime = time;
    _start = wrapper.position();
    _final = finalPoint;
    _startScale = {wrapper.scaleX(), wrapper.scaleY()};
    // The main stretch lies along the line of travel.
    _finalScale = stretch(std::atan2(_final.y - _start.y, _final.x - _start.x), sMain, sSecondary);
}

void CombineAnimator::progressAnimation() {
    // Halfway through the time, the stone has covered only a quarter of the way.
    const float share = progress() * progress();
    _wrapper->setPosition(Point::interpolate(_final, _start, share));
    _wrapper->setScaleX(std::lerp(_startScale.x, _finalScale.x, share));
    _wrapper->setScaleY(std::lerp(_startScale.y, _finalScale.y, share));
}

}  // namespace game::board_view
