#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/IAnimatable.h"
#include "display/tree/Sprite.h"

namespace game::board_view {

/// A clip on the board. It plays once and goes, or stays and plays until it is removed.
class EffectAnimation : public display::Sprite, public display::IAnimatable {
public:
    explicit EffectAnimation(std::string_view id, bool loop = false) : _id(id), _loop(loop) {}
    /// Plays already. Throws std::invalid_argument for an unknown id.
    void construct() override;
    void dispose() override;

    const std::string& id() const { return _id; }
    /// Seconds of one pass.
    float totalTime() const { return _totalTime; }
    /// Null once it is disposed.
    animation::BaseArmature* armature() const { return _poolObject ? &_poolObject.armature() : nullptr; }
    /// From the beginning.
    void play();
    /// Shows its first frame and nothing more.
    void stop();

    void advanceTime(float time) override { _poolObject.advanceTime(time); }

private:
    void onComplete();

    std::string _id;
    bool _loop;
    float _totalTime = 0;
    ArmaturePoolObject _poolObject;
};

}  // namespace game::board_view
