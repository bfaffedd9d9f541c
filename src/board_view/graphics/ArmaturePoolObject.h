#pragma once

#include "board_view/graphics/ArmaturePool.h"

namespace game::board_view {

/// A figure out of the pool, shown in a container until this ends or takes another one. What it plays goes on by
/// itself, and a figure that stands still costs nothing.
class ArmaturePoolObject {
public:
    ArmaturePoolObject() = default;
    /// On top of what the container has, or at an index. It stands on the first frame of its first animation. Throws
    /// std::invalid_argument for an unknown id.
    ArmaturePoolObject(std::string_view id, display::DisplayObjectContainer& parent, int index = -1);
    ArmaturePoolObject(ArmaturePoolObject&& other) noexcept { swap(other); }
    ArmaturePoolObject& operator=(ArmaturePoolObject&& other) noexcept;
    ~ArmaturePoolObject() { returnToPool(); }

    /// As good as a new one with these arguments, but a figure of the same id stays where it is.
    void renew(std::string_view id, display::DisplayObjectContainer& parent, int index = -1);
    /// A second time does nothing.
    void returnToPool();
    explicit operator bool() const { return _figure != nullptr; }

    /// From the beginning. Without a name it is the first animation; one that the figure lacks changes nothing.
    /// Returns the seconds of one pass.
    float play(std::string_view animation = {}, int playTimes = animation::PlaySettings::OWN_PLAY_TIMES);
    /// Stands still on the animation's first frame.
    void show(std::string_view animation = {});
    bool isPlaying() const { return _figure && armature().animation().isPlaying(); }
    /// What it plays or shows.
    const std::string& animationName() const { return armature().animation().lastAnimationName(); }

    /// Jumps so far ahead in what it plays.
    void advanceTime(float time);
    /// Called once, when what plays has ended; not at all once the figure has gone back. Replaces the one before.
    void onComplete(const Delegate<void()>& callback) { _figure->setOnComplete(callback); }

    /// A container that moves in the place of the slot's picture, for other figures or anything else. When the figure
    /// goes back, what is still in it is taken out, not disposed. Null where the figure has no such slot, as no mesh
    /// has.
    display::Sprite* slot(std::string_view name) { return _figure->slot(name); }

    animation::BaseArmature& armature() const { return _figure->armature(); }
    display::DisplayObject& display() const { return *armature().display(); }

private:
    void swap(ArmaturePoolObject& other) noexcept;
    std::string_view nameOr(std::string_view animation) const;

    Ref<ArmaturePool> _pool;
    const PoolConfigItem* _config = nullptr;
    Ref<PooledArmature> _figure;
};

}  // namespace game::board_view
