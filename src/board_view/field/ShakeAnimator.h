#pragma once

#include <optional>

#include "display/tree/DisplayObject.h"
#include "platform/tween/IAnimatable.h"

namespace game::board_view {

/// Shakes an object around its position with decaying amplitude, and puts it back. The target must outlive it.
class ShakeAnimator : public Object, public tween::IAnimatable {
public:
    /// `powerLeft` is the fraction of the amplitude left after each frame, however long the frame is.
    ShakeAnimator(display::DisplayObject& target, float powerLeft) : _target(target), _powerLeft(powerLeft) {}

    /// Shakes by `power` pixels for `duration` seconds, replacing any running shake.
    void shake(float power, float duration);
    /// Puts the target back at once.
    void stop();

    void advanceTime(float time) override;

private:
    void moveTo(Point place);

    display::DisplayObject& _target;
    float _powerLeft;
    float _curPower = 0;
    float _timeLeft = 0;
    std::optional<Point> _rest;  // the rest position, set while shaking
};

}  // namespace game::board_view
