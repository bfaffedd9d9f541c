/*
 * Turns market trades into reward definitions and prices the resources a player is short of. In
 * the definitions a negative quantity is what the player pays and a positive one what the player
 * gets, so one roll can hold both sides of a trade. Buying missing resources starts in
 * shortfallsOf, which compares the costs with the inventory; the definition and both prices are
 * worked out from its result. They therefore hold only for the stock at the moment of the call.
 * Carrying a trade out is left to the caller.
 */
#include "farm/model/market/marketRewards.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/clampedSum.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

using player::RewardAction;
using player::RewardData;
using player::RewardItem;
using player::RewardManager;
using player::RewardNames;
using player::RewardResults;

namespace {

/// A definition of one action, with a roll without dice for each list.
RewardData rewardOfRolls(const char* actionName, std::initializer_list<RewardResults> rolls) {
    // Each list becomes a roll of its own, in the order given, and its items keep their exact
    // quantities and signs.
    RewardAction action{actionName, {}};
    for (const RewardResults& results : rolls) {
        player::RewardRoll& roll = action.rewardRolls.emplace_back();
        for (const player::RewardResult& result : results) {
            roll.rewardItems.push_back({result.itemName, result.quantity});
        }
    }
    RewardData reward;
    reward.addAction(std::move(action));
    return reward;
}

RewardData tradeOf(const RewardResults& items) {
    // The braces make one roll out of all the items, so the cost and the gain belong to the same
    // roll.
    return rewardOfRolls(RewardAction::FINISH, {items});
}

// A price of 30 becomes -30, which a reward definition reads as a cost.
int asCost(int amount) {
    return -clampedSum(amount, 0);
}

// Refers to the configuration's own record, so it must not outlive the configuration.
struct Shortfall {
    const BuildingDO& resource;
    int amount;
};

std::vector<Shortfall> shortfallsOf(std::span<const RewardItem> costs) {
    std::vector<Shortfall> shortfalls;
    for (const RewardItem& cost : costs) {
        const BuildingDO* const resource = FarmGameConfig::instance().buildingInfo.getByName(cost.itemName);
        // A cost without a record, or one that the inventory cannot hold, is passed over and not
        // priced here.
        if (!resource || !resource->isInventoryItem()) {
            continue;
        }
        const int held = FarmUser::instance().inventory().getCountName(cost.itemName);
        // Costs are negative: a cost of -5 with 3 held sums to -2, so 2 are missing. With 5 or
        // more held, or with a positive quantity, nothing is.
        if (const int missing = -clampedSum(cost.q, held); missing > 0) {
            shortfalls.push_back({*resource, missing});
        }
    }
    return shortfalls;
}

std::string firstItemName(const RewardData& reward, std::string_view action, RewardAction::Filter filter,
                          float multiplier = 1) {
    const std::vector<std::string> names =
        RewardManager::getRewardItemsNamesDistinct(reward, action, filter, multiplier);
    // An action with no matching item gives an empty name instead of failing.
    return names.empty() ? std::string() : names.front();
}

}  // namespace

RewardData createRewardDataForResourceBuy(const MarketResourceConfigDO& lot, int farmMoneyPrice) {
    return tradeOf({{RewardNames::FARM_MONEY, asCost(farmMoneyPrice)},
                    {RewardNames::INVENTORY_SIZE, asCost(lot.getInventorySize())},
                    {lot.name, lot.count}});
}

RewardData createRewardDataForBoostersBuy(std::span<const MarketBuyBoosterDO> boosters, int price) {
    RewardResults items{{RewardNames::FARM_MONEY, asCost(price)}};
    for (const MarketBuyBoosterDO& booster : boosters) {
        items.push_back({booster.name, booster.count});
    }
    return tradeOf(items);
}

RewardData createRewardDataForPackSell(const MarketPackConfigDO& order) {
    RewardResults items{{RewardNames::FARM_MONEY, order.price}, {RewardNames::XP, order.xp}};
    for (const MarketResourceConfigDO& resource : order.resources) {
        player::pushItem(items, {resource.name, asCost(resource.count)});
    }
    return tradeOf(items);
}

RewardData createRewardDataForStorageResourceSell(const std::string& resourceName, int resourceSellCount, int price) {
    return tradeOf({{RewardNames::FARM_MONEY, price}, {resourceName, asCost(resourceSellCount)}});
}

int getResourcesStorageSellPrice(const BuildingDO& resourceDO, int count, int currentFarmLevel,
                                 std::string_view currencyItemName) {
    const player::RewardProcessDropArgs sale =
        FarmGameConfig::instance().marketBalance.getResourcesStorageSellArgs(resourceDO, count, currentFarmLevel);
    // The same multiplier goes into finding the currency and into counting it, so both look at the
    // same sale.
    const auto multiplier = static_cast<float>(sale.multiplier);
    const std::string currency =
        currencyItemName.empty() ? firstItemName(sale.rewardData, sale.action, RewardAction::Filter::Gains, multiplier)
                                 : std::string(currencyItemName);
    return RewardManager::getQuantity(sale.rewardData, sale.action, currency, multiplier);
}

RewardData getMissingResourcesToBuyRewardData(std::span<const RewardItem> items) {
    RewardResults resources;
    RewardResults prices;
    for (const auto& [resource, amount] : shortfallsOf(items)) {
        const player::RewardProcessDropArgs purchase = MarketGameBalance::getBuyMissingResourceArgs(resource, amount);
        for (const player::RewardResult& price : RewardManager::getInstance().getAllDrop(
                 purchase.rewardData, purchase.action, static_cast<float>(purchase.multiplier))) {
            player::pushItem(prices, price);
        }
        resources.push_back({resource.name, amount});
    }
    // With nothing missing the action is still there, with two empty rolls.
    return rewardOfRolls(MarketAction::BUY_IN, {resources, prices});
}

int getMissingResourcesToBuyPrice(std::span<const RewardItem> items) {
    const RewardData purchase = getMissingResourcesToBuyRewardData(items);
    // The filter keeps the resources bought, which are gains, from being taken for the currency.
    const std::string currency = firstItemName(purchase, MarketAction::BUY_IN, RewardAction::Filter::Costs);
    return RewardManager::getRequirementQuantity(purchase, MarketAction::BUY_IN, currency);
}

int getPriceCoinsToBuyMissingResources(std::span<const RewardItem> items) {
    // Prices are added up in farm money first and turned into coins once, from the total.
    int farmMoney = 0;
    for (const auto& [resource, amount] : shortfallsOf(items)) {
        farmMoney = clampedSum(farmMoney, MarketGameBalance::getPriceFarmMoneyToBuyMissingResource(resource, amount));
    }
    return FarmGameConfig::instance().marketBalance.getPriceCoinsToBuyMissingResource(farmMoney);
}

}  // namespace game::farm
