/*
 * Pays for an item with coins or with what its reward demands. buy() checks on the device that the
 * player can afford it, then sends the purchase through askServer(), and serverCallback() turns
 * the reply into success or failure. A player short of coins is sent to the coins dialog, and this
 * transaction ends when that dialog reports back, without resuming the purchase.
 */
#include "player/billing/IngameTransaction.h"

#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingApi.h"
#include "player/commands/BillingCommands.h"
#include "player/rewards/RewardManager.h"
#include "player/user/User.h"

namespace game::player {

void IngameTransaction::buy() {
    if (checkEnoughtResources()) {
        showWaitScreen(shell::WaitScreen::WithoutLoader);
        askServer(make<MethodBillingBuyItem>(*_currentItem, _params), {this, &IngameTransaction::serverCallback});
    }
}

bool IngameTransaction::checkEnoughtResources() {
    if (!RewardManager::getInstance().checkRewardRequirements(_currentItem->reward(), RewardAction::BUY)) {
        callOnFail(BillingFailure::COINS_SUCCESS);
        return false;
    }
    // The price may use up the last coin: with 100 coins, a price of 100 passes and 101 opens the
    // dialog.
    if (static_cast<double>(_currentItem->price()) <= User::instance().currency().coins) {
        return true;
    }
    if (!M3Repository::getInstance().showCoinsDialog({this, &IngameTransaction::closeShopCallback},
                                                     /*lacksCoins=*/true)) {
        callOnFail(BillingFailure::ERROR);
    }
    return false;
}

void IngameTransaction::closeShopCallback(bool bought, const Ref<BillingItem>&) {
    // Even bought coins end in callOnFail(), because the item itself hasn't been bought; the
    // reason tells the caller which case it is.
    callOnFail(bought ? BillingFailure::COINS_SUCCESS : BillingFailure::COINS_CANCEL);
}

void IngameTransaction::serverCallback(const Value& reply) {
    const Value& response = reply["response"];
    if (response.isNull() || reply.has("error") || !response["completed"].asBool(true)) {
        Cc::logch(BILLING_CHANNEL, "serverCallback fail:", reply["error"]["message"]);
        callOnFail(BillingFailure::ERROR);
        return;
    }
    Cc::logch(BILLING_CHANNEL, "order server");
    announce(BillingApi::BILLING_SERVER);
    // Coins can be charged as the price and as a requirement of the action, so 50 and 20 are
    // reported as 70.
    const int coinsInReward =
        RewardManager::getRequirementQuantity(_currentItem->reward(), RewardAction::BUY, RewardNames::COINS);
    SessionManager::coinsSpentDetails(_currentItem->nameItem(),
                                      clampedSum(toInt(_currentItem->price()), coinsInReward));
    callOnSuccess(response);
}

}  // namespace game::player
