#include "board_view/gfx/ArmatureMultilevelGfx.h"

#include "match3/board/StoneType.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::StoneType;
using tween::Delayed;

namespace {

/// Seconds before the end of a hit's animation at which the next level's picture appears.
constexpr float EARLIER = 0.05F;
/// If a hit has no animation, the next level's picture appears after these seconds.
constexpr float SHORTEST_HIT = 0.05F;

}  // namespace

void ArmatureMultilevelGfx::beginCreate() {
    if (!_armatureObj) {
        updateArmatureObj(_look.figure, false);
    }
    updateCurrentFrame();
}

void ArmatureMultilevelGfx::destroy() {
    Delayed::killCallsTo(this, &ArmatureMultilevelGfx::updateCurrentFrame);
    ArmatureGfx::destroy();
}

/// Shows the picture of the present level. A destroyed stone stays as its last hit left it.
void ArmatureMultilevelGfx::updateCurrentFrame() {
    if (level() > 0) {
        updateArmatureObj(_look.figure, _look.isMoving, withLevel(_look.graphicsName));
    }
}

/// Plays an animation on horns and swirls. A horn keeps its last frame; a swirl returns to the picture of its level.
float ArmatureMultilevelGfx::playAnimation(std::string_view animId) {
    if (_armatureObj && _look.type == StoneType::HORN) {
        return _armatureObj.play(withLevel(_look.graphicsName) + std::string(animId));
    }
    if (_armatureObj && _look.type == StoneType::SWIRL) {
        _armatureObj.onComplete({this, &ArmatureMultilevelGfx::updateCurrentFrame});
        _armatureObj.play(std::string(animId) + std::to_string(level()));
    }
    return 0;
}

/// The idle animation of a craft piece, unless it is just breaking.
float ArmatureMultilevelGfx::playEffect(std::string_view /*nameEffect*/) {
    const bool stirs = isCraft() && isGfxVisible() && !_armatureObj.animationName().starts_with("craftDestroyLvl");
    return stirs ? _armatureObj.play(withLevel(_look.graphicsName)) : 0;
}

void ArmatureMultilevelGfx::explode() {
    if (!_armatureObj) {
        return;
    }
    const bool isPlayed = !_look.explodeName.empty();
    if (isPlayed) {
        _armatureObj.onComplete({});
        const float played = std::max(_armatureObj.play(withLevel(_look.explodeName)) - EARLIER, 0.0F);
        _explodeDuration = _look.explodeSeconds > 0 ? _look.explodeSeconds : played * _look.explodeShare;
    }
    Delayed::killCallsTo(this, &ArmatureMultilevelGfx::updateCurrentFrame);
    Delayed::call(isPlayed ? _explodeDuration : SHORTEST_HIT, this, &ArmatureMultilevelGfx::updateCurrentFrame);

    if (isCraft() && level() == 1) {
        destroyMirror();
    }
    if (_look.type == StoneType::SWIRL && level() == 2) {
        playSound("swirl_explode_2");
    }
}

}  // namespace game::board_view
