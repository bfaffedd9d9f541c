/*
 * Routes taps and changes between the cowshed and its animals. A tap that reaches an animal is
 * handed to the building found by DiderDependedView::targetOf(), and the cowshed answers it by
 * opening the one dialog.
 */
#include "farm/field/buildings/DiderCowshed.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/overlays/DiderCowshedUI.h"
#include "farm/field/views/DiderAnimalView.h"
#include "player/dialogs/openDialog.h"

namespace game::farm {

Ref<BaseObjectUI> DiderCowshed::createUI() {
    return make<DiderCowshedUI>(*this);
}

void DiderCowshed::onClicked() {
    openDialog(false);
    checkRemoveHighlight();
}

bool DiderCowshed::openDialog(bool isOnTop) {
    player::openDialog(COWSHED_DIALOG, make<FactoryDialogParams>(refTo(this), arrowReason()), {.top = isOnTop});
    return true;
}

CowshedAnimal::CowshedAnimal(Ref<FarmBuilding> data) : FactoryBase(std::move(data)) {
    clickable = false;
    isoDX = isoDY = -1;
    sortPriority = 1;
}

Ref<BaseObjectView> CowshedAnimal::createView() {
    return make<DiderAnimalView>(*this);
}

void CowshedAnimal::onClicked() {
    // The lookup is repeated on each tap; without a target the tap is dropped.
    if (const Ref<BuildingBase> cowshed = DiderDependedView::targetOf(*this)) {
        cowshed->onClicked();
    }
}

void CowshedAnimal::change() {
    FactoryBase::change();
    // The animal's own update runs first, so the building's change() follows a finished one.
    if (const Ref<BuildingBase> cowshed = DiderDependedView::targetOf(*this)) {
        cowshed->change();
    }
}

}  // namespace game::farm
