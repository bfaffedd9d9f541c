#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "player/rewards/RewardResult.h"

namespace game::player {

/// One cost (negative quantity) or gain of a roll.
struct RewardItem {
    /// ceil((multiplier - 1) * mod * q + q), in single precision as the server computes it.
    int getQuantitileMultiplied(float actionMultiplier) const;

    bool isMatchRandomRoll(int random) const { return min <= random && random <= max; }
    bool isReward() const { return q > 0; }
    bool isRequirement() const { return q < 0; }

    bool operator==(const RewardItem&) const = default;

    std::string itemName;
    int q = 0;
    /// The dice values that select the item, both included.
    int min = 0;
    int max = 0;
    /// How far the quantity follows the action's multiplier: 0 not at all, 1 fully.
    float mod = 0;
};

/// A group of items of which one dice value selects some. A roll without dice and compare key grants them all.
struct RewardRoll {
    /// Throws std::invalid_argument for a record without an "items" list.
    static RewardRoll fromRecord(const Value& record);

    bool needRoll() const { return roll != 0; }
    float getChance(const RewardItem& item) const;

    /// The items that this dice value selects.
    std::vector<RewardItem> dropArray(int random) const;
    /// Adds the selected items to the result.
    void drop(int random, RewardResults& result, float multiplier = 1) const;

    /// Sets the quantity of the first item with this name.
    void setRewardItemValue(std::string_view rewardItemName, int newValue);

    std::vector<RewardItem> rewardItems;
    /// The dice takes the values from 0 to this.
    int roll = 0;
    /// Names the value that takes the place of the dice, such as "rewardPlace".
    std::optional<std::string> compare = {};
    /// Unique farm objects that the player already has are left out before the dice is thrown.
    bool unique = false;
};

}  // namespace game::player
