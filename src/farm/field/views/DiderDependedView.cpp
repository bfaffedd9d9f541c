/*
 * Lets a view follow another building of the same field, its target, found by tag. initView()
 * looks the target up and starts listening for added and updated buildings; the handlers pass what
 * they hear to targetChanged() and onBldUpdated(), where subclasses react.
 */
#include "farm/field/views/DiderDependedView.h"

#include "farm/field/BuilderField.h"
#include "farm/model/FarmGameEvent.h"

namespace game::farm {

void DiderDependedView::dispose() {
    _listeners.clear();
    AnimationClipObjectView::dispose();
}

Ref<BuildingBase> DiderDependedView::targetOf(const BuildingBase& building) {
    const auto* const view = dynamic_cast<const DiderDependedView*>(building.view());
    // Null stands both for a view of another kind and for a target that is not there.
    return view ? view->getTarget() : nullptr;
}

int DiderDependedView::targetLevel() const {
    const Ref<BuildingBase> target = getTarget();
    return target ? target->info().level : 0;
}

void DiderDependedView::initView() {
    if (BuilderField* const field = _bld.builderField()) {
        _target = field->getObjectAs<BuildingBase>(TagSelector{_targetTag});
        events::EventDispatcher& events = field->events();
        _listeners.push_back(events.listen(FarmGameEvent::BLD_ADDED, {this, &DiderDependedView::bldAddedHandler}));
        _listeners.push_back(events.listen(FarmGameEvent::BLD_UPDATED, {this, &DiderDependedView::bldUpdatedHandler}));
    }
    AnimationClipObjectView::initView();
    // Comes after the base call, so the first report reaches the subclass once the clip has been
    // set up. The target may be null.
    targetChanged(getTarget().get());
}

void DiderDependedView::bldAddedHandler(events::Event& event) {
    const Ref<BuildingBase> added = event.data().asObject<BuildingBase>();
    // A newly added building with the right tag replaces the present target.
    if (added && added->info().tag == _targetTag && added != getTarget()) {
        _target = added;
        targetChanged(added.get());
    }
}

void DiderDependedView::bldUpdatedHandler(events::Event& event) {
    const Ref<BuildingBase> updated = event.data().asObject<BuildingBase>();
    // Updates of other buildings are passed on too, with false; DiderAnimalView needs them to
    // allow its fades.
    onBldUpdated(updated && updated == getTarget());
}

bool DiderDependedView::playCreateAnim() const {
    const Ref<BuildingBase> target = getTarget();
    return isDifFrameWParent() && target && !target->createdFromEvent.empty();
}

}  // namespace game::farm
