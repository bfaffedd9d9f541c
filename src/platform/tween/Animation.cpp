/*
 * Runs the life of an animation, from waiting through running to ended or killed, and lists it by
 * target so that it can be found. begin() prepares it once, and moveTo() turns a time into a pass
 * and a progress for the subclass to show. Callbacks and the subclass's steps run contained: an
 * error in a step kills the animation, one in a callback doesn't.
 */
#include "platform/tween/Animation.h"

#include <unordered_map>

#include "platform/base/Log.h"
#include "platform/base/Numbers.h"

namespace game::tween {

namespace {

using Listing = std::unordered_map<const Object*, std::list<Animation*>>;

/// Never destroyed: tweens may end with the program's last objects.
Listing& byTarget() {
    static Listing& listing = *new Listing;
    return listing;
}

double secondsFrom(double seconds) {
    return seconds > 0 ? seconds : 0;  // NaN gives 0, too
}

}  // namespace

Animation::Animation(Object* target, double seconds, Ease startEase)
    : duration(secondsFrom(seconds)), ease(startEase), _listedAs(target) {
    if (target) {
        _target = weakTo(target);
    }
    std::list<Animation*>& list = byTarget()[target];
    _listed = list.insert(list.end(), this);
}

Animation::~Animation() {
    // Looked up by the address stored at construction, because the target itself may be gone by
    // now.
    const auto list = byTarget().find(_listedAs);
    list->second.erase(_listed);
    if (list->second.empty()) {
        byTarget().erase(list);
    }
}

std::vector<Ref<Animation>> Animation::of(const Object* target) {
    std::vector<Ref<Animation>> result;
    const auto list = byTarget().find(target);
    if (list == byTarget().end()) {
        return result;
    }
    for (Animation* animation : list->second) {
        // Another object may have stood at the same address before.
        if (animation->ticket != 0 && animation->target().get() == target) {
            result.push_back(animation->shared_from_this());
        }
    }
    return result;
}

double Animation::totalTime() const {
    if (duration == 0) {
        // Without a duration it ends at once, even if it is to repeat forever.
        return 0;
    }
    constexpr double WITHOUT_END = 1e9;
    return repeats < 0 ? WITHOUT_END : duration * (1.0 + repeats);
}

void Animation::tell(const Callback& callback, Events events) {
    if (events == Events::Told && callback) {
        log::contained("A tween's callback", [&callback] { callback(); });
    }
}

void Animation::begin(Events events) {
    _phase = Phase::Running;
    _elapsed = 0;
    if (!_prepared) {
        _prepared = true;
        if (!log::contained("A tween's start", [this] { prepare(); })) {
            kill();
        }
    }
    tell(onStart, events);
}

void Animation::moveTo(double time, Events events) {
    const bool ends = time + ROUNDING >= totalTime();
    // With a duration of 2, one repeat and yoyo, time 2.5 is 1.25 passes: pass 1, on the way back,
    // progress 0.75. At the end the count is whole, 2, and the pass stays 1, so the progress is
    // exactly 0.
    const double passes = ends ? std::max(repeats, 0) + 1.0 : std::max(time, 0.0) / duration;
    const int pass = ends ? std::max(repeats, 0) : toInt(passes);
    const bool isWayBack = yoyo && pass % 2 == 1;
    const double progress = isWayBack ? 1 - (passes - pass) : passes - pass;
    _elapsed = ends ? totalTime() : time;
    _phase = Phase::Running;
    const auto step = [&] { show(pass, eased(ease, progress), events); };
    if (!log::contained("A tween", std::ref(step))) {  // by reference, because a copy would take memory
        kill();
    }
    // The phase is checked again before each further step, because the step or the callback before
    // it may have killed or rewound the animation.
    if (_phase == Phase::Running) {
        tell(onUpdate, events);
    }
    if (_phase == Phase::Running && ends) {
        end(events);
    }
}

void Animation::end(Events events) {
    _phase = Phase::Ended;
    Ref<Object> keptDuringCall;
    // A part keeps its object for another run. Otherwise the object is let go only after
    // onComplete, and the ticket is cleared before it, so that one issued during the callback
    // stays.
    if (!isPart) {
        ticket = 0;
        keptDuringCall = std::move(kept);
    }
    tell(onComplete, events);
}

void Animation::rewind() {
    if (_phase == Phase::Running || _phase == Phase::Ended) {
        // _prepared remains set, so the next begin() uses the same start values.
        _phase = Phase::Waiting;
        _elapsed = 0;
        if (!log::contained("A tween", [this] { showStart(); })) {
            kill();
        }
    }
}

void Animation::kill() {
    if (_phase != Phase::Killed) {
        // Set before release(), so that a kill() from something destroyed there does nothing.
        _phase = Phase::Killed;
        ticket = 0;
        release();
    }
}

void Animation::release() {
    // Moved out first: what these destroy may call release() again.
    const Callback callbacks[] = {std::move(onStart), std::move(onUpdate), std::move(onComplete)};
    const Ref<Object> noLongerKept = std::move(kept);
}

}  // namespace game::tween
