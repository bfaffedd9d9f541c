/*
 * Reads the market's tuning values and computes from them what lots cost, what sales and orders
 * pay, and how many order slots a farm level opens. A parse goes back to the defaults and then
 * reads key by key, so a bad integer costs only its own setting. An order is valued in two stages:
 * a sum over its resources, then a multiplier looked up by farm level. The optional explain
 * argument collects the steps of that calculation and has no effect on its result.
 */
#include "farm/model/market/MarketGameBalance.h"

#include <fmt/format.h>

#include <algorithm>
#include <climits>
#include <cmath>
#include <optional>
#include <stdexcept>

#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "player/checkedEntries.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

using player::RewardNames;

namespace {

// The field holds its default on entry and is written last, after the range check. A value that
// throws therefore leaves the default in place. Both bounds are inclusive.
void readBalanceInt(const Value& data, const char* key, int& field, int least = INT_MIN, int most = INT_MAX) {
    player::parseEntry(key, [&] {
        const int value = player::intEntry(data, key, field);
        if (value < least || value > most) {
            throw std::invalid_argument(fmt::format("{} is out of range", value));
        }
        field = value;
    });
}

void readBalanceFloat(const Value& data, const char* key, float& field) {
    field = static_cast<float>(data[key].asDouble(field));
}

/// A negative base price counts as none: a lot must not pay its buyer.
int baseValueOf(const BuildingDO& resource, int count) {
    // The product is taken in double, since two ints can exceed the range of int: a price of
    // 100000 times 50000 units is 5000000000.
    return toInt(static_cast<double>(std::max(resource.basePrice(), 0)) * count);
}

// Fractions are rounded up and nothing is priced below 1: 7.1 becomes 8, 7.0 stays 7, and 0
// becomes 1.
int roundedUpPrice(float price) {
    return std::max(1, toInt(std::ceil(price)));
}

/// The experience that one unit earns its maker; nothing for a resource that no contract makes.
std::optional<float> contractXpPerUnit(const std::string& resourceName) {
    const char* const finish = player::RewardAction::FINISH;
    const ContractData* const contract =
        FarmGameConfig::instance().listContractsData.getByRewardItemName(finish, resourceName);
    if (!contract) {
        // Kept apart from an experience of 0, so that the explanation of an order can show which
        // resources have no contract.
        return std::nullopt;
    }
    const player::RewardResults yield = player::RewardManager::getInstance().getAllDrop(contract->reward, finish);
    const double units = player::getItemQuantity(yield, resourceName);
    // A contract that drops 4 units and 10 experience gives 2.5 for each unit. The test for 0
    // keeps the division from yielding infinity or NaN.
    return units == 0 ? 0 : static_cast<float>(player::getItemQuantity(yield, RewardNames::XP) / units);
}

}  // namespace

MarketGameBalance::MarketGameBalance() {
    // Each price is stored as a negative quantity, because paying it is expressed as a reward.
    // These actions stand until a parse with data assigns the rewards as a whole; the two sets are
    // not merged.
    for (const auto& [action, price] :
         {std::pair(MarketAction::PURCHASE_BUY_SLOT, 19), std::pair(MarketAction::REFRESH_BUY_SLOT, 9),
          std::pair(MarketAction::REFRESH_CANCELLED_SELL_SLOT, 9)}) {
        _rewards.addAction({action, {player::RewardRoll{{player::RewardItem{RewardNames::FARM_MONEY, -price}}}}});
    }
}

