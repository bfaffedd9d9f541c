/*
 * Declares the state that drives an armature's bones through timeline states, or its slots through
 * a cache, after an optional fade.
 */
#pragma once

#include "animation/armature/BaseAnimationState.h"
#include "animation/armature/FastTimelineState.h"
#include "animation/recorded/AnimationCache.h"

namespace game::animation {

/// Plays an animation on an armature's bones, or its cached frames on the slots.
class FastAnimationState : public BaseAnimationState {
public:
    explicit FastAnimationState(FastArmature& armature);

    void fadeIn(const AnimationData& animation, const Ref<const BaseAnimationCache>& cache,
                const PlaySettings& settings) override;
    void showFirstFrame() override;
    void resetUpdateMode() override;
    bool isUseCache() const override { return _animationCache != nullptr; }
    void advanceTime(float passedTime) override;
    void reset() override;

protected:
    void animationChanged(const Ref<const BaseAnimationCache>& cache) override;
    void updateByProgress() override;

private:
    void updateTimelineStateList();
    // Must run before the list is refilled, so that no bone stays tied to a former timeline.
    void releaseBones();

    FastArmature& _fastArmature;
    // Empty while cached frames are shown.
    std::vector<FastTimelineState> _timelineStateList;
    Ref<const AnimationCache> _animationCache;
    float _fadeTotalTime = 0;  // seconds
    // Seconds of the fade so far; the animation's own time stands still until this reaches
    // _fadeTotalTime.
    float _faded = 0;
};

}  // namespace game::animation
