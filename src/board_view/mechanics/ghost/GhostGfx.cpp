/*
 * Plays a ghost's animations and sounds, and uses two flags to keep them from cutting into one
 * another. One flag admits the idle animation, the other the faces made by playEffect. Appearing,
 * disappearing and exploding change these flags before they start their animation, and a
 * completion callback or delayed call leads back to the idle.
 */
#include "board_view/mechanics/ghost/GhostGfx.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/random.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

std::string GhostGfx::atLevel(std::string_view animation) const {
    return fmt::format("{}{}", animation, level() == 2 ? "_2" : "");
}

void GhostGfx::beginCreate() {
    updateArmatureObj(FIGURE, false);
    _canPlayIdle = true;
    animateIdle();
}

void GhostGfx::destroy() {
    // A hit may still have its delayed call pending, which would otherwise reach a destroyed view.
    tween::Delayed::killCallsTo(this, &GhostGfx::onHitPlayed);
    ArmatureGfx::destroy();
}

void GhostGfx::animateIdle() {
    if (_armatureObj && _canPlayIdle) {
        _armatureObj.play(atLevel("ghostIdle"));
    }
}

float GhostGfx::playEffect(std::string_view /*nameEffect*/) {
    if (!_armatureObj || !_canPlayActiveIdle || level() > 1) {
        return 0;
    }
    const int face = randomInt(1, 2);
    if (isGameActive) {
        playSound(fmt::format("ghost_idle{}", face));
    }
    _armatureObj.onComplete({this, &GhostGfx::animateIdle});
    return _armatureObj.play(fmt::format("ghostIdleActive{}", face));
}

void GhostGfx::animateAppearing() {
    if (!_armatureObj) {
        return;
    }
    _canPlayActiveIdle = false;
    _canPlayIdle = true;
    _armatureObj.onComplete({this, &GhostGfx::onAppeared});
    _armatureObj.play("ghostPortalOut", 1);
    playSound("ghost_portal_out");
}

void GhostGfx::onAppeared() {
    animateIdle();
    _canPlayActiveIdle = true;
}

float GhostGfx::animateDisappearing() {
    if (!_armatureObj) {
        return 0;
    }
    _canPlayActiveIdle = false;
    _canPlayIdle = false;
    playSound("ghost_portal_in");
    // Drops a callback left by a face or by appearing, so that nothing follows the departure.
    _armatureObj.onComplete({});
    return _armatureObj.play("ghostPortalIn", 1);
}

void GhostGfx::explode() {
    constexpr float EARLIER = 0.05F;
    if (!_armatureObj) {
        return;
    }
    _canPlayActiveIdle = false;
    playSound("ghost_die");
    _armatureObj.onComplete({});
    const float dying = _armatureObj.play(atLevel("ghostDestroy"));
    // The wait ends slightly before the animation does: 0.85 seconds give 0.80, and 0.03 give 0
    // rather than a negative time.
    _explodeDuration = hasExplodeAnimation ? std::max(dying - EARLIER, 0.0F) : 0;
    tween::Delayed::call(_explodeDuration, this, &GhostGfx::onHitPlayed);
}

void GhostGfx::onHitPlayed() {
    // The level is read after the wait; at level 0 the ghost is dead and must not go back to its
    // idle.
    if (level() > 0) {
        animateIdle();
    }
}

}  // namespace game::board_view
