#include "player/billing/creditPurchase.h"

#include <algorithm>

#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/rewards/RewardManager.h"

namespace game::player {

bool creditPurchase(const BillingItem& item, const std::string& paymentId, int multiplier) {
    // More than the catalogue has products, of each of which one payment at most can be pending.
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

    // Dice are left to the server: a draw outside a command would put the shared generator out of step.
    if (const RewardAction* action = item.reward().getActionNyName(RewardAction::BUY); action && !action->needRoll()) {
        RewardManager::getInstance().processDrop(item.reward(), RewardAction::BUY, multiplier);
    }
    user.applyRewards(item.rewards());
    return true;
}

}  // namespace game::player
