/*
 * A shake moves the target to a random point around a stored rest position on each frame, until
 * its time runs out and the target is put back. A stored position also means that the animator is
 * in the juggler.
 */
#include "board_view/field/ShakeAnimator.h"

#include <cmath>
#include <numbers>

#include "display/tree/Scenery.h"
#include "platform/base/random.h"

namespace game::board_view {

void ShakeAnimator::shake(float power, float duration) {
    _curPower = power;
    _timeLeft = duration;
    // A shake that replaces a running one keeps the first rest position, since the target is
    // displaced at that moment.
    if (!_rest) {
        _rest = Point{_target.x(), _target.y()};
        display::Scenery::current->juggler.add(this);
    }
}

void ShakeAnimator::stop() {
    if (_rest) {
        moveTo(*std::exchange(_rest, std::nullopt));
        leaveJuggler();
    }
}

void ShakeAnimator::advanceTime(float time) {
    _timeLeft -= time;
    if (_timeLeft <= 0) {
        stop();
        return;
    }
    _curPower *= _powerLeft;
    const auto angle = static_cast<float>(randomDouble() * 2 * std::numbers::pi);
    moveTo(*_rest + Point{std::cos(angle), std::sin(angle)} * _curPower);
}

void ShakeAnimator::moveTo(Point place) {
    _target.setX(place.x);
    _target.setY(place.y);
}

}  // namespace game::board_view
