#pragma once

namespace game::services {

/// A cooldown timer: polled each frame, it returns true when it is time to act again.
class CoolDownWaitHelper {
public:
    /// After it has fired the given number of times it never fires again; 0 means no limit.
    explicit CoolDownWaitHelper(float delaySeconds, bool isAlwaysExecuteForFirstTime = true, int executesLimit = 0)
        : _delaySeconds(delaySeconds), _isDue(isAlwaysExecuteForFirstTime), _executesLeft(executesLimit) {}

    /// The delay counts from the last time it fired: the excess time of a long frame is lost.
    bool isOK(float deltaTimeSeconds);

    /// From now on isOK() returns false.
    void die() { _disabled = true; }

    float totalTime = 0;  ///< seconds accumulated so far

private:
    float _delaySeconds;
    float _lastOkTime = 0;
    bool _isDue;
    int _executesLeft;
    bool _disabled = false;
};

}  // namespace game::services
