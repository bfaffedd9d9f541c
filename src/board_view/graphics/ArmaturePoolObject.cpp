#include "board_view/graphics/ArmaturePoolObject.h"

#include "board_view/graphics/StoneAssets.h"

namespace game::board_view {

ArmaturePoolObject::ArmaturePoolObject(std::string_view id, display::DisplayObjectContainer& parent, int index)
    : _pool(StoneAssets::getInstance()->armatures()),
      _config(&_pool->config(id)),
      _armature(_pool->getFromPool(*_config)) {
    parent.addChildAt(_armature->display(), index);
    show();
}

ArmaturePoolObject& ArmaturePoolObject::operator=(ArmaturePoolObject&& other) noexcept {
    ArmaturePoolObject former;
    former.swap(*this);
    swap(other);
    return *this;
}

void ArmaturePoolObject::swap(ArmaturePoolObject& other) noexcept {
    std::swap(_pool, other._pool);
    std::swap(_config, other._config);
    std::swap(_armature, other._armature);
}

void ArmaturePoolObject::returnToPool() {
    if (_armature) {
        _pool->putToPool(*_config, std::exchange(_armature, nullptr));
    }
}

std::string_view ArmaturePoolObject::nameOr(std::string_view animation) const {
    if (!animation.empty()) {
        return animation;
    }
    return _config->animations.empty() ? _config->armature : _config->animations.front();
}

float ArmaturePoolObject::play(std::string_view animation, int playTimes) {
    const auto* const state =
        _armature->animation().gotoAndPlay(nameOr(animation), {.fadeInTime = 0, .playTimes = playTimes});
    if (!state) {
        return 0;
    }
    _armature->animation().playFromStart();
    _armature->advanceTime(0);
    return state->realTotalTime();
}

void ArmaturePoolObject::show(std::string_view animation) {
    _armature->animation().gotoAndStop(nameOr(animation), 0);
}

void ArmaturePoolObject::advanceTime(float time) {
    if (_armature) {
        const Ref<animation::BaseArmature> duringCall = _armature;  // a listener may give it back
        duringCall->advanceTime(time);
    }
}

void ArmaturePoolObject::onComplete(const Delegate<void()>& callback) {
    _armature->removeEventListeners(display::Event::COMPLETE);
    const Weak<animation::BaseArmature> weak = _armature;
    _armature->addEventListener(display::Event::COMPLETE,
                                display::Listener::closure(_armature.get(), [weak, callback](display::Event&) {
                                    if (const auto armature = weak.lock()) {
                                        armature->removeEventListeners(display::Event::COMPLETE);
                                    }
                                    callback();
                                }));
}

}  // namespace game::board_view
