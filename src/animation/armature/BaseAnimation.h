#pragma once

#include <memory>

#include "animation/armature/BaseAnimationState.h"
#include "platform/base/OrderedMap.h"

namespace game::animation {

class AnimationCacheManager;

/// Plays a figure's animations, one at a time.
class BaseAnimation {
public:
    BaseAnimation(BaseArmature& armature, std::unique_ptr<BaseAnimationState> state);

    /// Null, and all goes on as before, where there is no such animation. Listeners may be called within.
    BaseAnimationState* gotoAndPlay(std::string_view animationName, const PlaySettings& settings = {});
    /// Shows one moment of an animation, given in seconds.
    BaseAnimationState* gotoAndStop(std::string_view animationName, float time);
    void playFromStart();
    /// Goes on after stop(). What plays already begins anew; a figure that never played begins with its first
    /// animation.
    void play();
    void stop() { _isPlaying = false; }

    bool isPlaying() const { return _isPlaying && !_state->isComplete(); }
    bool isComplete() const { return _state->isComplete(); }
    bool hasAnimation(std::string_view animationName) const { return animationDataList().has(animationName); }
    const OrderedMap<std::string, AnimationData>& animationDataList() const;
    BaseAnimationState& lastAnimationState() const { return *_state; }
    const std::string& lastAnimationName() const { return _state->name(); }

    /// How fast it plays. Negative values, and what is no number, count as 1.
    float timeScale() const { return _timeScale; }
    void setTimeScale(float scale) { _timeScale = scale >= 0 ? scale : 1; }

    /// Recordings to be played in place of the animations that they have, from the next start on. Null for none.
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
