#pragma once

#include <memory>
#include <vector>

#include "animation/armature/BaseAnimation.h"
#include "animation/data/SkeletalData.h"
#include "display/tree/DisplayObject.h"
#include "platform/tween/IAnimatable.h"

namespace game::animation {

/// A skeletal animation instance. Its owner advances it, or adds it to a juggler, and shows its display().
///
/// The events of an advance are dispatched at its end, in the order in which they happened. If a listener disposes the
/// armature, that takes effect after the last event.
class BaseArmature : public display::EventDispatcher, public tween::IAnimatable {
public:
    const std::string& name() const { return _armatureData->name; }
    const Ref<display::DisplayObject>& display() const { return _display; }
    BaseAnimation& animation() { return _animation; }

    const Ref<const ArmatureData>& armatureData() const { return _armatureData; }
    /// For armatures that only show cached animations: the next animation comes from this data.
    void setArmatureData(Ref<const ArmatureData> data);

    /// Costs nothing while no animation plays. An advance of 0 always refreshes the pose.
    void advanceTime(float passedTime) override;
    /// Disposes all parts. display() itself must be disposed by its owner.
    void dispose() override;

    bool enableEventDispatch = true;  ///< if false, no events are dispatched
    void addEvent(std::unique_ptr<display::Event> event);
    /// Called at the animation's own key frames: dispatches the frame's event, and plays the animation that its action
    /// names.
    void arriveAtFrame(const KeyFrame& frame, const BaseAnimationState& state);

protected:
    BaseArmature(Ref<display::DisplayObject> display, Ref<const ArmatureData> data,
                 std::unique_ptr<BaseAnimationState> state);

    /// Called after the animation has advanced.
    virtual void updatePose(float /*passedTime*/) {}
    /// Called after the events were dispatched.
    virtual void updateMesh() {}
    virtual void end();

private:
    void dispatchEvents();

    Ref<display::DisplayObject> _display;
    Ref<const ArmatureData> _armatureData;
    BaseAnimation _animation;
    std::vector<std::unique_ptr<display::Event>> _eventList;
    int _advancing = 0;  // nesting depth of advanceTime() calls
    bool _delayDispose = false;
};

}  // namespace game::animation
