#include "board_view/gfx/ArmatureMultilevelGfx.h"

#include "match3/board/StoneType.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::StoneType;
using tween::Delayed;

namespace {

/// The next picture shows this much before the hit has been played, in seconds.
constexpr float EARLIER = 0.05F;
/// Where a hit has no animation, the next picture shows after these seconds.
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

/// What is gone stays as its last hit left it.
void ArmatureMultilevelGfx::updateCurrentFrame() {
    if (level() > 0) {
        updateArmatureObj(_look.figure, _look.isMoving, withLevel(_look.graphicsName));
    }
}

/// A horn stays as the animation leaves it; a swirl goes back to its level's picture.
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

/// A craft piece stirs, unless it is breaking.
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
