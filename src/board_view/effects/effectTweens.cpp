/*
 * Moves effect clips along straight lines or a curve and reports how long that takes. Most
 * functions place the clip, start a tween and let its completion clean the clip; the flash is
 * removed by a timer instead. The returned seconds are computed up front from distance, clip
 * length or constants, so callers can schedule what follows without watching the tween.
 */
#include "board_view/effects/effectTweens.h"

#include <cmath>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using display::ALPHA;
using display::X;
using display::Y;
using tween::Ease;

namespace {

// Rotation zero points along positive x, so the clip's artwork has to face right. The angle is in
// radians.
void aim(EffectAnimation& clip, Point from, Point to) {
    clip.setPosition(from);
    clip.setRotation(std::atan2(to.y - from.y, to.x - from.x));
}

/// Tweens the clip at an even speed and removes it at the end.
tween::Tween finishWith(EffectAnimation& clip, float seconds, tween::Changes<EffectAnimation> changes) {
    return tween::to(&clip, seconds, std::move(changes)).ease(Ease::Linear).onComplete(&clip, &EffectAnimation::clean);
}

}  // namespace

// Takes 30% of each coordinate, triples results below 30 and replaces zero by 70, then negates y.
// A way of (100, 0) gives (30, -70); a way of (50, 100) gives (45, -30).
Point getSwing(Point way) {
    const auto swingOf = [](float pixels) {
        const float swing = pixels * 0.3F;
        return swing == 0 ? 70 : std::abs(swing) < 30 ? 3 * swing : swing;
    };
    return {swingOf(way.x), -swingOf(way.y)};
}

// A path of 200 pixels takes 0.6 seconds.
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
    // Only the length is stretched: a path of 140 pixels gives a scale of 0.5, one of 420 gives
    // 1.5.
    clip.setScaleX(Point::distance(from, to) / DRAWN_LENGTH);
    clip.setVisible(true);
    clip.destroyAfter(seconds);
    return seconds;
}

float tweenExcalibur(EffectAnimation& clip, Point from, Point to, Ease ease, bool clearOnComlete) {
    clip.setPosition(from);
    tween::Tween motion = tween::to(&clip, clip.totalTime(), {{X, to.x}, {Y, to.y}}).ease(ease);
    // Without this step the clip stays in its layer, and the caller has to remove it.
    if (clearOnComlete) {
        motion.onComplete(&clip, &EffectAnimation::clean);
    }
    return clip.totalTime();
}

float tweenChest(EffectAnimation& clip, Point from, Point to, Point offset, int index) {
    constexpr float LID_SECONDS = 0.6F;
    constexpr float JUMP_SECONDS = 0.9F;
    constexpr float SMALL = 0.5F;
    constexpr float GROWTH = 0.4F;
    // Spreads the first and third items to the sides by 10 pixels; other indexes stay in the
    // middle.
    const float shift = index == 0 ? -10.0F : index == 2 ? 10.0F : 0;
    const Point start = from + offset + Point{shift, -50};
    const Point over = from + getSwing(to - start);
    // The update callback holds the curve and so keeps it alive during the jump. Progress is read
    // back from the scale: 0.7 means (0.7 - 0.5) / 0.4 = 0.5, half way. Nothing else may scale the
    // clip meanwhile, or its position would jump.
    const auto curve = make<BezierAnimator>(refTo(&clip), std::array{start, over, to});
    clip.setPosition(start);
    clip.setScale(SMALL);
    clip.setVisible(false);
    // The clip's size grows evenly, so it can serve as the progress of the jump. That makes the jump the clip's own
    // tween, which ends with it.
    finishWith(clip, JUMP_SECONDS, {{display::SCALE, SMALL + GROWTH}})
        .delay(LID_SECONDS)
        .onStart(&clip, [&clip] { clip.setVisible(true); })
        .onUpdate(&clip, [&clip, curve] { curve->setProgress((clip.scale() - SMALL) / GROWTH); });
    return LID_SECONDS + JUMP_SECONDS;
}

float tweenLollipop(EffectAnimation& clip, Point from, Point to, bool flip) {
    using namespace lollipop;
    constexpr float FAINT = 0.1F;
    clip.setPosition(from);
    clip.setAlpha(FAINT);
    clip.setScaleX(flip ? -1 : 1);
    tween::to(&clip, DELAY_OPEN, {{X, to.x}, {Y, to.y}, {ALPHA, 1}}).ease(Ease::Linear);
    // The way back starts after 0.4 + 1.2 + 0.6 + 0.3 = 2.5 seconds and the clip is cleaned at
    // 2.8.
    tween::Delayed::call(DELAY_OPEN + DELAY_EXPLODE + TIME_EXPLODE + PAUSE_BACK, &clip,
                         [&clip, from] { finishWith(clip, DELAY_BACK, {{X, from.x}, {Y, from.y}, {ALPHA, FAINT}}); });
    return DELAY_OPEN + DELAY_EXPLODE + TIME_EXPLODE + DELAY_BACK;
}

}  // namespace game::board_view
