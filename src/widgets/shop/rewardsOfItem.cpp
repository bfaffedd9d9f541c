/*
 * Lists an item's rewards for display, either as the item stores them or as RewardManager promises
 * them for a purchase.
 */
#include "widgets/shop/rewardsOfItem.h"

#include "farm/model/config/FarmGameConfig.h"
#include "player/rewards/RewardManager.h"

namespace game::widgets {

player::Rewards rewardsOfItem(const player::BillingItem& item) {
    if (!item.hasRewardData()) {
        return item.rewards();
    }
    // The item's own parameter wins, and the farm's shop factor is only the default for when it
    // gives no number.
    const auto multiplier = static_cast<float>(item.getClientParam(player::BillingItem::MULTIPLIER_PARAM)
                                                   .asDouble(farm::FarmGameConfig::instance().shopFactor));
    player::Rewards rewards;
    for (const player::RewardResult& result :
         player::RewardManager::getPromise(item.reward(), player::RewardAction::BUY, multiplier)) {
        // Only the name and quantity are carried over; the rest of the Reward keeps its defaults.
        rewards.push_back({result.itemName, result.quantity});
    }
    return rewards;
}

}  // namespace game::widgets
