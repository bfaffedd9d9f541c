#pragma once

#include "board_view/graphics/ArmaturePoolObject.h"
#include "display/tree/Sprite.h"

namespace game::board_view {

/// A clip on the board. It plays once and goes, or, as a loop, stays until it is cleaned.
///
/// What is costly about it, its figure, comes out of the pool and goes back there. The clip itself serves once, so
/// whoever still holds one that has ended can't disturb the next user of the figure. Its tweens, and the delayed calls
/// that it owns, end with it.
class EffectAnimation : public display::Sprite {
public:
    explicit EffectAnimation(std::string_view id, bool loop = false) : _id(id), _loop(loop) {}
    /// Plays already. Throws std::invalid_argument for an unknown id.
    void construct() override;
    void dispose() override;

    const std::string& id() const { return _id; }
    /// Until it is cleaned.
    bool active() const { return static_cast<bool>(_poolObject); }
    /// Seconds of one pass of what it was last told to play.
    float totalTime() const { return _totalTime; }
    /// Null once it is cleaned.
    animation::BaseArmature* armature() const { return active() ? &_poolObject.armature() : nullptr; }
    /// At which something in a slot is as large as on the board: the art has two pixels for one.
    static constexpr float SLOT_SCALE = 2;
    /// To hang things into, which end with the clip. Null where there is no such slot.
    display::Sprite* slot(std::string_view name) { return active() ? _poolObject.slot(name) : nullptr; }

    Point position() const { return {x(), y()}; }
    void setPosition(Point point);

    /// From the beginning; without a name, its first animation.
    void play(std::string_view animationName = {});
    /// Stands still where it is.
    void stop();
    /// Leaves the board for good.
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
