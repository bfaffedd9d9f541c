/*
 * Decides what a tap on a bed or a fruit tree does, going by construction and by contract 0. A bed
 * mostly answers with events announced on the field, which ask for the timer, the harvest menu or
 * the seeds menu. A tree answers through its overlay while it is idle or still a place to build
 * on, and falls back on the bed's logic once it is busy or has a contract.
 */
#include "farm/field/buildings/DiderCrop.h"

#include "farm/field/BuilderState.h"
#include "farm/field/overlays/DiderCropUI.h"
#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/views/DiderCropView.h"
#include "farm/model/FarmGameEvent.h"

namespace game::farm {

Ref<BaseObjectView> DiderCrop::createView() {
    return make<DiderCropView>(*this, "crop");
}

Ref<BaseObjectUI> DiderCrop::createUI() {
    return make<DiderCropUI>(*this);
}

void DiderCrop::playSoundStart() {
    playSound("plant_seeds");
}

std::vector<BorderPathItem> DiderCrop::getUpgradeFencePath() const {
    return getCropBuyRopesPath(isoWidth, isoLength);
}

void DiderCrop::onClicked() {
    BuilderField* const farm = builderField();
    if (!farm) {
        return;
    }
    playSound("select_plant");
    farm->state().scrollBuildingOnBounds(*this);

    // With less than 1 remaining but the contract not yet finished, no timer is shown and the tap
    // falls through to the base class below.
    if (isContract() && contractTimeRemain() >= 1) {
        if (auto* const overlay = dynamic_cast<DiderCropUI*>(getUI())) {
            overlay->showTimerContract();
        }
        checkRemoveHighlight();
        farm->announce(FarmGameEvent::SHOW_TIMER_CONTRACT, this);
        return;
    }
    const bool isRipe = isContractFinished(0);
    // The base finishes a construction whose time is over. Otherwise it only removes the
    // highlight, since a bed keeps the openDialog() that returns false.
    if ((isBusy() || isContract()) && !isRipe) {
        DiderFactoryBase::onClicked();
        return;
    }
    farm->announce(isRipe ? FarmGameEvent::HARVEST_MENU_SHOW : FarmGameEvent::FIELD_MENU_SHOW, this);
    // Sent after the menu event, so the menu is asked for before the item in it is pointed out.
    if (!arrowReason().empty()) {
        farm->events().dispatchEvent(FarmGameEvent(FarmGameEvent::FIELD_MENU_HILIGHT, arrowReason()));
        checkRemoveHighlight();
    }
}

void DiderCrop::onClickedOutside() {
    if (auto* const overlay = dynamic_cast<DiderCropUI*>(getUI())) {
        overlay->hideTimerContract();
    }
}

// Trees.

Ref<BaseObjectView> DiderGTree::createView() {
    return make<DiderCropView>(*this, "garden", Point{-IsoField::TILE_WIDTH / 4, IsoField::TILE_HEIGHT / 2});
}

Ref<BaseObjectUI> DiderGTree::createUI() {
    return make<DiderGTreeUI>(*this);
}

void DiderGTree::playSoundStart() {
    playSound("water_the_tree");
}

void DiderGTree::onClicked() {
    // Held by a Ref, so the overlay outlives its own handler even if the building drops it
    // meanwhile.
    const Ref<DiderGTreeUI> overlay = refTo(dynamic_cast<DiderGTreeUI*>(getUI()));
    if (info().type != EntityType::TYPE_FACTORY) {
        if (overlay) {
            overlay->onBuildingClicked();
        }
        checkRemoveHighlight();
    } else if (isBusy() || isContract()) {
        DiderCrop::onClicked();
    } else {
        if (overlay) {
            overlay->showGTreeStart();
        }
        checkRemoveHighlight();
        playSound("select_plant");
    }
}

void DiderGTree::onClickedOutside() {
    if (auto* const overlay = dynamic_cast<DiderGTreeUI*>(getUI())) {
        overlay->hideGTreeStart();
    }
    DiderCrop::onClickedOutside();
}

}  // namespace game::farm
