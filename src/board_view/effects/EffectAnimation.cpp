/*
 * Plays a pooled armature as a sprite on the board. construct takes the armature and calls play,
 * which hooks onComplete unless the clip loops; that handler dispatches COMPLETE and then cleans,
 * so listeners still find the clip whole. After dispose, play and stop do nothing.
 */
#include "board_view/effects/EffectAnimation.h"

#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

void EffectAnimation::construct() {
    touchable = false;
    _poolObject = ArmaturePoolObject(_id, *this);
    play();
}

void EffectAnimation::setPosition(Point point) {
    setX(point.x);
    setY(point.y);
}

void EffectAnimation::play(std::string_view animationName) {
    if (!active()) {
        return;
    }
    _totalTime = _poolObject.play(animationName);
    if (!_loop) {
        _poolObject.onComplete({this, &EffectAnimation::onComplete});
    }
}

void EffectAnimation::stop() {
    if (active()) {
        armature()->animation().stop();
    }
}

void EffectAnimation::destroyAfter(float seconds) {
    tween::Delayed::call(seconds, this, &EffectAnimation::clean);
}

void EffectAnimation::onComplete() {
    dispatchEventWith(display::Event::COMPLETE);
    clean();
}

void EffectAnimation::dispose() {
    // Also drops a call still pending from destroyAfter, which would otherwise reach a disposed
    // clip.
    tween::Tweens::killTweensOf(this);
    _poolObject.returnToPool();
    Sprite::dispose();
}

}  // namespace game::board_view
