#pragma once

#include <memory>

#include "animation/armature/BaseAnimationState.h"
#include "platform/base/OrderedMap.h"

namespace game::animation {

class AnimationCacheManager;

/// Plays an armature's animations, one at a time.
class BaseAnimation {
public:
    BaseAnimation(BaseArmature& armature, std::unique_ptr<BaseAnimationState> state);

    /// Returns null and changes nothing if there is no such animation. Listeners may be called during the call.
    BaseAnimationState* gotoAndPlay(std::string_view animationName, const PlaySettings& settings = {});
    /// Shows one moment of an animation, given in seconds.
    BaseAnimationState* gotoAndStop(std::string_view animationName, float time);
    void playFromStart();
    /// Resumes after stop(). An animation that is already playing restarts; an armature that never played starts its
    /// first animation.
    void play();
    void stop() { _isPlaying = false; }

    bool isPlaying() const { return _isPlaying && !_state->isComplete(); }
    bool isComplete() const { return _state->isComplete(); }
    bool hasAnimation(std::string_view animationName) const { return animationDataList().has(animationName); }
    const OrderedMap<std::string, AnimationData>& animationDataList() const;
    BaseAnimationState& lastAnimationState() const { return *_state; }
    const std::string& lastAnimationName() const { return _state->name(); }

    /// The playback speed. Negative values and NaN count as 1.
    float timeScale() const { return _timeScale; }
    void setTimeScale(float scale) { _timeScale = scale >= 0 ? scale : 1; }

    /// Cached animations, played instead of the live ones from the next start on. May be null.
    const Ref<AnimationCacheManager>& animationCacheManager() const { return _animationCacheManager; }
    void setAnimationCacheManager(Ref<AnimationCacheManager> manager);

    void advanceTime(float passedTime) {
        if (_isPlaying) {
            _state->advanceTime(_timeScale * passedTime);
        }
    }

private:
    BaseArmature& _armature;
    std::unique_ptr<BaseAnimationState> _state;
    Ref<AnimationCacheManager> _animationCacheManager;
    float _timeScale = 1;
    bool _isPlaying = false;
};

}  // namespace game::animation
