/*
 * Shows which resources are missing for an action, sells them for coins, and resumes the action
 * once nothing is missing. The check parameters are the shared source for the icons, the price and
 * the final callback. A purchase does not close the dialog itself: watchInventory() polls the
 * inventory, notices that the requirements are met, whatever the cause, and closes it. The second
 * dialog shows a single missing item, filled in once, with no purchase and no polling.
 */
#include "dialogs/farm/lacks/DovizudivNoResourcesDialog.h"

#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/marketRewards.h"
#include "farm/model/user/FarmUser.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/analytics/session/SessionManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/rewards/RewardManager.h"

namespace game::dialogs {

using player::RewardItem;

namespace {

const farm::BuildingDO* resourceOf(const RewardItem& cost) {
    return farm::FarmGameConfig::instance().buildingInfo.getByName(cost.itemName);
}

// Wraps a price as a reward that takes coins away, the form that checkRewardRequirements()
// accepts. A cost is a negative quantity, so a price of 50 becomes q = -50.
player::RewardData costInCoins(int price) {
    Value roll = Value::map({{"items", Value::list({Value::map({{"item", "coins"}, {"q", -price}})})}});
    return player::RewardData(Value::map({{player::RewardAction::FINISH, Value::list({roll})}}));
}

}  // namespace

const ClassInfo& DovizudivNoResourcesDialog::info() {
    using Self = DovizudivNoResourcesDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.DovizudivNoResourcesDialog")
                                      .bind(&Self::_saleItemBack1, "PopupCanvas.SaleItemBack_1")
                                      .bind(&Self::_saleItemBack2, "PopupCanvas.SaleItemBack_2")
                                      .bind(&Self::_saleItemBack3, "PopupCanvas.SaleItemBack_3")
                                      .bind(&Self::_saleItemBack4, "PopupCanvas.SaleItemBack_4");
    return info;
}

void DovizudivNoResourcesDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    _checkParams = params(player::NO_RESOURCES_DIALOG).checkParams;
    // This is only logged, and the dialog goes on. The surplus requirements get no icon, though
    // they are still checked and can still count towards the price.
    if (_checkParams->allRequirements().size() > icons().size()) {
        Cc::error("DovizudivNoResourcesDialog :: more requirements than dialog's UI can hold");
    }
    shell::WindowUIAlignHelper::Items row;
    for (Icon* const icon : icons()) {
        icon->enableToolTip(*this);
        row.push_back(refTo(icon));
    }
    _itemsAlignHelper = shell::WindowUIAlignHelper(row);
    updateItems();

    const std::string& description = _checkParams->noResDialogDescription;
    translate(TITLE, "tfTitle");
    setTfText("PopupCanvas.tfDescr.tfCount", description.empty() ? text("tfDescr") : services::T::text(description));
    onClick("ButtonBuy", "buttonBuy", "ButtonBuyClick", [this] { onButtonBuyClick(); });
    // The first check is handed to Delayed instead of being called here, because it may close the
    // dialog.
    tween::Delayed::call(0, this, &DovizudivNoResourcesDialog::watchInventory);
}

void DovizudivNoResourcesDialog::onPostResize(int /*width*/, int /*height*/) {
    // A resize may come before initialize() has set the parameters.
    if (_checkParams) {
        updateItems();
    }
}

int DovizudivNoResourcesDialog::getCoinsPrice() const {
    return farm::getPriceCoinsToBuyMissingResources(_checkParams->failedRequirements());
}

void DovizudivNoResourcesDialog::updateItems() {
    setTfText("PopupCanvas.ButtonBuy.tfPrice", std::to_string(getCoinsPrice()));
    const std::vector<RewardItem> costs = _checkParams->allRequirements();
    for (size_t i = 0; i < icons().size(); ++i) {
        // With two costs and four icons, the last two get 0 without reading past the end of
        // `costs`. An amount below 1 passes null on, which hides the icon, so a resource gathered
        // meanwhile disappears from the row.
        const int missing = i < costs.size() ? _checkParams->getMissingAmount(costs[i]) : 0;
        icons()[i]->updateResource(missing >= 1 ? resourceOf(costs[i]) : nullptr);
        icons()[i]->setResourceAmounts(missing);
    }
    // Has to follow the loop, which decides the icons that are visible.
    _itemsAlignHelper.alignHorizontalLine();
}

