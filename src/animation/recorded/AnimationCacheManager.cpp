/*
 * Records animations in advance by playing them on a generator armature, and keeps one cache for
 * each animation name. The generator is borrowed: its animation is reset afterwards and its event
 * setting restored.
 */
#include "animation/recorded/AnimationCacheManager.h"

#include "animation/recorded/AnimationCache.h"
#include "animation/recorded/MeshAnimationCache.h"

namespace game::animation {

AnimationCacheManager::AnimationCacheManager(Ref<const ArmatureData> data, float frameRate)
    : _armatureData(std::move(data)), _frameRate(frameRate) {
    // Without a usable rate, that of the first animation in the data is taken.
    if (_frameRate <= 0 && !_armatureData->animations.empty()) {
        _frameRate = static_cast<float>(_armatureData->animations.begin()->second.frameRate);
    }
}

Ref<const BaseAnimationCache> AnimationCacheManager::getAnimationCache(std::string_view animationName) const {
    const Ref<BaseAnimationCache>* const cache = _animationCaches.find(animationName);
    return cache ? *cache : nullptr;
}

void AnimationCacheManager::generateAnimationCache(FastArmature& generator, const std::string& animationName,
                                                   bool loop) {
    BaseAnimation& animation = generator.animation();
    // Detached, so that the generator works out its poses itself instead of taking them from
    // caches.
    animation.setAnimationCacheManager(nullptr);
    const bool dispatched = std::exchange(generator.enableEventDispatch, false);
    // If no state comes back, nothing is stored, but the generator is still reset below.
    if (BaseAnimationState* const state =
            animation.gotoAndPlay(animationName, {.fadeInTime = 0, .playTimes = loop ? 0 : 1})) {
        Ref<BaseAnimationCache> cache;
        if (generator.displayType() == FastArmature::DisplayType::MeshGenerator) {
            cache = make<MeshAnimationCache>();
        } else {
            cache = make<AnimationCache>();
        }
        // Rounded up, so that a started frame is recorded too: 0.51 seconds at 24 frames a second
        // are 12.24 frames, so 13.
        const int frames = static_cast<int>(std::ceil(state->realTotalTime() / (1 / _frameRate)));
        for (int frame = 1; frame <= frames; ++frame) {
            // The time is calculated from the frame's number: a sum of steps would miss the end by its rounding errors.
            state->setCurrentTime(static_cast<float>(frame) / _frameRate * state->totalTime() / state->realTotalTime());
            // Applies the new time to the slots without moving on, so that addFrame() finds them
            // up to date.
            generator.advanceTime(0);
            cache->addFrame(generator);
        }
        _animationCaches[animationName] = cache;
    }
    // Comes before events are enabled again, so that the reset stays silent too.
    generator.resetAnimation();
    generator.enableEventDispatch = dispatched;
}

}  // namespace game::animation
