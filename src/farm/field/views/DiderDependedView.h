#pragma once

#include "farm/field/views/AnimationClipObjectView.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"

namespace game::farm {

/// A view that shows the progress of another building, its target: the first object on the field with a given tag, and
/// later each new object with that tag, since an upgrade replaces an object.
class DiderDependedView : public AnimationClipObjectView {
public:
    DiderDependedView(BuildingBase& building, std::string targetTag)
        : AnimationClipObjectView(building), _targetTag(std::move(targetTag)) {}
    void dispose() override;
    void initView() override;

    /// The building that the view follows; null where there is none.
    Ref<BuildingBase> getTarget() const { return _target.lock(); }
    /// The target of the building's view; null if that view follows no other building.
    static Ref<BuildingBase> targetOf(const BuildingBase& building);

protected:
    /// Called at the start, also with null, and for each new target.
    virtual void targetChanged(BuildingBase* target) = 0;
    /// The record of some object on the field has changed.
    virtual void onBldUpdated(bool /*isTarget*/) {}
    bool playCreateAnim() const override;
    /// 0 without a target.
    int targetLevel() const;

private:
    void bldAddedHandler(events::Event& event);
    void bldUpdatedHandler(events::Event& event);

    std::string _targetTag;
    Weak<BuildingBase> _target;
    std::vector<Hold> _listeners;
};

}  // namespace game::farm
