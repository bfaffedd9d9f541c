/*
 * Ties an animal's opacity to the building that its record's parentId() names: 1 while that stands
 * and is not upgrading, otherwise 0.
 */
#include "farm/field/views/DiderAnimalView.h"

#include "display/tree/tweenProperties.h"
#include "farm/field/objects/BuildingBase.h"
#include "platform/tween/Tweens.h"

namespace game::farm {

DiderAnimalView::DiderAnimalView(BuildingBase& animal) : DiderDependedView(animal, animal.info().parentId()) {}

void DiderAnimalView::targetChanged(BuildingBase* target) {
    const float alpha = target && !target->isUpgrading() ? 1 : 0;
    // A fade still under way would overwrite the alpha set below.
    tween::Tweens::killTweensOf(_container.get());
    if (std::exchange(_animate, false) && _container->alpha() != alpha) {
        tween::to(_container, 0.3, {{display::ALPHA, alpha}});
    } else {
        _container->setAlpha(alpha);
    }
}

void DiderAnimalView::onBldUpdated(bool isTarget) {
    if (isTarget) {
        targetChanged(getTarget().get());
    }
    // Set after targetChanged(), which uses the flag up, so it serves the next change.
    _animate = true;
}

}  // namespace game::farm
