/*
 * Works out the item's rewards once and uses them for both the printed count and the flights. The
 * flights start when the dialog has opened or when the button is pressed, and their end calls
 * close(), which runs the purchase's callback and then closes.
 */
#include "dialogs/shop/PurchaseSuccessDialog.h"

#include <algorithm>

#include "dialogs/shop/showFarmMoneyPicture.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "shell/config/PlatformInfo.h"
#include "widgets/rewards/RewardEffectsLayer.h"
#include "widgets/shop/rewardsOfItem.h"

namespace game::dialogs {

void PurchaseSuccessDialog::initialize() {
    const player::PurchaseSuccessWindowParams& purchase = params(player::PURCHASE_SUCCESS_DIALOG);
    _callback = purchase.callback;
    _rewards = widgets::rewardsOfItem(*purchase.billingItem);
    translate("MainBgPopup.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr", "txtLabel");
    wireButton("ButtonClose");
    wireButton("ButtonContinue", "btnOk", {this, &PurchaseSuccessDialog::onContinueClick});
    showFarmMoneyPicture(purchase.billingItem.get(), &part("CoinsFailed.Picture"));

    // The dialog shows a single count: that of the last reward if the item has a reward definition, else the coins.
    const auto counted = purchase.billingItem->hasRewardData() && !_rewards.empty()
                             ? _rewards.end() - 1
                             : std::ranges::find(_rewards, player::RewardNames::COINS, &player::Reward::name);
    // The search ends at end() if there are no rewards, or if the item has no reward definition
    // and none of its rewards is coins. The field then keeps the template's text.
    if (counted != _rewards.end()) {
        setTfText("PopupCanvas.tfCount.tfCount", "+" + std::to_string(counted->countPlusExtras()));
    }
}

/// On this network the payment's own box still covers the game, so the flight waits for the button.
void PurchaseSuccessDialog::completeTweenOpen() {
    NoticeDialog::completeTweenOpen();
    // The flag is already set if the button started the flight before the opening ended.
    if (shell::PlatformInfo::getSocialPlatform() != "OK" && !_isShownCoins) {
        showCoins();
    }
}

void PurchaseSuccessDialog::showCoins() {
    // Set before the flight starts, so that the next press of the button closes the dialog and
    // doesn't launch the rewards again.
    _isShownCoins = true;
    DisplayObject& picture = part("CoinsFailed");
    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::Reward& reward : _rewards) {
        flights.push_back({.name = reward.name,
                           .count = reward.countPlusExtras(),
                           .startDisplayObject = refTo(&picture),
                           .startSize = picture.height() / 2});
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(flights,
                                                           {.onComplete = {this, &PurchaseSuccessDialog::close}});
}

void PurchaseSuccessDialog::close() {
    // Both the button and the end of the flight lead here, so the later one must find nothing to
    // do.
    if (!closed()) {
        // The callback runs while the dialog still counts as open. Emptying the member first keeps
        // a close() made from inside the callback from running it again.
        std::exchange(_callback, nullptr)();
        NoticeDialog::close();
    }
}

}  // namespace game::dialogs
