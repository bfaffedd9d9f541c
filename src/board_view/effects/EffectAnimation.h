#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::board_view {

/// A clip on the board. It plays once and removes itself, or, as a loop, stays until it is cleaned.
///
/// Its armature, the costly part, is taken from the pool and returned there. The clip itself is used only once, so a
/// stale reference to it can't disturb the armature's next user. Its tweens and delayed calls are cancelled with it.
class EffectAnimation : public display::Sprite {
public:
    explicit EffectAnimation(std::string_view id, bool loop = false) : _id(id), _loop(loop) {}
    /// Starts playing at once. Throws std::invalid_argument for an unknown id.
    void construct() override;
    void dispose() override;

    const std::string& id() const { return _id; }
    /// True until the clip is cleaned.
    bool active() const { return static_cast<bool>(_poolObject); }
    /// The duration in seconds of one pass of the last animation played.
    float totalTime() const { return _totalTime; }
    /// The clip's armature; null once the clip is cleaned.
    animation::BaseArmature* armature() const { return active() ? &_poolObject.armature() : nullptr; }
    /// The scale at which something in a slot is as large as on the board, because the art has two pixels for one.
    static constexpr float SLOT_SCALE = 2;
    /// A container for objects that are disposed with the clip. Null where there is no such slot.
    display::Sprite* slot(std::string_view name) { return active() ? _poolObject.slot(name) : nullptr; }

    Point position() const { return {x(), y()}; }
    void setPosition(Point point);

    /// Plays from the beginning; an empty name is the first animation.
    void play(std::string_view animationName = {});
    /// Stops at the current frame.
    void stop();
    /// Removes the clip from the board and disposes it.
    void clean() { removeFromParent(true); }
    void destroyAfter(float seconds);

private:
    void onComplete();

    std::string _id;
    bool _loop;
    float _totalTime = 0;
    ArmaturePoolObject _poolObject;
};

}  // namespace game::board_view
