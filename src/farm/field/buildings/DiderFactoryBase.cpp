/*
 * Gives producing buildings their common handling of taps, collecting and dialogs. A tap tries
 * contract 0, then a finished construction, then openDialog(), which subclasses override to name
 * their dialog. openDialogOrShowOnMap() relies on the same hook and uses its result to choose
 * between dialog and camera.
 */
#include "farm/field/buildings/DiderFactoryBase.h"

#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/overlays/DiderFactoryUI.h"
#include "farm/field/views/workViews.h"
#include "player/dialogs/openDialog.h"

namespace game::farm {

Ref<BaseObjectView> DiderFactoryBase::createView() {
    return make<DiderFactoryView>(*this);
}

Ref<BaseObjectUI> DiderFactoryBase::createUI() {
    return make<DiderFactoryUI>(*this);
}

void DiderFactoryBase::onClicked() {
    if (isContractFinished(0)) {
        finishContract(0);
    } else if (isJobFinished()) {
        finishBuild();
    } else {
        openDialog(false);
        checkRemoveHighlight();
    }
}

Point DiderFactoryBase::arrowIso() const {
    const auto* const overlay = dynamic_cast<const DiderFactoryUI*>(getUI());
    // At iso (10, 10) the arrow points to (9, 9), or to (8, 8) while the overlay shows something
    // to collect.
    const float lift = overlay && overlay->hasCollectUI() ? 2 : 1;
    return {isoX - lift, isoY - lift};
}

bool DiderFactoryBase::scrollToBuilding() {
    if (BuilderState* const state = builderState()) {
        state->scrollToBuildng(*this, true);
    }
    return true;
}

bool DiderFactoryBase::finishContract(int index) {
    if (!isContractFinished(index)) {
        return false;
    }
    // Read before the base finishes the contract, as its entry may have left contracts()
    // afterwards.
    const ContractData* const contract = contracts()[static_cast<size_t>(index)].contract;
    if (!FactoryBase::finishContract(index)) {
        return false;
    }
    // Drops the highlight only if the collected product is the one the arrow was there for.
    if (builderField() && !arrowReason().empty() && arrowReason() == contract->produceRewardItem.itemName) {
        builderField()->setLastHighlightedObject(nullptr);
    }
    return true;
}

DiderFactoryBase::Shown DiderFactoryBase::openDialogOrShowOnMap(bool isOnTop) {
    // A ready contract skips openDialog() altogether, so the player is shown the building to
    // collect from.
    if (!isContractFinished(0) && openDialog(isOnTop)) {
        return Shown::Dialog;
    }
    scrollToBuilding();
    return Shown::Map;
}

bool DiderFactory::openDialog(bool isOnTop) {
    player::openDialog(FACTORY_DIALOG, make<FactoryDialogParams>(refTo(this), arrowReason()), {.top = isOnTop});
    return true;
}

bool DiderWell::openDialog(bool isOnTop) {
    player::openDialog(WELL_DIALOG, make<MetagameBuildingDialogParams>(refTo(this)), {.top = isOnTop});
    return true;
}

}  // namespace game::farm
