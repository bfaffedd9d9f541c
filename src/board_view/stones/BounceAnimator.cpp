#include "board_view/stones/BounceAnimator.h"

#include "board_view/stones/StoneWrapper.h"

namespace game::board_view {

BounceAnimator::BounceAnimator(StoneWrapper& wrapper, Point rest, Point height)
    : _wrapper(wrapper), _rest(rest), _height(height) {
    setTime(0, TIME);
}

void BounceAnimator::progressAnimation(float progress) {
    const float fromMiddle = 2 * progress - 1;
    const float share = 1 - fromMiddle * fromMiddle * fromMiddle * fromMiddle;
    _wrapper.setPosition(_rest + _height * share);
}

void BounceAnimator::disposedInNextFarame() {
    _wrapper.setCurrentAnimator(nullptr);
}

}  // namespace game::board_view
