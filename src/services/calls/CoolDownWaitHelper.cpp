/*
 * Adds up frame times and fires once the delay has passed since the last firing.
 */
#include "services/calls/CoolDownWaitHelper.h"

namespace game::services {

bool CoolDownWaitHelper::isOK(float deltaTimeSeconds) {
    if (_disabled) {
        return false;
    }
    totalTime += deltaTimeSeconds;
    if (!_isDue && totalTime < _lastOkTime + _delaySeconds) {
        return false;
    }
    _lastOkTime = totalTime;
    _isDue = false;
    // A limit of 0 skips the countdown. With a limit of 1 this call disables the timer but still
    // returns true.
    if (_executesLeft > 0 && --_executesLeft == 0) {
        die();
    }
    return true;
}

}  // namespace game::services
