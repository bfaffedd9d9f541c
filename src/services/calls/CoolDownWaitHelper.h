#pragma once

namespace game::services {

/// Tells, asked in each frame, when it is time to act again.
class CoolDownWaitHelper {
public:
    /// After so many calls to act it says no for good; 0 for no limit.
    explicit CoolDownWaitHelper(float delaySeconds, bool isAlwaysExecuteForFirstTime = true, int executesLimit = 0)
        : _delaySeconds(delaySeconds), _isDue(isAlwaysExecuteForFirstTime), _executesLeft(executesLimit) {}

    /// The delay counts from the last call to act: what a long frame went beyond it is lost.
    bool isOK(float deltaTimeSeconds);

    /// From now on it says no.
    void die() { _disabled = true; }

    float totalTime = 0;  ///< seconds given so far

private:
    float _delaySeconds;
    float _lastOkTime = 0;
    bool _isDue;
    int _executesLeft;
    bool _disabled = false;
};

}  // namespace game::services
