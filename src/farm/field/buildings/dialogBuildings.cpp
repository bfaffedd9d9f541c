/*
 * Ties the farm's special buildings to the dialogs they open. DialogBuilding picks between its
 * subclass's openDialog() and the ordinary tap of a building. The main house also manages a
 * tutorial arrow, while the board and the carriage both lead to the market's selling dialog and
 * consult the shared MarketManager.
 */
#include "farm/field/buildings/dialogBuildings.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/objects/selectors.h"
#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/views/CarriageView.h"
#include "farm/field/views/workViews.h"
#include "farm/model/market/MarketManager.h"
#include "player/dialogs/openDialog.h"

namespace game::farm {

void DialogBuilding::onClicked() {
    // Asked anew on each tap; while there is no dialog, the tap goes to the overlay as for any
    // plain building.
    if (hasDialogNow()) {
        openDialog();
    } else {
        DovizUdivBuilding::onClicked();
    }
}

void DiderBarn::openDialog() {
    player::openDialog(STORAGE_DIALOG, make<MetagameBuildingDialogParams>(refTo(this)));
}

void DiderMarket::openDialog() {
    player::openDialog(MARKET_DIALOG);
}

void DiderFountain::openDialog() {
    player::openDialog(EFFECT_INFO_DIALOG, make<MetagameBuildingDialogParams>(refTo(this)));
}

void DiderWarderope::openDialog() {
    player::openDialog(META_MAIN_DIALOG, make<MetagameMainDialogParams>("clothers"));
}

void DiderMuseum::openDialog() {
    player::openDialog(META_MAIN_DIALOG, make<MetagameMainDialogParams>("collections"));
}

// The main house.

void DiderMainHouse::openDialog() {
    player::openDialog(META_MAIN_DIALOG);
}

std::vector<BorderPathItem> DiderMainHouse::getUpgradeFencePath() const {
    return getMainSlotFencePath(isoWidth, isoLength);
}

void DiderMainHouse::added() {
    DialogBuilding::added();
    // The arrow's condition is tested only here and after an upgrade, so a change at another
    // moment doesn't bring the arrow up by itself.
    showTutorialArrow();
}

void DiderMainHouse::onUpgradeFinished() {
    DialogBuilding::onUpgradeFinished();
    showTutorialArrow();
}

void DiderMainHouse::finishBuildInternal() {
    DialogBuilding::finishBuildInternal();
    // Clears the arrow as the construction is finished; onUpgradeFinished() sets it again if the
    // selector still matches.
    removeHighlight();
}

void DiderMainHouse::showTutorialArrow() {
    if (BuildingArrowSelector()(*this)) {
        highlight("tutorFinshBuild");
    }
}

// Orders.

void BoardBuilding::tick() {
    const Ref<MarketManager> market = MarketManager::instance();
    // Without a market there are no slots. The value is refreshed before the base ticks, so
    // whatever runs there sees the current one.
    _haveSlots = market && market->haveAvailableToSellLot();
    DovizUdivBuilding::tick();
}

void BoardBuilding::onClicked() {
    player::openDialog(MARKET_SELL_DIALOG);
}

std::vector<BorderPathItem> BoardBuilding::getUpgradeFencePath() const {
    return getCropBuyRopesPath(isoWidth, isoLength);
}

Ref<BaseObjectView> BoardBuilding::createView() {
    return make<BoardView>(*this);
}

void CarriageBuilding::onClicked() {
    // A finished construction takes precedence over the dialog. Otherwise the carriage needs a
    // market that has a board building, and without one the tap does nothing.
    if (isJobFinished()) {
        finishBuild();
    } else if (const Ref<MarketManager> market = MarketManager::instance(); market && market->boardBuilding()) {
        player::openDialog(MARKET_SELL_DIALOG);
    }
}

std::vector<BorderPathItem> CarriageBuilding::getUpgradeFencePath() const {
    return getCropBuyRopesPath(isoWidth, isoLength);
}

Ref<BaseObjectView> CarriageBuilding::createView() {
    return make<CarriageView>(*this);
}

}  // namespace game::farm
