// Tweens and calls that belong together.
#pragma once

#include "platform/tween/Tween.h"

namespace game::tween {

/// Runs tweens, delayed calls and other timelines at their times, once play() starts it:
///
///     Timeline timeline = Timeline::create();
///     timeline.append(tween::to(icon, 0.3, {{SCALE, 1.1}}));
///     timeline.append(tween::to(icon, 0.2, {{SCALE, 1}}));
///     timeline.insert(6, Delayed::call(0, this, &MailButton::wiggle));
///     timeline.play();
///
/// Those inserted run in no other way from then on, and end with the timeline; say all about them before. The ease is
/// that of the timeline's own time, linear unless told otherwise. Nothing is called on the way back of a yoyo.
class Timeline : public Tween {
public:
    Timeline() = default;
    static Timeline create();

    /// At so many seconds after the timeline's beginning, their own delays added.
    Timeline& insert(double seconds, const Tween& tween);
    /// After all that is there.
    Timeline& append(const Tween& tween);
};

}  // namespace game::tween
