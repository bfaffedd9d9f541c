/*
 * A stone's view keeps a lasting setting of id, animation and play mode, which beginCreate() turns
 * into a pooled armature. A one-off animation takes the armature over for a while, and its
 * completion callback restores the setting. The mirrored twin is a clone that is added as a
 * smaller, shifted and turned child.
 */
#include "board_view/gfx/ArmatureGfx.h"

#include <numbers>

namespace game::board_view {

namespace {

constexpr float MIRROR_SCALE = 0.75F;
constexpr float MIRROR_OFFSET = 10;
constexpr float MIRROR_ROTATION = 21 * std::numbers::pi_v<float> / 180;
constexpr float MIRROR_EXPLODE_SECONDS = 0.05F;

}  // namespace

void ArmatureGfx::setGfx(std::string_view id, bool play, std::string_view animationName) {
    _updateGfx = id != _id || animationName != _animation;
    _id = id;
    _animation = animationName;
    _play = play;
}

void ArmatureGfx::beginCreate() {
    // The flag is cleared even if the armature is missing, as after destroy(), which is a reason
    // to build in itself.
    if (std::exchange(_updateGfx, false) || !_armatureObj) {
        updateArmatureObj(_id, _play, _animation);
    }
}

void ArmatureGfx::updateArmatureObj(std::string_view id, bool play, std::string_view animationName) {
    _playedAnimation = false;
    if (id.empty()) {
        _armatureObj.returnToPool();
        return;
    }
    _armatureObj.renew(id, *this, 0);
    // Visibility is kept in a field and applied again here, so a hidden view stays hidden when its
    // armature is renewed.
    _armatureObj.display().setVisible(_gfxVisible);
    if (play) {
        _armatureObj.play(animationName);
    } else {
        _armatureObj.show(animationName);
    }
}

float ArmatureGfx::playInBetween(std::string_view id, std::string_view animationName) {
    if (!isGfxVisible()) {
        return 0;
    }
    updateArmatureObj(id, true, animationName);
    // The callback and the flag must be set after updateArmatureObj(), which drops a pending
    // callback and clears the flag.
    _armatureObj.onComplete({this, &ArmatureGfx::playAnimationComplete});
    _playedAnimation = true;
    return _armatureObj.armature().animation().lastAnimationState().realTotalTime();
}

void ArmatureGfx::playAnimationComplete() {
    updateArmatureObj(_id, _play, _animation);
}

float ArmatureGfx::plainExplodeDuration() const {
    return mirrored() && !_playedAnimation ? MIRROR_EXPLODE_SECONDS : 0;
}

void ArmatureGfx::destroy() {
    _armatureObj.returnToPool();
    destroyMirror();
}

void ArmatureGfx::setGfxVisible(bool visible) {
    _gfxVisible = visible;
    if (_armatureObj) {
        _armatureObj.display().setVisible(visible);
    }
}

void ArmatureGfx::updateMirrored(bool value, bool immediately) {
    // Without `immediately`, an existing twin is kept; with it, the twin is replaced by a fresh
    // clone of the present state.
    if (immediately || !value) {
        destroyMirror();
    }
    if (value && !_mirror) {
        _mirror = clone();
        _mirror->setScale(MIRROR_SCALE);
        _mirror->setX(MIRROR_OFFSET);
        _mirror->setY(MIRROR_OFFSET);
        _mirror->setRotation(MIRROR_ROTATION);
        addChild(_mirror);
    }
}

void ArmatureGfx::destroyMirror() {
    // The field is emptied first, so mirrored() is already false while the twin is being removed.
    if (const Ref<BaseStoneGfx> mirror = std::exchange(_mirror, nullptr)) {
        mirror->removeFromParent(true);
    }
}

Ref<BaseStoneGfx> ArmatureGfx::applyBaseCloneParams(const Ref<ArmatureGfx>& gfx) const {
    gfx->setLevel(level());
    gfx->setDefaulLayer(_defaultLayer);
    gfx->setGfx(_id, _play, _animation);
    gfx->beginCreate();
    // Either armature is missing if the id is empty. Otherwise the clone takes over the current
    // time, so that both run in step.
    if (_armatureObj && gfx->_armatureObj) {
        const float time = _armatureObj.armature().animation().lastAnimationState().currentTime();
        gfx->_armatureObj.armature().animation().lastAnimationState().setCurrentTime(time);
    }
    return gfx;
}

}  // namespace game::board_view
