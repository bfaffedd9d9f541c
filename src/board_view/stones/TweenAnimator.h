#pragma once

#include "platform/tween/IAnimatable.h"

namespace game::board_view {

/// Turns the time since play() into a progress from 0 to 1.
class TweenAnimator : public Object, public tween::IAnimatable {
public:
    void play();
    void stop();

    /// The duration in seconds.
    float totalTime() const { return _totalTime; }
    float progress() const { return _progress; }

    void advanceTime(float time) override;

protected:
    /// Rewinds to the beginning, or to `advanceTime` seconds after it.
    void initAnimation(float advanceTime = 0);

    /// Called in each frame.
    virtual void progressAnimation() {}
    /// Called in the frame that shows the end.
    virtual void completeProgress() {}
    /// Called in each frame after that one, until the animator is stopped.
    virtual void disposedInNextFarame() {}

    float _totalTime = 0;
    bool _nextFrameDispose = false;

private:
    float _progress = 0;
    float _currentTime = 0;
};

}  // namespace game::board_view
