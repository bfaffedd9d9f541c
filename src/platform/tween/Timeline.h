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
/// Inserted tweens run only through the timeline and end with it; configure them before inserting. The ease is that of
/// the timeline's own time, linear unless told otherwise. Nothing is called on the way back of a yoyo.
class Timeline : public Tween {
public:
    Timeline() = default;
    static Timeline create();

    /// Inserts the tween at `seconds` after the timeline's beginning, plus the tween's own delay.
    Timeline& insert(double seconds, const Tween& tween);
    /// Adds the tween at the end of the timeline.
    Timeline& append(const Tween& tween);
};

}  // namespace game::tween
