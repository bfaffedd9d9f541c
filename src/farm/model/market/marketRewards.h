// What the market's trades cost and grant, as reward definitions. None of this needs a running MarketManager, so a
// command can still be answered after the player has left the farm.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "farm/model/market/MarketConfigs.h"
#include "player/rewards/RewardData.h"

namespace game::farm {

// Each of these four has the one action "finish", with one roll.

/// Lists the storage room as a cost "inventorySize", which is to be checked but not taken.
player::RewardData createRewardDataForResourceBuy(const MarketResourceConfigDO& lot, int farmMoneyPrice);
player::RewardData createRewardDataForBoostersBuy(std::span<const MarketBuyBoosterDO> boosters, int price);
player::RewardData createRewardDataForPackSell(const MarketPackConfigDO& order);
player::RewardData createRewardDataForStorageResourceSell(const std::string& resourceName, int resourceSellCount,
                                                          int price);

/// What selling from the storage pays by the resource's own action "barnSell": in the named currency, or else in the
/// first one that the action grants.
int getResourcesStorageSellPrice(const BuildingDO& resourceDO, int count, int currentFarmLevel,
                                 std::string_view currencyItemName = {});

// Buying what the player lacks of a list of costs. Only what the inventory can hold counts.

/// The action "buyIn" with two rolls: the missing resources, and what their own actions "buyIn" ask for them.
player::RewardData getMissingResourcesToBuyRewardData(std::span<const player::RewardItem> items);
/// The first cost of that action.
int getMissingResourcesToBuyPrice(std::span<const player::RewardItem> items);
/// The price in coins, by the resources' base prices.
int getPriceCoinsToBuyMissingResources(std::span<const player::RewardItem> items);

}  // namespace game::farm
