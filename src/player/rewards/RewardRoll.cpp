/*
 * Reads rolls from records and turns one dice value into granted or paid items. dropArray()
 * selects the items, and drop() scales each one, attaches its chance and adds it to the result.
 * The caller supplies the value, so nothing here draws from a generator.
 */
#include "player/rewards/RewardRoll.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <stdexcept>

#include "platform/base/Numbers.h"

namespace game::player {

namespace {

/// Costs are negated all over the reward engine, which the smallest int doesn't survive.
int negatable(int quantity) {
    // Only INT_MIN changes, to -INT_MAX.
    return std::max(quantity, -INT_MAX);
}

}  // namespace

int RewardItem::getQuantitileMultiplied(float actionMultiplier) const {
    const float quantity = static_cast<float>(q);
    // For q = 10, mod = 0.5 and multiplier 3 this is 2 * 0.5 * 10 + 10 = 20. Rounding up favours
    // the player on both sides: a gain of 7.5 becomes 8, a cost of -7.5 becomes -7.
    return negatable(toInt(std::ceil((actionMultiplier - 1) * mod * quantity + quantity)));
}

RewardRoll RewardRoll::fromRecord(const Value& record) {
    if (!record["items"].isList()) {
        throw std::invalid_argument("a roll of a reward has no list of items");
    }
    RewardRoll roll{.rewardItems = {}, .roll = record["roll"].asInt(), .unique = record["unique"].asBool()};
    for (const Value& item : record["items"].items()) {
        roll.rewardItems.push_back({item["item"].asString(), negatable(item["q"].asInt()), item["min"].asInt(),
                                    item["max"].asInt(), static_cast<float>(item["m"].asDouble())});
    }
    // Without a string here compare stays empty, and the roll depends on its dice alone.
    if (record["compare"].isString()) {
        roll.compare = record["compare"].asString();
    }
    return roll;
}

float RewardRoll::getChance(const RewardItem& item) const {
    // Both ends count: min 0 and max 24 with roll 99 give 25 / 100 = 0.25. The 1.0 moves the sum
    // to double, so a max of INT_MAX doesn't overflow.
    return roll < 1 ? 0 : static_cast<float>((item.max + 1.0 - item.min) / (roll + 1.0));
}

std::vector<RewardItem> RewardRoll::dropArray(int random) const {
    std::vector<RewardItem> selected = rewardItems;
    // Without dice and compare key the ranges are ignored and every item stays. With a compare key
    // they apply even when roll is 0, and random then carries the compared value.
    if (needRoll() || compare) {
        std::erase_if(selected, [random](const RewardItem& item) { return !item.isMatchRandomRoll(random); });
    }
    return selected;
}

void RewardRoll::drop(int random, RewardResults& result, float multiplier) const {
    for (const RewardItem& item : dropArray(random)) {
        pushItem(result, {item.itemName, item.getQuantitileMultiplied(multiplier), getChance(item)});
    }
}

void RewardRoll::setRewardItemValue(std::string_view rewardItemName, int newValue) {
    const auto found = std::ranges::find(rewardItems, rewardItemName, &RewardItem::itemName);
    if (found != rewardItems.end()) {
        found->q = newValue;
    }
}

}  // namespace game::player
