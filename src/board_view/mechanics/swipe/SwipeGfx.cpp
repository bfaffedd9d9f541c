/*
 * Switches the swipe stone between its resting, held and bursting animations, and keeps a pooled
 * glitter effect from the first beginCreate() until destroy().
 */
#include "board_view/mechanics/swipe/SwipeGfx.h"

namespace game::board_view {

void SwipeGfx::beginCreate() {
    ArmatureGfx::beginCreate();
    if (!_bonus) {
        _bonus = ArmaturePoolObject("effectMagicIdle", *this);
        _bonus.play();
    }
}

void SwipeGfx::destroy() {
    _bonus.returnToPool();
    ArmatureGfx::destroy();
}

void SwipeGfx::setCapture(bool captured) {
    const std::string_view animation = captured ? "swipe_effect_swipe_down" : "swipe_effect_swipe";
    // Once explode() has set a duration, a late release can't cut the destroy animation short.
    if (_armatureObj && _explodeDuration == 0 && _armatureObj.animationName() != animation) {
        updateArmatureObj(id(), true, animation);
    }
}

void SwipeGfx::setGfxVisible(bool visible) {
    // The glitter's own visibility records the last state, so a repeated call doesn't restart the
    // animation.
    if (!_bonus || _bonus.display().visible() == visible) {
        return;
    }
    _bonus.display().setVisible(visible);
    const std::string animation = _armatureObj.animationName();
    if (visible) {
        _armatureObj.play(animation);
    } else {
        _armatureObj.show(animation);
    }
}

void SwipeGfx::explode() {
    constexpr float EARLIER = 0.05F;
    if (_armatureObj) {
        updateArmatureObj(id(), false);
        // A clip of 0.6 seconds is reported as 0.55.
        _explodeDuration = _armatureObj.play("swipe_effect_destroy") - EARLIER;
    }
}

}  // namespace game::board_view
