/*
 * Plays one bone's timeline by turning the animation's position into an offset for the bone and a
 * display and colour for the slot. update() finds the local time, steps through key frames until
 * one contains it, prepares the tween to the next frame when the frame has changed, and then
 * applies the tween. The frame index and the prepared distances carry over between calls, so
 * reset() is needed before starting afresh.
 */
#include "animation/armature/FastTimelineState.h"

#include "animation/armature/BaseAnimationState.h"
#include "platform/base/Numbers.h"

namespace game::animation {

namespace {

// The scale is set to 0 explicitly because this is a difference; in a transform the neutral scale
// is 1.
constexpr BoneTransform NO_DISTANCE{.scaleX = 0, .scaleY = 0};
constexpr ColorTransformLite NO_COLOR_DISTANCE{0, 0, 0, 0};

ColorTransformLite colorOf(const KeyFrame& frame) {
    return frame.color.value_or(ColorTransformLite());
}

ColorTransformLite distance(const ColorTransformLite& from, const ColorTransformLite& to) {
    return {to.alphaMultiplier - from.alphaMultiplier, to.redMultiplier - from.redMultiplier,
            to.greenMultiplier - from.greenMultiplier, to.blueMultiplier - from.blueMultiplier};
}

// From alpha 1 with a distance of -0.5, progress 0.5 gives 0.75.
ColorTransformLite moved(const ColorTransformLite& from, float progress, const ColorTransformLite& distance) {
    return {from.alphaMultiplier + progress * distance.alphaMultiplier,
            from.redMultiplier + progress * distance.redMultiplier,
            from.greenMultiplier + progress * distance.greenMultiplier,
            from.blueMultiplier + progress * distance.blueMultiplier};
}

}  // namespace

void FastTimelineState::updateFade(float progress) {
    const BoneTransform& there = _timeline->frames.front().transform;
    // Scale fades from 1, not from 0: a target of 3 at progress 0.25 gives 1.5.
    _bone->setOffset({there.x * progress, there.y * progress, there.skewX * progress, there.skewY * progress,
                      1 + (there.scaleX - 1) * progress, 1 + (there.scaleY - 1) * progress},
                     {});
}

void FastTimelineState::update(const BaseAnimationState& state, int position) {
    const int time = timeAt(position, state.isOnLastPass());
    // timeAt() never returns a negative number, so after reset(), which sets -1, this can't hold
    // back the first update.
    if (time == _currentTime) {
        return;
    }
    _currentTime = time;
    const size_t count = _timeline->frames.size();
    size_t steps = 0;
    // The limit is one round through the frames, so the loop ends even if no frame contains the
    // time. With frames of length 10 at 0, 10 and 20, going from 5 to 25 arrives at the second and
    // the third.
    while (steps < count && !isInFrame()) {
        arriveAtNextFrame(state);
        ++steps;
    }
    // On its last pass an animation ends with its last frame, while in earlier passes that leads on to the first frame.
    const bool wasOnLastPass = std::exchange(_isOnLastPass, state.isOnLastPass());
    if (steps > 0 || _isOnLastPass != wasOnLastPass) {
        updateToNextFrame();
    }
    updateTween();
}

int FastTimelineState::timeAt(int position, bool isOnLastPass) const {
    if (_duration <= 0) {
        return 0;
    }
    // With duration 100, scale 1 and offset 0.25, position 90 gives 115: that is 15 in an earlier
    // pass, but 100 on the last.
    const int time = toInt(position / double{_timeline->scale} + double{_timeline->offset} * _duration);
    if (isOnLastPass && time >= _duration) {
        return _duration;
    }
    const int inPass = time % _duration;
    // The remainder keeps the sign of the time, so -15 in a duration of 100 has to be raised to
    // 85.
    return inPass < 0 ? inPass + _duration : inPass;
}

/// Whether the time lies within the current frame. The last frame includes the animation's end.
bool FastTimelineState::isInFrame() const {
    if (_frameIndex < 0 || _currentTime < frame().position) {
        return false;
    }
    const bool isLast = &frame() == &_timeline->frames.back();
    return isLast || _currentTime - frame().position < frame().duration;
}

void FastTimelineState::arriveAtNextFrame(const BaseAnimationState& state) {
    const int next = _frameIndex + 1;
    _frameIndex = next < static_cast<int>(_timeline->frames.size()) ? next : 0;
    // The slot switches its display before the bone raises the frame's event.
    if (_slot) {
        _slot->arriveAtFrame(frame());
    }
    _bone->arriveAtFrame(frame(), state);
}

void FastTimelineState::updateToNextFrame() {
    const KeyFrame& from = frame();
    const bool isLast = &from == &_timeline->frames.back();
    // A lone frame is its own successor, so its distances are zero and nothing is tweened.
    const KeyFrame& to = isLast ? _timeline->frames.front() : *(&from + 1);
    const bool stays = isLast && _isOnLastPass;

    _durationTransform = from.distanceTo(to);
    _durationPivot = to.pivot - from.pivot;
    if (isLast) {
        _durationTransform.skewX = normalizeRotation(_durationTransform.skewX);
        _durationTransform.skewY = normalizeRotation(_durationTransform.skewY);
    }
    // NaN as easing means that the frame holds its pose until the next one.
    _tweenTransform =
        !stays && !std::isnan(from.tweenEasing) && (_durationTransform != NO_DISTANCE || _durationPivot != Point());
    // updateTween() leaves an untweened bone alone, so the frame's pose has to be set here, once.
    if (!_tweenTransform) {
        _bone->setOffset(from.transform, from.pivot);
    }

    _durationColor = distance(colorOf(from), colorOf(to));
    _tweenColor = _slot && !stays && !std::isnan(from.colorEasing) && _durationColor != NO_COLOR_DISTANCE;
    if (_slot && !_tweenColor) {
        _slot->updateDisplayColor(colorOf(from));
    }
}

void FastTimelineState::updateTween() {
    const KeyFrame& from = frame();
    if (_tweenTransform) {
        // Transform and colour each have their own easing, so progress is computed separately for
        // both.
        const float progress = from.progressAt(_currentTime, from.tweenEasing);
        const Point pivot{from.pivot.x + progress * _durationPivot.x, from.pivot.y + progress * _durationPivot.y};
        _bone->setOffset(from.transformAt(progress, _durationTransform), pivot);
    }
    // This flag is set only if there is a slot, so the pointer needs no check here.
    if (_tweenColor) {
        const float progress = from.progressAt(_currentTime, from.colorEasing);
        _slot->updateDisplayColor(moved(colorOf(from), progress, _durationColor));
    }
}

}  // namespace game::animation