void MarketGameBalance::parse(const Value& data) {
    if (data.isNull()) {
        return;
    }
    *this = {};
    // Without a wait the market would be renewed, and sent to the server, in every frame.
    readBalanceInt(data, "buyUpdateTimeSeconds", _buyUpdateTimeSeconds, 1);
    readBalanceInt(data, "sellUpdateTimeSeconds", _sellUpdateTimeSeconds, 1);
    readBalanceInt(data, "craftIsNewDuringAmountOfLevelUps", _craftIsNewDuringAmountOfLevelUps);
    readBalanceInt(data, "maximumBoostersInPack", _maximumBoostersInPack);
    // The minimum and the maximum are checked separately, not against each other. If the minimum
    // is the larger, getSlotsCountByFarmLevel returns the minimum.
    readBalanceInt(data, "slotsCountMin", _slotsCountMin, 0, MOST_SLOTS);
    readBalanceInt(data, "slotsCountMax", _slotsCountMax, 0, MOST_SLOTS);
    readBalanceFloat(data, "levelsPerSlot", _levelsPerSlot);
    readBalanceFloat(data, "sellResourceAtStorageFactor", _sellResourceAtStorageFactor);
    readBalanceFloat(data, "sellResourceFactor", _sellResourceFactor);
    readBalanceFloat(data, "sellResourceFactorToFarmermoney", _sellResourceFactorToFarmermoney);

    _sellResourcePriceData = TimePriceData(player::listEntry(data, "sellResourcePriceData"), "farmMoney", "coins");
    // One list feeds two tables: each row has a farm level with a factor for experience and a
    // factor for farm money.
    const Value& byLevel = player::listEntry(data, "sellResourceExpData");
    _sellResourceExpData = TimePriceData(byLevel, "farmLevel", "expFactor");
    _sellResourceFarmMoneyData = TimePriceData(byLevel, "farmLevel", "moneyFactor");
    _rewards = player::rewardEntry(data, "rewards");
}

int MarketGameBalance::getSlotsCountByFarmLevel(int boardLevel, int currentFarmLevel) const {
    // With the defaults and a board level of 5, farm level 11 gains 0.5 * 6 = 3 slots, and 2 + 3
    // gives 5. At level 30 the sum of 14 is cut to 10, and below the board level the gain is
    // negative, so the minimum of 2 applies. The levels are subtracted in double, which can't
    // overflow.
    const int gained = toInt(getSlotsPerFarmlevels() * (static_cast<double>(currentFarmLevel) - boardLevel));
    return std::max(_slotsCountMin, std::min(_slotsCountMax, clampedSum(_slotsCountMin, gained)));
}

int MarketGameBalance::getFarmLevelOfSlotsCount(int boardLevel, int slotsCount) const {
    const double slotsToGain = static_cast<double>(slotsCount) - _slotsCountMin;
    // The inverse of getSlotsCountByFarmLevel: with the defaults and a board level of 5, the fifth
    // slot needs 1 / 0.5 * 3 = 6 more levels, so level 11. Rounding up gives a level at which the
    // slot is already fully earned. The maximum number of slots is not applied here; callers keep
    // within it.
    return clampedSum(boardLevel, toInt(std::ceil(1.0 / getSlotsPerFarmlevels() * slotsToGain)));
}

// Costs are negative quantities in the rewards, so the sign is turned round: -19 coins give a
// price of 19.
int MarketGameBalance::coinsPriceOf(std::string_view action) const {
    return -clampedSum(_rewards.getCount(action, RewardNames::COINS), 0);
}

int MarketGameBalance::getResourcesBuyPrice(const MarketResourceConfigDO& lot) {
    // The lot's resourceDO must be set, as addResource ensures for the configured resources.
    return baseValueOf(*lot.resourceDO, lot.count);
}

int MarketGameBalance::getPriceFarmMoneyToBuyMissingResource(const BuildingDO& resourceDO, int missingAmount) {
    return baseValueOf(resourceDO, missingAmount);
}

int MarketGameBalance::getPriceCoinsToBuyMissingResource(int basePriceFarmMoney) const {
    return _sellResourcePriceData.calculatePriceMultiplier(basePriceFarmMoney);
}

player::RewardProcessDropArgs MarketGameBalance::getBuyMissingResourceArgs(const BuildingDO& resourceDO,
                                                                           int missingAmount) {
    return {resourceDO.reward, MarketAction::BUY_IN, missingAmount};
}

// Shared by the price and the reward arguments of a storage sale, so both use the same factors and
// rounding. With a storage factor of 1 and a multiplier of 1.25, an amount of 10 becomes 12.5 and
// then 13.
int MarketGameBalance::scaledForStorageSale(int amount, int farmLevel) const {
    const float multiplier = _sellResourceFarmMoneyData.calculatePriceMultiplierFloat(farmLevel);
    return roundedUpPrice(multiplier * (_sellResourceAtStorageFactor * static_cast<float>(amount)));
}

