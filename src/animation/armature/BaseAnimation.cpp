/*
 * Starts, stops and resumes the one animation state of an armature. The state is reused for each
 * animation, and gotoAndPlay() hands it the data together with a cache if the manager has one.
 * Time reaches the state only while _isPlaying is set, so the flag must be true before a pose can
 * be shown.
 */
#include "animation/armature/BaseAnimation.h"

#include "animation/armature/BaseArmature.h"
#include "animation/recorded/AnimationCacheManager.h"

namespace game::animation {

BaseAnimation::BaseAnimation(BaseArmature& armature, std::unique_ptr<BaseAnimationState> state)
    : _armature(armature), _state(std::move(state)) {}

const OrderedMap<std::string, AnimationData>& BaseAnimation::animationDataList() const {
    return _armature.armatureData()->animations;
}

void BaseAnimation::setAnimationCacheManager(Ref<AnimationCacheManager> manager) {
    _animationCacheManager = std::move(manager);
}

BaseAnimationState* BaseAnimation::gotoAndPlay(std::string_view animationName, const PlaySettings& settings) {
    const AnimationData* const animation = animationDataList().find(animationName);
    if (!animation) {
        return nullptr;
    }
    // Set before showFirstFrame(), which may advance the armature by 0 and would otherwise not
    // reach the state.
    _isPlaying = true;
    const auto cache = _animationCacheManager ? _animationCacheManager->getAnimationCache(animationName) : nullptr;
    _state->fadeIn(*animation, cache, settings);
    _state->showFirstFrame();
    return _state.get();
}

BaseAnimationState* BaseAnimation::gotoAndStop(std::string_view animationName, float time) {
    if (_state->name() == animationName) {
        _state->resetUpdateMode();
    } else if (!gotoAndPlay(animationName, {.fadeInTime = 0})) {
        return nullptr;
    }
    // Counts as playing just for the advance of 0 that applies the pose.
    _isPlaying = true;
    _state->setCurrentTime(time);
    _armature.advanceTime(0);
    _isPlaying = false;
    return _state.get();
}

void BaseAnimation::playFromStart() {
    _state->playFromStart();
    _isPlaying = true;
}

void BaseAnimation::play() {
    if (_state->name().empty()) {
        const auto& animations = animationDataList();
        if (!animations.empty()) {
            gotoAndPlay(animations.begin()->first);
        }
    } else if (_isPlaying) {
        // The flag stays true when an animation completes, so a completed one restarts here too.
        gotoAndPlay(lastAnimationName());
    } else {
        _isPlaying = true;
    }
}

}  // namespace game::animation
