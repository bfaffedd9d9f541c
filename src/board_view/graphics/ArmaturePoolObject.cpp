/*
 * Implements a handle that holds at most one pooled armature. Construction takes the armature from
 * the pool, adds it to a container and shows its first frame; returnToPool(), which the destructor
 * also calls, gives it back. Moving goes through swap(), so ownership passes on without a visit to
 * the pool. play() puts the figure into the juggler and show() takes it out.
 */
#include "board_view/graphics/ArmaturePoolObject.h"

#include <fmt/format.h>

#include "animation/data/SkeletalData.h"
#include "board_view/graphics/StoneAssets.h"
#include "platform/util/Cc.h"

namespace game::board_view {

ArmaturePoolObject::ArmaturePoolObject(std::string_view id, display::DisplayObjectContainer& parent, int index)
    : _pool(StoneAssets::getInstance()->armatures()),
      _config(&_pool->config(id)),
      _figure(_pool->getFromPool(*_config)) {
    parent.addChildAt(armature().display(), index);
    show();
}

ArmaturePoolObject& ArmaturePoolObject::operator=(ArmaturePoolObject&& other) noexcept {
    // The local handle takes over the old armature and returns it to the pool at the end of this
    // function, which leaves the other handle empty.
    ArmaturePoolObject former;
    former.swap(*this);
    swap(other);
    return *this;
}

void ArmaturePoolObject::swap(ArmaturePoolObject& other) noexcept {
    std::swap(_pool, other._pool);
    std::swap(_config, other._config);
    std::swap(_figure, other._figure);
}

void ArmaturePoolObject::renew(std::string_view id, display::DisplayObjectContainer& parent, int index) {
    // For a different id, the new armature is taken and added before the old one goes back. An
    // unknown id therefore throws while the handle still has its old armature.
    if (_figure && _config->id == id) {
        _figure->clean();
    } else {
        *this = ArmaturePoolObject(id, parent, index);
    }
}

void ArmaturePoolObject::returnToPool() {
    if (_figure) {
        // The handle is already empty when putToPool() begins, which is why a second call finds
        // nothing to return.
        _pool->putToPool(*_config, std::exchange(_figure, nullptr));
    }
}

std::string_view ArmaturePoolObject::nameOr(std::string_view animation) const {
    return animation.empty() ? _config->defaultAnimation() : animation;
}

void ArmaturePoolObject::reportMissing(std::string_view animation) const {
    Cc::errorch("Graphics", fmt::format("{} has no animation {}", armature().armatureData()->name, animation));
}

float ArmaturePoolObject::play(std::string_view animation, int playTimes) {
    const Ref<PooledArmature> figure = _figure;  // a listener may return the armature to the pool
    const auto* const state =
        figure->armature().animation().gotoAndPlay(nameOr(animation), {.fadeInTime = 0, .playTimes = playTimes});
    if (!state) {
        reportMissing(animation);
        return 0;
    }
    figure->run();
    figure->armature().animation().playFromStart();
    figure->armature().advanceTime(0);
    return state->realTotalTime();
}

void ArmaturePoolObject::show(std::string_view animation) {
    if (armature().animation().gotoAndStop(nameOr(animation), 0)) {
        // play() may have added the figure to the juggler, and a still frame needs no more time
        // steps.
        _figure->leaveJuggler();
    } else {
        reportMissing(animation);
    }
}

void ArmaturePoolObject::advanceTime(float time) {
    // An empty handle ignores the call. The extra reference keeps the figure alive if its
    // completion callback empties this handle.
    if (const Ref<PooledArmature> duringCall = _figure) {
        duringCall->advanceTime(time);
    }
}

}  // namespace game::board_view
