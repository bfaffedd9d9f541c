/*
 * Owns the track that runs whatever start() is given, and its time is the clock. advance() moves
 * the track and then sweeps it; isAdvancing marks that span, so that nothing sweeps while the
 * track's loops hold indices.
 */
#include "platform/tween/Tweens.h"

#include <algorithm>

#include "platform/tween/Delayed.h"
#include "platform/tween/Track.h"

namespace game::tween {

namespace {

/// Never destroyed: tweens may end with the program's last objects.
Track& runningGame() {
    static Track& track = *new Track;
    return track;
}

bool isAdvancing = false;

}  // namespace

void Tweens::start(const Ref<Animation>& animation) {
    runningGame().add(animation, time());
}

void Tweens::advance(double seconds) {
    // A callback that calls this again changes nothing.
    if (std::exchange(isAdvancing, true)) {
        return;
    }
    // Negative seconds count as 0, so the clock never runs backwards.
    runningGame().forwardTo(time() + std::max(seconds, 0.0), Events::Told);
    runningGame().sweep();
    isAdvancing = false;
}

double Tweens::time() {
    return runningGame().time();
}

size_t Tweens::count() {
    return runningGame().size();
}

std::vector<Tween> Tweens::of(const Object* target) {
    std::vector<Tween> tweens;
    for (const Ref<Animation>& animation : Animation::of(target)) {
        if (animation->isActive() && !dynamic_cast<const PendingCall*>(animation.get())) {
            tweens.emplace_back(animation);
        }
    }
    return tweens;
}

void Tweens::killTweensOf(const Object* target) {
    if (!target) {
        return;
    }
    for (const Ref<Animation>& animation : Animation::of(target)) {
        animation->kill();
    }
}

void Tweens::finishTweensOf(const Object* target) {
    // The list holds references, so callbacks can't destroy a tween before its turn.
    for (Tween& tween : of(target)) {
        tween.finish();
    }
}

void Tweens::killAll() {
    runningGame().killAll();
    // During an update, advance() sweeps afterwards.
    if (!isAdvancing) {
        runningGame().sweep();
    }
}

}  // namespace game::tween
