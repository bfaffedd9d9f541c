/*
 * Runs the sale strip: checkAction decides between the player's current sale, the promotion and
 * nothing, and fills the strip to match. A tap on a sale goes through _purchase to successBuy,
 * then the reward flight, then endPurchase; a failure goes to endPurchase directly. _isBuying
 * spans that path and holds back refreshes, so that the reward items stay in place until they have
 * flown. start has to run before the strip can react to taps or user updates.
 */
#include "dialogs/level_lost/PrefailSaleBlock.h"

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::M3Repository;
using services::T;

const ClassInfo& PrefailSaleBlock::info() {
    static const ClassInfo info = ClassInfo::of<PrefailSaleBlock, UIElement>("dialogs.PrefailSaleBlock")
                                      .bind(&PrefailSaleBlock::_tfTitleSale, "tfTitle.tfTitle")
                                      .bind(&PrefailSaleBlock::_containerSaleItems, "ContainerSaleItems")
                                      .bind(&PrefailSaleBlock::_containerSaleBuyBlock, "SaleBuyBlock")
                                      .bind(&PrefailSaleBlock::_tfOldPrice, "SaleBuyBlock.tfOldPrice")
                                      .bind(&PrefailSaleBlock::_lineCross, "SaleBuyBlock.LineCross")
                                      .bind(&PrefailSaleBlock::_tfNewPriceAction, "SaleBuyBlock.ButtonBuy.tfPrice")
                                      .bind(&PrefailSaleBlock::_buttonFreeAction, "ButtonFree");
    return info;
}

void PrefailSaleBlock::start(Delegate<void(const std::string& button)> trackClick) {
    _trackClick = std::move(trackClick);
    _tfTitleSale->setText(T::domainText("gameLoseDialog", "action"));
    _buttonFreeAction->setLabel(T::domainText("gameLoseDialog", "free"));
    _containerSaleItems->touchable = false;  // taps on the rewards go to the button behind them
    addEventListener(display::Event::TRIGGERED, {this, &PrefailSaleBlock::onClick});
    _listening.push_back(M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED,
                                                            {this, &PrefailSaleBlock::userUpdateHandler}));
    checkAction();
}

void PrefailSaleBlock::stop() {
    // An empty _listening also tells successBuy that the block has been stopped.
    _listening.clear();
    _panelsFrozen.release();
}

void PrefailSaleBlock::userUpdateHandler(events::Event& /*event*/) {
    // A refresh now would remove the reward items that successBuy is about to send flying;
    // endPurchase makes up for it.
    if (!_isBuying) {
        checkAction();
    }
}

void PrefailSaleBlock::checkAction() {
    const Ref<player::BillingAction>& action = player::User::instance().billingAction();
    // Null when there is no sale or it can't be bought, which then lets the promotion through.
    _actionItem = action && action->canBeBought() ? action->itemInfo() : nullptr;
    const bool showsPromotion = !_actionItem && M3Repository::getInstance().socialUser.isEligiblePromo;
    setVisible(_actionItem || showsPromotion);
    _containerSaleBuyBlock->setVisible(_actionItem != nullptr);
    _buttonFreeAction->setVisible(showsPromotion);
    if (_actionItem) {
        _tfNewPriceAction->setText(_actionItem->priceText());
        _tfOldPrice->setText(_actionItem->oldPriceTextWithoutCurrecy());
        // With an old price of 0 there is nothing to strike out, so the text and the line are
        // hidden together.
        _tfOldPrice->setVisible(_actionItem->oldPrice() > 0);
        _lineCross->setVisible(_tfOldPrice->visible());
    }
    setActionRewards(showsPromotion ? player::BillingItemManager::getInstance().getNewPayerPromotionOffer().get()
                                    : _actionItem.get());
}

void PrefailSaleBlock::setActionRewards(const player::BillingItem* item) {
    constexpr float ROOM = 500;
    // These are plain pointers to items inside the children removed next, so they are dropped
    // first. A null item just leaves the container empty.
    _actionRewards.clear();
    _containerSaleItems->removeChildren(0, -1, true);
    if (item) {
        const auto rewards = make<widgets::SaleBlock>();
        _actionRewards = rewards->setContent(item->rewards());
        // Shrinks wide rewards to fit and leaves the others as they are: a width of 800 gives 500
        // / 800 = 0.625, a width of 300 gives 500 / 500 = 1.
        rewards->setScale(ROOM / std::max(ROOM, rewards->width()));
        _containerSaleItems->addChild(rewards);
    }
}

void PrefailSaleBlock::onClick(display::Event& /*event*/) {
    if (_isBuying) {
        return;
    }
    // Without a sale, the block is visible because of the promotion, so the tap leads there.
    if (!_actionItem) {
        _trackClick("buyNewPayerPromotionFromPrefail");
        player::openDialog(player::SALE_FREE_DIALOG, nullptr, {.top = true});
        return;
    }
    _isBuying = true;
    _panelsFrozen = M3Repository::getInstance().freezePanels();  // they keep their old counts until the rewards fly
    _trackClick("buyActionFromPrefail");
    player::CategoryPayments::getInstance().itemType = "Actions";
    _purchase.buy(_actionItem, {this, &PrefailSaleBlock::successBuy}, {this, &PrefailSaleBlock::failBuy});
}

void PrefailSaleBlock::successBuy(const player::BillingApiSuccessData& /*data*/) {
    // After stop() there is no strip left to fly rewards from.
    if (_listening.empty()) {
        return;
    }
    player::User::instance().updateUserIfNeed();
    widgets::RewardEffectsLayer::Rewards flights;
    for (widgets::SaleBlockItem* const item : _actionRewards) {
        flights.push_back({item->iconName(), item->count(), refTo(item)});
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(
        flights,
        {.place = std::string(player::GAME_LOSE_DIALOG.id), .onComplete = {this, &PrefailSaleBlock::endPurchase}});
}

void PrefailSaleBlock::failBuy(std::string_view /*reason*/) {
    // Unlocks the block and the panels before the failure dialog opens.
    endPurchase();
    player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
}

void PrefailSaleBlock::endPurchase() {
    _panelsFrozen.release();
    _isBuying = false;
    // The flight or the purchase may end after the block is gone, and checkAction works on its
    // children.
    if (!disposed()) {
        checkAction();
    }
}

}  // namespace game::dialogs