int MarketGameBalance::getResourcesStorageSellPrice(const BuildingDO& resourceDO, int count,
                                                    int currentFarmLevel) const {
    return scaledForStorageSale(baseValueOf(resourceDO, count), currentFarmLevel);
}

player::RewardProcessDropArgs MarketGameBalance::getResourcesStorageSellArgs(const BuildingDO& resourceDO, int count,
                                                                             int currentFarmLevel) const {
    // What is scaled here is the count of units, whereas getResourcesStorageSellPrice scales their
    // worth in farm money.
    return {resourceDO.reward, MarketAction::BARN_SELL, scaledForStorageSale(count, currentFarmLevel)};
}

void MarketGameBalance::priceOrder(MarketPackConfigDO& order, int currentFarmLevel) const {
    // Both values are sums over order.resources, so the resources must be complete before this
    // call, and a later change to them needs another one.
    order.price = getResourcesSellPackPrice(order, currentFarmLevel);
    order.xp = getResourcesSellPackXP(order, currentFarmLevel);
}

int MarketGameBalance::get100percentSellPackPrice(const MarketPackConfigDO& order, Value* explain) {
    int total = 0;
    Value lines = Value::list();
    for (const MarketResourceConfigDO& resource : order.resources) {
        total = clampedSum(total, getResourcesBuyPrice(resource));
        if (explain) {
            // The listed price is the raw base price, so a negative one is shown as it is,
            // although it added 0 to the total.
            lines.append(Value::map(
                {{"name", resource.name}, {"count", resource.count}, {"price", resource.resourceDO->basePrice()}}));
        }
    }
    if (explain) {
        explain->set("resources", lines);
    }
    return total;
}

float MarketGameBalance::getSellPackXPFromContracts(const MarketPackConfigDO& order, Value* explain) {
    float total = 0;
    Value lines = Value::list();
    for (const MarketResourceConfigDO& resource : order.resources) {
        const std::optional<float> xp = contractXpPerUnit(resource.name);
        // A resource that no contract makes adds 0 here and leaves a null entry in the list, so
        // the lines still match the order's resources one to one.
        total += static_cast<float>(resource.count) * xp.value_or(0);
        if (explain) {
            lines.append(xp ? Value::map({{"name", resource.name}, {"count", resource.count}, {"xp", double{*xp}}})
                            : Value());
        }
    }
    if (explain) {
        explain->set("resources", lines);
    }
    return total;
}

int MarketGameBalance::getResourcesSellPackPrice(const MarketPackConfigDO& order, int currentFarmLevel,
                                                 Value* explain) const {
    Value steps;
    const int fullPrice = get100percentSellPackPrice(order, explain ? &steps : nullptr);
    const float multiplier =
        _sellResourceFarmMoneyData.calculatePriceMultiplierFloat(currentFarmLevel, explain ? &steps : nullptr);
    if (explain) {
        steps.set("totalPrice100", fullPrice);
        steps.set("multiplier", double{multiplier});
        explain->set("price", steps);
    }
    // With the default factors and a multiplier of 1, a full price of 150 gives 0.75 * 150 * 0.6 =
    // 67.5, so 68. Keep the grouping and the float type: a tiny difference in the product can push
    // the rounding up to the next whole number.
    return roundedUpPrice(multiplier *
                          (_sellResourceFactor * static_cast<float>(fullPrice) * _sellResourceFactorToFarmermoney));
}

int MarketGameBalance::getResourcesSellPackXP(const MarketPackConfigDO& order, int currentFarmLevel,
                                              Value* explain) const {
    Value steps;
    const float contractsXp = getSellPackXPFromContracts(order, explain ? &steps : nullptr);
    const float multiplier =
        _sellResourceExpData.calculatePriceMultiplierFloat(currentFarmLevel, explain ? &steps : nullptr);
    if (explain) {
        steps.set("totalContractsXP", double{contractsXp});
        steps.set("multiplier", double{multiplier});
        explain->set("xp", steps);
    }
    // Unlike a price, the experience is not rounded up first. An order whose resources have no
    // contracts totals 0 and still gives 1.
    return std::max(1, toInt(contractsXp * multiplier));
}

}  // namespace game::farm
