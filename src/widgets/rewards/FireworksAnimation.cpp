/*
 * Schedules a volley of clips at random delays and reports back when the count of burning ones
 * falls to 0. startAnimation() stores the volley and the callback, startOneFirework() counts up
 * and places a clip, and endFireworks() counts down. An amount of 0 schedules nothing, so the
 * callback isn't called then.
 */
#include "widgets/rewards/FireworksAnimation.h"

#include "animation/SkeletalAnimationClip.h"
#include "assets/libraries/AssetManager.h"
#include "match3/board/Utils.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "services/sound/SoundManager.h"

namespace game::widgets {

void FireworksAnimation::dispose() {
    tween::Tweens::killTweensOf(this);
    _fireworksCallback = nullptr;
    Sprite::dispose();
}

void FireworksAnimation::startAnimation(FireworksVolley volley, Delegate<void()> callback) {
    _volley = volley;
    _fireworksCallback = std::move(callback);
    _countFireworks = 0;
    for (int i = 0; i < volley.amount; ++i) {
        // The factor is drawn anew for each call: the first has no delay, the one with i = 3 waits
        // 0.3 to 1.2 seconds.
        tween::Delayed::call(i * match3::Utils::randRange(0.1F, 0.4F), this, &FireworksAnimation::startOneFirework);
    }
}

void FireworksAnimation::startOneFirework() {
    const int column = ++_countFireworks;
    const auto clip = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("salute");
    if (!clip) {
        // Takes back the count raised above, which would otherwise not return to 0.
        endFireworks();
        return;
    }
    const Rectangle& area = _volley.area;
    const Point topLeft = globalToLocal({area.x, area.y});
    const Point bottomRight = globalToLocal({area.x + area.width, area.y + area.height});
    // A width of 600 with a gap of 120 and 6 fireworks gives a step of 80: column 3 stands at 240,
    // column 4 at 440.
    const float step = (bottomRight.x - topLeft.x - _volley.centerEmptySize) / _volley.amount;
    clip->setX(topLeft.x + step * column + (column > _volley.amount / 2 ? _volley.centerEmptySize : 0));
    clip->setY(match3::Utils::randRange(topLeft.y, bottomRight.y));
    clip->setScale(match3::Utils::randRange(0.3F, 1));
    addChild(clip);
    clip->gotoAndPlay("default", 1, {this, &FireworksAnimation::endFireworks});
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound("firework");
    }
}

void FireworksAnimation::endFireworks() {
    if (--_countFireworks == 0) {
        _fireworksCallback();
    }
}

}  // namespace game::widgets
