#pragma once

#include "display/tree/IAnimatable.h"

namespace game::board_view {

/// Moves something for a time. Who holds a stone's animator finishes it when the stone gets another one.
class TweenAnimator : public Object, public display::IAnimatable {
public:
    void play();
    /// Ends at once.
    virtual void finish() { leaveJuggler(); }
    /// Seconds.
    float totalTime() const { return _totalTime; }

    void advanceTime(float time) override;

protected:
    virtual void progressAnimation(float progress) = 0;
    /// In the frame after the one that showed the end, unless it was continued or finished in between.
    virtual void disposedInNextFarame() = 0;

    void setTime(float elapsed, float total) {
        _currentTime = elapsed;
        _totalTime = total;
    }
    float elapsed() const { return _currentTime; }
    float progress() const { return _totalTime > 0 ? std::min(_currentTime / _totalTime, 1.0F) : 1; }

private:
    float _totalTime = 0;
    float _currentTime = 0;
};

}  // namespace game::board_view
