#pragma once

#include "animation/armature/FastBone.h"
#include "animation/armature/FastSlot.h"

namespace game::animation {

/// Moves one bone through an animation, and what the slot of the same name shows.
class FastTimelineState {
public:
    /// The slot may be null.
    FastTimelineState(const BoneTimeline& timeline, int duration, FastBone& bone, FastSlot* slot)
        : _timeline(&timeline), _duration(duration), _bone(&bone), _slot(slot) {}

    /// The next update begins with the first frame.
    void reset() { _currentTime = _frameIndex = -1; }
    /// Every key frame passed on the way applies its display and dispatches its events.
    void update(const BaseAnimationState& state, int position);
    /// Moves the bone from its rest pose to the first frame.
    void updateFade(float progress);
    /// Returns the bone to its rest pose.
    void releaseBone() const { _bone->setOffset({}, {}); }

private:
    const KeyFrame& frame() const { return _timeline->frames[static_cast<size_t>(_frameIndex)]; }
    int timeAt(int position, bool isOnLastPass) const;
    bool isInFrame() const;
    void arriveAtNextFrame(const BaseAnimationState& state);
    void updateToNextFrame();
    void updateTween();

    const BoneTimeline* _timeline;
    int _duration;
    FastBone* _bone;
    FastSlot* _slot;
    int _currentTime = -1;
    int _frameIndex = -1;
    bool _isOnLastPass = false;

    // What is tweened from the current frame to the next
    bool _tweenTransform = false;
    bool _tweenColor = false;
    BoneTransform _durationTransform;
    Point _durationPivot;
    ColorTransformLite _durationColor;
};

}  // namespace game::animation
