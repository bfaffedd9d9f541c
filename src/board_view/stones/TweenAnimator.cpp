/*
 * Counts frame times up to a total and hands the progress to hooks of the derived class, which
 * sets the total and rewinds before playing again.
 */
#include "board_view/stones/TweenAnimator.h"

#include "display/tree/Scenery.h"

namespace game::board_view {

void TweenAnimator::play() {
    display::Scenery::current->juggler.add(this);
}

void TweenAnimator::stop() {
    leaveJuggler();
    _nextFrameDispose = false;
}

void TweenAnimator::initAnimation(float advanceTime) {
    _progress = 0;
    _currentTime = advanceTime;
}

void TweenAnimator::advanceTime(float time) {
    if (_nextFrameDispose) {
        disposedInNextFarame();
        return;
    }
    _currentTime += time;
    // A total of 0 gives 1 at once, without a division; 0.2 of 0.5 seconds gives 0.4.
    _progress = _currentTime < _totalTime ? _currentTime / _totalTime : 1;
    progressAnimation();
    if (_progress >= 1) {
        // Set before the hook, so that a stop() inside completeProgress can clear it again.
        _nextFrameDispose = true;
        completeProgress();
    }
}

}  // namespace game::board_view
