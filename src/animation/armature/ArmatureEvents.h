#pragma once

#include "animation/armature/BaseAnimationState.h"
#include "display/tree/Event.h"

namespace game::animation {

class FastBone;

/// Dispatched when an animation starts, ends or loops.
class AnimationEvent : public display::Event {
public:
    inline static const display::EventOf<AnimationEvent> START = "start";
    inline static const display::EventOf<AnimationEvent> COMPLETE = "complete";
    inline static const display::EventOf<AnimationEvent> LOOP_COMPLETE = "loopComplete";

    AnimationEvent(display::EventOf<AnimationEvent> type, const BaseAnimationState& state)
        : Event(type), animationState(state) {}

    const BaseAnimationState& animationState;
    const std::string& animationName() const { return animationState.name(); }
};

/// Dispatched when a bone, or the animation itself, reaches a key frame that has an event.
class FrameEvent : public display::Event {
public:
    inline static const display::EventOf<FrameEvent> BONE_FRAME_EVENT = "boneFrameEvent";
    inline static const display::EventOf<FrameEvent> MOVEMENT_FRAME_EVENT = "animationFrameEvent";

    FrameEvent(std::string label, FastBone* itsBone, const BaseAnimationState& state)
        : Event(itsBone ? BONE_FRAME_EVENT : MOVEMENT_FRAME_EVENT),
          frameLabel(std::move(label)),
          bone(itsBone),
          animationState(state) {}

    const std::string frameLabel;
    /// Null for a key frame of the animation itself.
    FastBone* const bone;
    const BaseAnimationState& animationState;
};

}  // namespace game::animation
