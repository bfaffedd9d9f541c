#include "board_view/stones/TweenAnimator.h"

#include "display/tree/Scenery.h"

namespace game::board_view {

void TweenAnimator::play() {
    display::Scenery::current->juggler.add(this);
}

void TweenAnimator::advanceTime(float time) {
    if (progress() >= 1) {
        disposedInNextFarame();
        return;
    }
    _currentTime += time;
    progressAnimation(progress());
}

}  // namespace game::board_view
