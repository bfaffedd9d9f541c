// All tweens and delayed calls of the running game.
#pragma once

#include <vector>

#include "platform/tween/Tween.h"

namespace game::tween {

/// Within one update, however long, tweens begin and end in chronological order. Those started during an update first
/// advance in the next one. An exception from a callback is reported; one from a setter also ends the tween.
class Tweens {
public:
    /// Advances all tweens; called once a frame.
    static void advance(double seconds);

    /// Total seconds advanced so far.
    static double time();

    /// How many tweens, timelines and delayed calls were left by the last update or began since.
    static size_t count();

    /// The active tweens of an object, without delayed calls.
    static std::vector<Tween> of(const Object* target);
    static bool isTweening(const Object* target) { return !of(target).empty(); }

    /// Cancels all tweens of an object and all delayed calls to it, also those that wait and those in timelines.
    static void killTweensOf(const Object* target);
    /// Jumps the target's active tweens to their ends and completes them.
    static void finishTweensOf(const Object* target);
    static void killAll();

private:
    friend class Delayed;
    friend class Tween;
    friend Tween startTween(Object* target, double seconds, std::vector<PropertyChange> changes);

    static void start(const Ref<Animation>& animation);
};

}  // namespace game::tween
