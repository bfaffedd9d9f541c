/*
 * Plays an animation either by moving bones through a list of timeline states or by showing cached
 * frames. animationChanged() decides which, and the list stays empty while a cache is used. Each
 * start first spends the fade time, and only then does the base class count time, send events and
 * call updateByProgress().
 */
#include "animation/armature/FastAnimationState.h"

#include "animation/armature/FastArmature.h"

namespace game::animation {

namespace {

constexpr float DEFAULT_FADE_TIME = 0.3F;

}  // namespace

FastAnimationState::FastAnimationState(FastArmature& armature)
    : BaseAnimationState(armature), _fastArmature(armature) {}

void FastAnimationState::fadeIn(const AnimationData& animation, const Ref<const BaseAnimationCache>& cache,
                                const PlaySettings& settings) {
    BaseAnimationState::fadeIn(animation, cache, settings);
    const float own = animation.fadeTime < 0 ? DEFAULT_FADE_TIME : animation.fadeTime;
    // The setting wins, then the animation's own time, then the default. A setting of 0 means no
    // fade.
    _fadeTotalTime = settings.fadeInTime >= 0 ? settings.fadeInTime : own;
    _faded = 0;
}

void FastAnimationState::animationChanged(const Ref<const BaseAnimationCache>& cache) {
    // Slots are built before the timeline states, which look them up by name.
    _fastArmature.buildSlotsForAnimation(name());
    // Any other kind of cache gives null here, and the bones are moved instead.
    _animationCache = std::dynamic_pointer_cast<const AnimationCache>(cache);
    releaseBones();
    if (!_animationCache) {
        updateTimelineStateList();
    }
}

void FastAnimationState::updateTimelineStateList() {
    for (const BoneTimeline& timeline : animationData()->timelines) {
        if (FastBone* const bone = _fastArmature.getBone(timeline.name)) {
            _timelineStateList.emplace_back(timeline, animationData()->duration, *bone,
                                            _fastArmature.getSlot(timeline.name));
        }
    }
    for (const auto& slot : _fastArmature.slotList()) {
        // A slot whose bone has no timeline in this animation is hidden.
        if (!animationData()->getTimeline(slot->parent().name())) {
            slot->hide();
        }
    }
}

void FastAnimationState::releaseBones() {
    for (const FastTimelineState& state : _timelineStateList) {
        state.releaseBone();
    }
    _timelineStateList.clear();
}

void FastAnimationState::reset() {
    BaseAnimationState::reset();
    releaseBones();
    _animationCache.reset();
}

void FastAnimationState::showFirstFrame() {
    if (_animationCache) {
        _animationCache->show(0, _fastArmature);
        _fastArmature.updateMesh();
    } else {
        resetUpdateMode();
        // An advance of 0 shows the start of the fade, or the first frame if there is none.
        _fastArmature.advanceTime(0);
    }
    _fastArmature.playInChildren(name());
}

void FastAnimationState::resetUpdateMode() {
    for (FastTimelineState& state : _timelineStateList) {
        state.reset();
    }
}

void FastAnimationState::advanceTime(float passedTime) {
    if (_faded < _fadeTotalTime) {
        _faded += passedTime;
    }
    // The division is sound because _fadeTotalTime is above 0 here: 0.1 s of 0.4 s gives 0.25.
    // With a cache the list is empty, so its first frame just stays until the fade time is over.
    if (_faded < _fadeTotalTime) {
        for (FastTimelineState& state : _timelineStateList) {
            state.updateFade(_faded / _fadeTotalTime);
        }
        return;
    }
    BaseAnimationState::advanceTime(passedTime);
}

void FastAnimationState::updateByProgress() {
    if (_animationCache) {
        _animationCache->show(recordedFrame(_animationCache->frameCount()), _fastArmature);
        return;
    }
    for (auto state = _timelineStateList.rbegin(); state != _timelineStateList.rend(); ++state) {
        state->update(*this, currentPosition());
    }
}

}  // namespace game::animation
