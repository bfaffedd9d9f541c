#pragma once

#include <optional>

#include "display/tree/DisplayObject.h"
#include "platform/tween/IAnimatable.h"

namespace game::board_view {

/// Throws something to and fro around its place, less and less, and puts it back. The target must outlive it.
class ShakeAnimator : public Object, public tween::IAnimatable {
public:
    /// Of the power, that share is left after each frame, however long the frame is.
    ShakeAnimator(display::DisplayObject& target, float powerLeft) : _target(target), _powerLeft(powerLeft) {}

    /// By so many pixels, for so many seconds. It takes the place of a shake that is going on.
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
    std::optional<Point> _rest;  // while it shakes
};

}  // namespace game::board_view
