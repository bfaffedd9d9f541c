#include "player/billing/creditPurchase.h"

#include <algorithm>

#include "match3/levels/LocationManager.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/rewards/RewardManager.h"

namespace game::player {

bool creditPurchase(const BillingItem& item, const std::string& paymentId, const Value& clientParams) {
    // Number of payment ids that the user record keeps. Each product can have one pending payment at most, and the
    // catalogue has fewer products than this.
    constexpr size_t paymentsKept = 100;

    LocalUserProcessor& user = LocalUserProcessor::instance();
    ValueList payments = user.getUser()[CREDITED_PAYMENTS_KEY].items();
    if (std::ranges::count(payments, Value(paymentId)) > 0) {
        return false;
    }
    const Hold wholeChange = LocalGameManager::getInstance().holdFlushes();
    if (payments.size() >= paymentsKept) {
        payments.erase(payments.begin());
    }
    payments.emplace_back(paymentId);
    user.updateParam(CREDITED_PAYMENTS_KEY, Value::list(std::move(payments)));

    // Rewards with dice are left to the server: a draw outside a command would put the shared generator out of step.
    if (const RewardAction* action = item.reward().getActionNyName(RewardAction::BUY); action && !action->needRoll()) {
        const int multiplier = clientParams[BillingItem::MULTIPLIER_PARAM].asInt(1);
        RewardManager::getInstance().processDrop(item.reward(), RewardAction::BUY, multiplier);
    }
    openBoughtBonusLocation(item, clientParams);
    if (user.getUser()["billingAction"]["itemId"] == item.nameItem()) {
        user.updateParam("billingAction", {});
    }
    user.applyRewards(item.rewards());
    return true;
}

Value openBoughtBonusLocation(const BillingItem& item, const Value& clientParams) {
    const int number = clientParams[BONUS_LOCATION_PARAM].asInt();
    if (!item.hasReward(BONUS_LOCATION_PARAM) || number <= match3::LocationData::BONUS_OFFSET) {
        return {};
    }
    const auto location = match3::LocationManager::getInstance().getLocationById(number);
    if (!location->isBonus) {
        return {};
    }
    return Value::map({{"location", M3LocalUserModule::instance().locationProcessor().createLocation(number)},
                       {"level", M3LocalLevelsProcessor::instance().createLevel(location->levelBegin())}});
}

}  // namespace game::player
