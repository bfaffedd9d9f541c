/*
 * Ends an animation once only: completeProgress() clears the wrapper's current animator, whose
 * finish() then empties _wrapper, so that a repeated finish() can't return the object to its pool
 * twice.
 */
#include "board_view/stones/StoneAnimator.h"

#include <cmath>

#include "board_view/stones/StoneWrapper.h"

namespace game::board_view {

void StoneAnimator::finish() {
    stop();
    if (std::exchange(_wrapper, nullptr)) {
        returnObject();
    }
}

void StoneAnimator::completeProgress() {
    _wrapper->setCurrentAnimator(nullptr);
}

Point StoneAnimator::stretch(float direction, float sMain, float sSecondary) {
    return {std::lerp(sMain, sSecondary, std::abs(std::sin(direction))),
            std::lerp(sMain, sSecondary, std::abs(std::cos(direction)))};
}

}  // namespace game::board_view
