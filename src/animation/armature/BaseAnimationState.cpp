/*
 * Turns passed seconds into a position within a pass, a pass count and a completion flag, and
 * queues the matching events at the armature. fadeIn() selects the animation and resets the
 * progress; each advance then recomputes position and pass from the total time in _time. The
 * subclass applies the pose before the events are queued, so listeners find state and pose in
 * agreement.
 */
#include "animation/armature/BaseAnimationState.h"

#include "animation/armature/ArmatureEvents.h"
#include "animation/armature/BaseArmature.h"
#include "platform/base/Numbers.h"

namespace game::animation {

namespace {

/// Seconds come as floats: 0.7 is a little less than 700 milliseconds then, and must not be taken for 699.
constexpr double ROUNDING = 0.01;

int64_t toMilliseconds(double seconds) {
    return toInt64(seconds * 1000 + ROUNDING);
}

/// Animations with less than two frames only show a pose.
bool hasManyFrames(const AnimationData& animation) {
    // For example, 40 ms at 24 frames per second are 0.96 frames, rounded to 1: a pose.
    return std::lround(animation.duration * 0.001 * animation.frameRate) >= 2;
}

}  // namespace

const std::string& BaseAnimationState::name() const {
    static const std::string none;
    return _animationData ? _animationData->name : none;
}

void BaseAnimationState::fadeIn(const AnimationData& animation, const Ref<const BaseAnimationCache>& cache,
                                const PlaySettings& settings) {
    const bool isOther = _animationData != &animation;
    if (isOther) {
        // A duration of 0.5 s for an animation of 1000 ms gives a slowness of 0.5 and so a time
        // scale of 2. Zero durations lead to infinity, 0 or NaN, which the check below turns into
        // 1.
        const float slowness = settings.duration >= 0
                                   ? settings.duration * 1000 / static_cast<float>(animation.duration)
                                   : (animation.scale < 0 ? 1 : animation.scale);
        const float timeScale = 1 / slowness;
        _timeScale = std::isfinite(timeScale) && timeScale > 0 ? timeScale : 1;
        _animationData = &animation;
        _totalTime = animation.duration;
    }
    const int playTimes = settings.playTimes == PlaySettings::OWN_PLAY_TIMES ? animation.playTimes : settings.playTimes;
    // A pose never repeats forever: 0 becomes 1. So an animation of 0 ms is complete from time 0
    // on, and advanceTime() does not get to its division by _totalTime.
    _playTimes = hasManyFrames(animation) ? std::abs(playTimes) : (playTimes < 0 ? -1 : 1);
    _isComplete = false;
    _currentPlayTimes = 0;
    // A pose starts at its end instead of -1, so its first advance sends no START.
    _currentTime = hasManyFrames(animation) ? -1 : _totalTime;
    _lastTime = -1;
    _mainFrame = -1;
    _time = 0;
    // A restart with the same cache skips animationChanged(). The data are set before the call
    // because subclasses read name() and animationData() in it.
    if (isOther || cache != _cache) {
        _cache = cache;
        animationChanged(cache);
    }
}

void BaseAnimationState::setCurrentTime(float seconds) {
    // Negative values and NaN become 0.
    _time = seconds > 0 ? seconds : 0;
    _currentTime = toInt(static_cast<double>(toMilliseconds(_time)));
}

void BaseAnimationState::playFromStart() {
    setCurrentTime(0);
    _isComplete = false;
}

void BaseAnimationState::advanceTime(float passedTime) {
    if (!_animationData) {
        return;
    }
    _time += passedTime * _timeScale;
    const int64_t time = toMilliseconds(_time);
    const int formerTime = _currentTime;
    const int formerPass = _currentPlayTimes;
    // Multiplied in 64 bits, as many passes of a long animation could overflow an int.
    _isComplete = _playTimes != 0 && int64_t{_playTimes} * _totalTime <= time;
    if (_isComplete) {
        _currentTime = _totalTime;
        _currentPlayTimes = _playTimes;
    } else {
        _currentTime = static_cast<int>(time % _totalTime);
        // With passes of 1000 ms, 1500 ms is position 500 in pass 2. Exactly 1000 ms is position 0
        // but still pass 1, and time 0 is raised to pass 1.
        _currentPlayTimes = toInt(std::max(std::ceil(static_cast<double>(time) / _totalTime), 1.0));
    }
    updateByProgress();
    if (_currentTime != formerTime) {
        _lastTime = formerTime;
        tellOf(formerTime, formerPass);
    }
}

void BaseAnimationState::tellOf(int formerTime, int formerPass) {
    const auto tell = [this](display::EventOf<AnimationEvent> type) {
        if (_armature.hasEventListener(type)) {
            _armature.addEvent(std::make_unique<AnimationEvent>(type, *this));
        }
    };
    if (formerTime < 0) {
        tell(AnimationEvent::START);
    }
    // COMPLETE takes the place of the last LOOP_COMPLETE. Several passes within one advance give a
    // single event.
    if (_isComplete) {
        tell(AnimationEvent::COMPLETE);
    } else if (formerPass > 0 && _currentPlayTimes > 1 && _currentPlayTimes != formerPass) {
        tell(AnimationEvent::LOOP_COMPLETE);
    }
}

void BaseAnimationState::updateMainTimeline() {
    if (!_animationData) {
        return;
    }
    const std::vector<KeyFrame>& frames = _animationData->frames;
    std::vector<const KeyFrame*> passed;
    // The limit keeps a long advance from reporting a key frame twice, and skips animations
    // without key frames.
    while (passed.size() < frames.size()) {
        if (_mainFrame >= 0) {
            const KeyFrame& frame = frames[static_cast<size_t>(_mainFrame)];
            const bool isInFrame = _currentTime >= frame.position && _currentTime - frame.position < frame.duration;
            // In a new pass the animation arrives at this frame again, even if it is the only one.
            if (isInFrame && _currentTime >= _lastTime) {
                break;
            }
            // Marks the new pass as handled, so that the loop can stop at the frame for the
            // current time. Going from 900 to 100 ms, it wraps to the first frame and finds 100 >=
            // 100 there.
            _lastTime = _currentTime;
        }
        const int next = _mainFrame + 1;
        if (next == std::ssize(frames) && _isComplete) {
            break;
        }
        _mainFrame = next < std::ssize(frames) ? next : 0;
        passed.push_back(&frames[static_cast<size_t>(_mainFrame)]);
    }
    // Done after the search because a frame's action may start another animation, which resets the
    // fields used above.
    for (const KeyFrame* frame : passed) {
        _armature.arriveAtFrame(*frame, *this);
    }
}

size_t BaseAnimationState::recordedFrame(size_t frameCount) const {
    if (frameCount == 0 || _totalTime == 0) {
        return 0;
    }
    // Rounds down, and reaches the last frame only at the end: of 11 frames over 1000 ms, 550 ms
    // shows index 5 and 1000 ms index 10.
    return (frameCount - 1) * static_cast<size_t>(std::min(currentPosition(), _totalTime)) /
           static_cast<size_t>(_totalTime);
}

}  // namespace game::animation
