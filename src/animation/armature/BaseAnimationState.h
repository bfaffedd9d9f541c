#pragma once

#include "animation/data/AnimationData.h"
#include "animation/recorded/BaseAnimationCache.h"

namespace game::animation {

class BaseArmature;

/// Playback settings. Unset values are taken from the animation's data.
struct PlaySettings {
    static constexpr int OWN_PLAY_TIMES = -99999;

    float fadeInTime = -1;           ///< seconds in which the bones move from their rest pose to the first frame
    float duration = -1;             ///< seconds of one pass
    int playTimes = OWN_PLAY_TIMES;  ///< 0: forever
};

/// The animation that an armature is playing, and its progress. Subclasses apply it.
class BaseAnimationState {
public:
    explicit BaseAnimationState(BaseArmature& armature) : _armature(armature) {}
    virtual ~BaseAnimationState() = default;
    BaseAnimationState(const BaseAnimationState&) = delete;
    BaseAnimationState& operator=(const BaseAnimationState&) = delete;

    const std::string& name() const;  ///< empty while nothing was played

    /// Seconds of one pass, as the animation has it and at the speed it is played.
    float totalTime() const { return static_cast<float>(_totalTime) / 1000; }
    float realTotalTime() const { return totalTime() / _timeScale; }
    /// Seconds into the pass, at the animation's own speed.
    float currentTime() const { return static_cast<float>(currentPosition()) / 1000; }
    /// Takes effect when the armature next advances.
    void setCurrentTime(float seconds);
    /// The current pass, counted from 1; 0 before the first.
    int currentPlayTimes() const { return _currentPlayTimes; }
    bool isOnLastPass() const { return _playTimes != 0 && _currentPlayTimes >= std::abs(_playTimes); }
    bool isComplete() const { return _isComplete; }
    /// Whether the slots show cached frames, which the bones must not override.
    virtual bool isUseCache() const { return false; }

    // Called by the armature's BaseAnimation

    /// Starts from the beginning. An animation that is played already keeps its speed, and only its pass count
    /// restarts. If a cache is given, it is played instead of moving the bones.
    virtual void fadeIn(const AnimationData& animation, const Ref<const BaseAnimationCache>& cache,
                        const PlaySettings& settings);
    virtual void showFirstFrame() = 0;
    /// The next advance applies the whole pose anew, also at an unchanged time.
    virtual void resetUpdateMode() {}
    virtual void advanceTime(float passedTime);
    void playFromStart();
    /// Forgets the animation.
    virtual void reset() { _animationData = nullptr; }

protected:
    /// Called when animationData() changes, or whether it has a cache.
    virtual void animationChanged(const Ref<const BaseAnimationCache>& cache) = 0;
    /// Applies the pose at currentPosition().
    virtual void updateByProgress() = 0;

    /// Has the armature arrive at the animation's own key frames that were passed since the last advance. No armature
    /// of ours wants them; a subclass that does calls this at the end of its advanceTime().
    void updateMainTimeline();

    const AnimationData* animationData() const { return _animationData; }
    int currentPosition() const { return std::max(_currentTime, 0); }  ///< milliseconds
    /// The index of the cached frame, out of `frameCount`, for the current time.
    size_t recordedFrame(size_t frameCount) const;

private:
    void tellOf(int formerTime, int formerPass);

    BaseArmature& _armature;
    const AnimationData* _animationData = nullptr;
    Ref<const BaseAnimationCache> _cache;
    double _time = 0;       // seconds since it started, at the animation's own speed
    int _totalTime = 0;     // milliseconds
    int _currentTime = -1;  // milliseconds into the pass; -1 before the first advance
    int _lastTime = -1;     // the same before the last advance
    int _mainFrame = -1;    // the key frame of the animation itself that was last arrived at
    int _currentPlayTimes = 0;
    int _playTimes = 0;
    float _timeScale = 1;
    bool _isComplete = false;
};

}  // namespace game::animation
