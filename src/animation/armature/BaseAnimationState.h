#pragma once

#include "animation/data/AnimationData.h"
#include "animation/recorded/BaseAnimationCache.h"

namespace game::animation {

class BaseArmature;

/// How an animation is played. What isn't given is as the animation itself has it.
struct PlaySettings {
    static constexpr int OWN_PLAY_TIMES = -99999;

    float fadeInTime = -1;           ///< seconds in which the bones move from their rest to the first frame
    float duration = -1;             ///< seconds of one pass
    int playTimes = OWN_PLAY_TIMES;  ///< 0: without end
};

/// The animation that a figure plays, and how far it is. Subclasses show it.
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
    /// Seen when the figure advances next.
    void setCurrentTime(float seconds);
    /// Which pass it is, from 1; 0 before the first.
    int currentPlayTimes() const { return _currentPlayTimes; }
    bool isOnLastPass() const { return _playTimes != 0 && _currentPlayTimes >= std::abs(_playTimes); }
    bool isComplete() const { return _isComplete; }

    // What the figure's BaseAnimation calls

    /// Starts from the beginning. An animation that is played already keeps its speed, and only its passes are counted
    /// anew. With a recording, that is played in place of the bones.
    virtual void fadeIn(const AnimationData& animation, const Ref<const BaseAnimationCache>& cache,
                        const PlaySettings& settings);
    virtual void showFirstFrame() = 0;
    virtual void advanceTime(float passedTime);
    void playFromStart();
    /// Forgets the animation.
    virtual void reset() { _animationData = nullptr; }

protected:
    /// What is to be shown has changed: animationData(), or whether there is a recording of it.
    virtual void animationChanged(const Ref<const BaseAnimationCache>& cache) = 0;
    /// Shows the moment of currentPosition().
    virtual void updateByProgress() = 0;

    const AnimationData* animationData() const { return _animationData; }
    int currentPosition() const { return std::max(_currentTime, 0); }  ///< milliseconds
    /// The one of so many recorded frames that belongs to this moment.
    size_t recordedFrame(size_t frameCount) const;

private:
    void tellOf(int formerTime, int formerPass);

    BaseArmature& _armature;
    const AnimationData* _animationData = nullptr;
    Ref<const BaseAnimationCache> _cache;
    double _time = 0;       // seconds since it started, at the animation's own speed
    int _totalTime = 0;     // milliseconds
    int _currentTime = -1;  // milliseconds into the pass; -1 before the first advance
    int _currentPlayTimes = 0;
    int _playTimes = 0;
    float _timeScale = 1;
    bool _isComplete = false;
};

}  // namespace game::animation
