#include "board_view/effects/effectTweens.h"

#include <cmath>

#include "display/tree/TweenProperties.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using display::ALPHA;
using display::X;
using display::Y;
using tween::Ease;

namespace {

void aim(EffectAnimation& clip, Point from, Point to) {
    clip.setPosition(from);
    clip.setRotation(std::atan2(to.y - from.y, to.x - from.x));
}

/// Evenly, and then the clip is gone.
void finishWith(EffectAnimation& clip, float seconds, tween::Changes<EffectAnimation> changes) {
    tween::to(&clip, seconds, std::move(changes)).ease(Ease::Linear).onComplete(&clip, &EffectAnimation::clean);
}

}  // namespace

float getFlightDuration(Point from, Point to) {
    constexpr float SECONDS_A_PIXEL = 0.003F;
    return Point::distance(from, to) * SECONDS_A_PIXEL;
}

float tweenFireball(EffectAnimation& clip, Point from, Point to, float duration) {
    const float seconds = duration > 0 ? duration : getFlightDuration(from, to);
    aim(clip, from, to);
    clip.setScale(0.2F);
    finishWith(clip, seconds, {{X, to.x}, {Y, to.y}, {display::SCALE_X, 1.2}, {display::SCALE_Y, 1}});
    return seconds;
}

float tweenClimb(EffectAnimation& clip, Point from, Point to) {
    const float seconds = getFlightDuration(from, to);
    clip.setPosition(from);
    finishWith(clip, seconds, {{X, to.x}, {Y, to.y}});
    return seconds;
}

float tweenFlash(EffectAnimation& clip, Point from, Point to) {
    constexpr float DRAWN_LENGTH = 280;
    constexpr float CUT_SHORT = 0.2F;
    const float seconds = clip.totalTime() - CUT_SHORT;
    aim(clip, from, to);
    clip.setScaleX(Point::distance(from, to) / DRAWN_LENGTH);
    clip.setVisible(true);
    clip.destroyAfter(seconds);
    return seconds;
}

float tweenExcalibur(EffectAnimation& clip, Point from, Point to, Ease ease, bool clearOnComlete) {
    clip.setPosition(from);
    tween::Tween motion = tween::to(&clip, clip.totalTime(), {{X, to.x}, {Y, to.y}}).ease(ease);
    if (clearOnComlete) {
        motion.onComplete(&clip, &EffectAnimation::clean);
    }
    return clip.totalTime();
}

float tweenLollipop(EffectAnimation& clip, Point from, Point to, bool flip) {
    using namespace lollipop;
    constexpr float FAINT = 0.1F;
    clip.setPosition(from);
    clip.setAlpha(FAINT);
    clip.setScaleX(flip ? -1 : 1);
    tween::to(&clip, DELAY_OPEN, {{X, to.x}, {Y, to.y}, {ALPHA, 1}}).ease(Ease::Linear);
    tween::Delayed::call(DELAY_OPEN + DELAY_EXPLODE + TIME_EXPLODE + PAUSE_BACK, &clip, [&clip, from] {
        finishWith(clip, DELAY_BACK, {{X, from.x}, {Y, from.y}, {ALPHA, FAINT}});
    });
    return DELAY_OPEN + DELAY_EXPLODE + TIME_EXPLODE + DELAY_BACK;
}

}  // namespace game::board_view