void DovizudivNoResourcesDialog::watchInventory() {
    if (closed()) {
        return;
    }
    if (_checkParams->check().empty()) {
        // Set before close(), because completeTweenClose() reads it to tell this ending from one
        // where the player gave up.
        _needCallbackOnClose = true;
        close();
        return;
    }
    updateItems();
    // Each run books the next one, half a second later, until a run finds the dialog closed or
    // nothing missing.
    tween::Delayed::call(0.5, this, &DovizudivNoResourcesDialog::watchInventory);
}

void DovizudivNoResourcesDialog::onButtonBuyClick() {
    // A second click while the first purchase awaits its answer would buy the same resources
    // again.
    if (closed() || _purchase.isRunning()) {
        return;
    }
    const std::vector<RewardItem> failed = _checkParams->check();
    if (failed.empty()) {
        Cc::warn("DovizudivNoResourcesDialog.onButtonBuyClick() :: itemsToBuy is null/empty. double clicked?");
        return;
    }
    // Brings the displayed price up to date, as the inventory may have changed since the last
    // poll.
    updateItems();
    const int price = getCoinsPrice();
    const auto coinsCheck = make<player::RewardRequirementCheckParams>();
    // A purchase resumed through this callback starts again from the top, so the missing amounts
    // and the price are worked out anew.
    coinsCheck->successCallback = {this, &DovizudivNoResourcesDialog::onButtonBuyClick};
    if (!player::RewardManager::getInstance().checkRewardRequirements(costInCoins(price), player::RewardAction::FINISH,
                                                                      coinsCheck)) {
        return;
    }
    Value itemsToBuy = Value::map();
    for (const RewardItem& cost : failed) {
        // The quantity of a cost is negative: with q = -5 and 2 in the inventory, 5 - 2 = 3 are
        // ordered. With 5 or more in the inventory the result is not positive, and the item is
        // left out.
        if (const int missing = -cost.q - farm::FarmUser::instance().inventory().getCountName(cost.itemName);
            missing > 0) {
            itemsToBuy.set(cost.itemName, missing);
        }
    }
    if (itemsToBuy.size() > 0) {
        player::SessionManager::coinsSpentDetails("buy_resources", price);
        // No success callback is given; the bought items are noticed by the next run of
        // watchInventory().
        _purchase.send(*this, make<farm::MethodBuyResources>(itemsToBuy, price));
    }
}

void DovizudivNoResourcesDialog::completeTweenClose() {
    // Decided before the base call completes the closing, so that no field of the dialog is read
    // after it. The callback comes last, when this dialog is out of the way of whatever the
    // resumed action opens.
    const auto resumed = _needCallbackOnClose ? _checkParams : nullptr;
    DovizudivRequiredBaseDialog::completeTweenClose();
    if (resumed) {
        resumed->callbackInvoke();
    }
}

const ClassInfo& DovizudivNoRunesDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivNoRunesDialog, DialogWindowScenery>("dialogs.DovizudivNoRunesDialog")
            .bind(&DovizudivNoRunesDialog::_saleItemBack, "PopupCanvas.SaleItemBack_1");
    return info;
}

void DovizudivNoRunesDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    const RewardItem& cost = params(player::NO_RUNES_DIALOG).item;
    translate(TITLE, "tfTitle");
    translate("tfDescr.tfCount", "tfDescr");
    _saleItemBack->enableToolTip(*this);
    _saleItemBack->updateResource(resourceOf(cost));
    // The amount still missing is shown, not the full cost, and it is not refreshed while the
    // dialog is open.
    _saleItemBack->setResourceAmounts(player::RewardManager::getInstance().getRequirementMissingAmount(cost));
}

}  // namespace game::dialogs
