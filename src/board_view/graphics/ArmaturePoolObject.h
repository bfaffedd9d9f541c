#pragma once

#include "board_view/graphics/ArmaturePool.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::board_view {

/// A figure out of the pool, shown in a container until this ends or takes another one. Its owner advances it.
class ArmaturePoolObject {
public:
    ArmaturePoolObject() = default;
    /// On top of what the container has, or at an index. It stands on the first frame of its first animation. Throws
    /// std::invalid_argument for an unknown id.
    ArmaturePoolObject(std::string_view id, display::DisplayObjectContainer& parent, int index = -1);
    ArmaturePoolObject(ArmaturePoolObject&& other) noexcept { swap(other); }
    ArmaturePoolObject& operator=(ArmaturePoolObject&& other) noexcept;
    ~ArmaturePoolObject() { returnToPool(); }

    void returnToPool();
    explicit operator bool() const { return _armature != nullptr; }

    /// From the beginning. Without a name it is the first animation; one that the figure lacks changes nothing.
    /// Returns the seconds of one pass.
    float play(std::string_view animation = {}, int playTimes = animation::PlaySettings::OWN_PLAY_TIMES);
    /// Stands still on the animation's first frame.
    void show(std::string_view animation = {});
    bool isPlaying() const { return _armature && _armature->animation().isPlaying(); }

    void advanceTime(float time);
    /// Called once, when what plays now has ended.
    void onComplete(const Delegate<void()>& callback);

    animation::BaseArmature& armature() const { return *_armature; }
    display::DisplayObject& display() const { return *_armature->display(); }

private:
    void swap(ArmaturePoolObject& other) noexcept;
    std::string_view nameOr(std::string_view animation) const;

    Ref<ArmaturePool> _pool;
    const PoolConfigItem* _config = nullptr;
    Ref<animation::BaseArmature> _armature;
};

}  // namespace game::board_view
