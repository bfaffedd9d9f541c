/*
 * Passes taps on to the overlay, with a building sound during construction, and measures a
 * building together with its group of scenery.
 */
#include "farm/field/buildings/DovizUdivBuilding.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "platform/tween/Delayed.h"

namespace game::farm {

Ref<BaseObjectUI> DovizUdivBuilding::createUI() {
    return make<DiderBuildingUI>(*this);
}

void DovizUdivBuilding::onClicked() {
    constexpr double MUTED_SECONDS = 4;
    if (const Ref<BaseObjectUI> overlay = refTo(getUI())) {
        overlay->onBuildingClicked();
    }
    // The exchange stands last, so the mute begins only when a sound is really due. After a tap
    // that plays, taps during the next 4 seconds are silent, and one at 5 seconds plays again.
    if (isUpgrading() && !isJobFinished() && !std::exchange(_muteClick, true)) {
        playBuildSound();
        tween::Delayed::call(MUTED_SECONDS, this, &DovizUdivBuilding::unMute);
    }
}

void DovizUdivBuilding::onPlaceClicked() {
    if (!info().upgradeDO || isBusy() || canUpgrade()) {
        // The qualified call bypasses overrides, so a subclass's onClicked() can use this method
        // without recursing.
        DovizUdivBuilding::onClicked();
    } else if (builderField()) {
        builderField()->lockedToolTip().onClickedOnLockedObject(*this);
    }
}

std::vector<Ref<BuilderObjectBase>> DovizUdivBuilding::selectGroup() const {
    return builderField() ? builderField()->selectObjects(BuildingWithAllFakeGroupSelector{info()})
                          : std::vector<Ref<BuilderObjectBase>>();
}

Rectangle DovizUdivBuilding::getObjectBounds(bool isIncludeAllGroup) {
    Rectangle all = bounds();
    if (isIncludeAllGroup) {
        for (const Ref<BuilderObjectBase>& member : selectGroup()) {
            all = all.unionWith(member->bounds());
        }
    }
    return all;
}

}  // namespace game::farm
