/*
 * Runs one booster purchase at a time through BillingApi and turns its outcome into analytics,
 * dialogs and the caller's callback. buyBooster keeps the item and both callbacks in members,
 * which the handlers read when billing answers, so another call before that would replace them.
 * Success ends in billingSuccessEventHandler and failure in billingEventFailHandler, which a video
 * reaches through onFailVideo. The helpers that write level statistics do nothing outside a level.
 */
#include "player/boosters/BuyBoostersController.h"

#include "match3/boosters/BoosterNames.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/level/AmplitudeLevelStatistic.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItem.h"
#include "player/dialogs/ILevelState.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/user/User.h"
#include "shell/states/StateIds.h"

namespace game::player {

namespace {

void sendFunnelStep(std::string_view step) {
    CategoryPayments::getInstance().sendBuyBoosterEvent(step, /*isBoosterShop=*/true);
}

void prepareAnalytics(const std::string& boosterName) {
    const M3Repository& repository = M3Repository::getInstance();
    if (!repository.currentState()) {
        return;
    }
    CategoryBooster& category = CategoryBooster::getInstance();
    category.setBoosterNameForBuy(boosterName);
    // A level takes precedence over the map; in any other state the area stays as it was.
    if (const ILevelState* const level = ILevelState::current()) {
        category.area = M3Analytics::areaLevel(level->getLevel());
    } else if (repository.getCurrentStateName() == shell::StateIds::MAP && repository.location) {
        category.area = M3Analytics::areaLocation(repository.location->location);
    }
}

/// The context of the level that is being played; null for none.
context::Injector* currentLevel() {
    const ILevelState* const state = ILevelState::current();
    return state ? state->injector() : nullptr;
}

/// Notes in the statistics of the current level that the player has paid for something.
void notePayment() {
    if (context::Injector* const level = currentLevel()) {
        level->get<match3::CategoryLevels>()->paymentUsed = true;
    }
}

/// Adds a purchase to the statistics of the current level.
void reportToLevel(const BillingItem& item) {
    context::Injector* const level = currentLevel();
    if (!level) {
        return;
    }
    match3::CategoryLevels& statistics = *level->get<match3::CategoryLevels>();
    statistics.addBuyedBooster(item.nameItem(), level->get<match3::FuuuChecker>()->isFuuu());
    // AmplitudeLevelStatistic is optional in a level's context, while CategoryLevels and
    // FuuuChecker have to be registered there.
    if (const auto amplitude = level->getOrNull<AmplitudeLevelStatistic>()) {
        amplitude->boosterBuy(toInt(item.price()), statistics.getProgressRound());
    }
}

}  // namespace

void BuyBoostersController::buyBooster(const Ref<BillingItem>& item, Delegate<void()> successBuy,
                                       Delegate<void()> onFail, bool isVideo) {
    Cc::logch("BuyBoostersController", "buy booster:" + item->nameItem());
    _booster = item;
    _successBuy = std::move(successBuy);
    _onFail = std::move(onFail);
    prepareAnalytics(item->nameItem());
    CategoryPayments::getInstance().itemType = "Boost";
    // This only reports: the purchase goes on to BillingApi even when the coins fall short. A
    // price of 90 with 50 coins sends the step, a price of 50 with 50 coins doesn't.
    if (!item->isRealPayment() && item->price() > static_cast<float>(User::instance().currency().coins)) {
        sendFunnelStep("Purchases:Boost:Billing");
    }

    const BillingSuccessCallback onSuccess{this, &BuyBoostersController::billingSuccessEventHandler};
    if (isVideo) {
        BillingApi::getInstance().buyVideoItem(item, onSuccess, {this, &BuyBoostersController::onFailVideo});
    } else {
        BillingApi::getInstance().buy(item, onSuccess, {this, &BuyBoostersController::billingEventFailHandler});
    }
}

match3::BoughtMoves BuyBoostersController::boughtMovesOf(const BillingItem& item) {
    // A missing reward becomes nullopt rather than 0, so it can be told from a reward with a count
    // of 0. A BONUS_MOVES reward with a count of 5 gives {5, false}, or {5, true} if the item has
    // BONUS_ASKED_MOVES as well.
    const std::optional<Reward> moves = item.getReward(match3::BoosterNames::BONUS_MOVES);
    return {moves ? std::optional(moves->count) : std::nullopt,
            item.hasReward(match3::BoosterNames::BONUS_ASKED_MOVES)};
}

void BuyBoostersController::billingSuccessEventHandler(const BillingApiSuccessData& /*data*/) {
    for (const Reward& reward : _booster->rewards()) {
        buyedBoosters[reward.name] = M3Repository::getInstance().sesionAttempt;
    }
    reportToLevel(*_booster);
    notePayment();
    // The member is emptied before the call, because the callback may start the next purchase and
    // store a new one there; clearing it afterwards would wipe that. For the same reason _booster
    // is read before this point.
    std::exchange(_successBuy, {})();
}

void BuyBoostersController::billingEventFailHandler(std::string_view reason) {
    // For both reasons the player has been sent to the coin shop. The booster wasn't bought in either case.
    if (reason == BillingFailure::COINS_CANCEL) {
        sendFunnelStep("Purchases:Boost:Fail");
    } else if (reason == BillingFailure::COINS_SUCCESS) {
        notePayment();
        sendFunnelStep("Purchases:Boost:Success");
    } else if (BillingApi::getInstance().isLastPurchasePaid()) {  // it comes when the server is back
        openDialog(PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
    }
    // COINS_SUCCESS ends here too: the coins count as a payment in the level, but a caller that
    // still wants the booster has to call buyBooster again.
    std::exchange(_onFail, {})();
}

void BuyBoostersController::onFailVideo(std::string_view reason) {
    if (reason == BillingFailure::ERROR) {
        openDialog(AD_NOT_AVAILABLE_DIALOG, nullptr, {.top = true});
    }
    billingEventFailHandler(reason);
}

}  // namespace game::player
