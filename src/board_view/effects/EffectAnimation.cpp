#include "board_view/effects/EffectAnimation.h"

#include "display/tree/Scenery.h"

namespace game::board_view {

void EffectAnimation::construct() {
    touchable = false;
    _poolObject = ArmaturePoolObject(_id, *this);
    _totalTime = _poolObject.play();
    if (!_loop) {
        _poolObject.onComplete({this, &EffectAnimation::onComplete});
    }
    display::Scenery::current->juggler.add(this);
}

void EffectAnimation::play() {
    _poolObject.play();
    display::Scenery::current->juggler.add(this);
}

void EffectAnimation::stop() {
    _poolObject.show();
    leaveJuggler();
}

void EffectAnimation::onComplete() {
    removeFromParent(true);
}

void EffectAnimation::dispose() {
    leaveJuggler();
    _poolObject.returnToPool();
    Sprite::dispose();
}

}  // namespace game::board_view
