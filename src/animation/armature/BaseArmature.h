#pragma once

#include <memory>
#include <vector>

#include "animation/armature/BaseAnimation.h"
#include "animation/data/SkeletalData.h"
#include "display/tree/DisplayObject.h"
#include "platform/tween/IAnimatable.h"

namespace game::animation {

/// An animated figure. Its owner advances it, or gives it to a juggler, and shows its display().
///
/// Listeners hear of what happens in an advance at its end, in the order in which it happened. A figure that they
/// dispose ends after the last of them.
class BaseArmature : public display::EventDispatcher, public tween::IAnimatable {
public:
    const std::string& name() const { return _armatureData->name; }
    const Ref<display::DisplayObject>& display() const { return _display; }
    BaseAnimation& animation() { return _animation; }

    const Ref<const ArmatureData>& armatureData() const { return _armatureData; }
    /// For figures that only show recordings: what is played next comes from these data.
    void setArmatureData(Ref<const ArmatureData> data);

    /// Costs nothing while no animation plays. An advance of 0 always shows the figure anew.
    void advanceTime(float passedTime) override;
    /// Ends all its parts. display() itself is its owner's to end.
    void dispose() override;

    bool enableEventDispatch = true;  ///< without it, listeners hear of nothing
    void addEvent(std::unique_ptr<display::Event> event);

protected:
    BaseArmature(Ref<display::DisplayObject> display, Ref<const ArmatureData> data,
                 std::unique_ptr<BaseAnimationState> state);

    /// After the animation has moved on.
    virtual void updatePose(float /*passedTime*/) {}
    /// After listeners had their say.
    virtual void updateMesh() {}
    virtual void end();

private:
    void dispatchEvents();

    Ref<display::DisplayObject> _display;
    Ref<const ArmatureData> _armatureData;
    BaseAnimation _animation;
    std::vector<std::unique_ptr<display::Event>> _eventList;
    int _advancing = 0;  // how many advances are under way, one within the other
    bool _delayDispose = false;
};

}  // namespace game::animation
