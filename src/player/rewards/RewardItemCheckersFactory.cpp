/*
 * Passes each question about an item name to the modules and supplies the fallback when none of
 * them answers. Checkers are kept after the first question, while types and nested rewards are
 * looked up anew each time.
 */
#include "player/rewards/RewardItemCheckersFactory.h"

#include "player/rewards/Reward.h"
#include "player/user/User.h"

namespace game::player {

namespace {

// Coins are known without any module. Any other name gets a checker without an amount, so a
// misspelt cost shows up as an exception when it is checked.
RewardItemChecker getCommonChecker(std::string_view name) {
    if (name == RewardNames::COINS) {
        return RewardItemChecker(std::string(name), [] { return User::instance().currency().coins; });
    }
    return RewardItemChecker(std::string(name));
}

}  // namespace

const RewardItemChecker& RewardItemCheckersFactory::getChecker(std::string_view rewardItemName) {
    if (const auto cached = _cacheRewardCheckers.find(rewardItemName); cached != _cacheRewardCheckers.end()) {
        return cached->second;
    }
    const std::optional<RewardItemChecker> checker =
        firstAnswer([&](const IRewardItemCheckersModule& module) { return module.getChecker(rewardItemName); });
    // A std::map does not move its entries when it grows, so the returned reference stays valid
    // while other names are added.
    return _cacheRewardCheckers.emplace(rewardItemName, checker.value_or(getCommonChecker(rewardItemName)))
        .first->second;
}

RewardItemType RewardItemCheckersFactory::getRewardItemType(std::string_view rewardItemName) const {
    return firstAnswer(
               [&](const IRewardItemCheckersModule& module) { return module.getRewardItemType(rewardItemName); })
        .value_or(RewardItemType::Inventory);
}

const RewardData* RewardItemCheckersFactory::getItemRewardData(std::string_view rewardItemName) const {
    return firstAnswer(
        [&](const IRewardItemCheckersModule& module) { return module.getItemRewardData(rewardItemName); });
}

}  // namespace game::player
