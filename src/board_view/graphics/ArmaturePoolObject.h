#pragma once

#include "board_view/graphics/ArmaturePool.h"

namespace game::board_view {

/// A handle to a pooled armature, which is shown in a container until the handle is destroyed or takes another one.
/// Animations advance by themselves, and a stopped armature costs nothing.
class ArmaturePoolObject {
public:
    ArmaturePoolObject() = default;
    /// Adds the armature on top of the container's children, or at an index, showing the first frame of its first
    /// animation. Throws std::invalid_argument for an unknown id.
    ArmaturePoolObject(std::string_view id, display::DisplayObjectContainer& parent, int index = -1);
    ArmaturePoolObject(ArmaturePoolObject&& other) noexcept { swap(other); }
    ArmaturePoolObject& operator=(ArmaturePoolObject&& other) noexcept;
    ~ArmaturePoolObject() { returnToPool(); }

    /// Equivalent to a new handle with these arguments, but an armature with the same id is kept in place.
    void renew(std::string_view id, display::DisplayObjectContainer& parent, int index = -1);
    /// A second call does nothing.
    void returnToPool();
    explicit operator bool() const { return _figure != nullptr; }

    /// Plays from the beginning. An empty name is the first animation; an unknown name is logged as an error and
    /// changes nothing. Returns the seconds of one pass.
    float play(std::string_view animation = {}, int playTimes = animation::PlaySettings::OWN_PLAY_TIMES);
    /// Shows the animation's first frame without playing.
    void show(std::string_view animation = {});
    bool hasAnimation(std::string_view animation) const {
        return armature().armatureData()->animations.find(animation) != nullptr;
    }
    bool isPlaying() const { return _figure && armature().animation().isPlaying(); }
    /// The animation being played or shown.
    const std::string& animationName() const { return armature().animation().lastAnimationName(); }

    /// Skips `time` seconds ahead in the current animation.
    void advanceTime(float time);
    /// Sets a callback that is called once when the animation has ended, and never after the armature has returned to
    /// the pool. Replaces the previous callback.
    void onComplete(const Delegate<void()>& callback) { _figure->setOnComplete(callback); }

    /// A container that moves in the place of the slot's picture, for other armatures or anything else. When the
    /// armature returns to the pool, what is still in it is taken out, not disposed. Null where the armature has no
    /// such slot, which includes all mesh armatures.
    display::Sprite* slot(std::string_view name) { return _figure->slot(name); }

    animation::BaseArmature& armature() const { return _figure->armature(); }
    display::DisplayObject& display() const { return *armature().display(); }

private:
    void swap(ArmaturePoolObject& other) noexcept;
    std::string_view nameOr(std::string_view animation) const;
    void reportMissing(std::string_view animation) const;

    Ref<ArmaturePool> _pool;
    const PoolConfigItem* _config = nullptr;
    Ref<PooledArmature> _figure;
};

}  // namespace game::board_view
