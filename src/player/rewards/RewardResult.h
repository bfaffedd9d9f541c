#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// One line of a drop: an item that is granted, or paid where the quantity is negative.
struct RewardResult {
    std::string itemName;
    int quantity = 0;
    float chance = 0;  ///< probability of the item in its roll; 0 in a roll without dice

    bool operator==(const RewardResult&) const = default;
};

using RewardResults = std::vector<RewardResult>;

/// How results join a list.
enum class RewardResultCombiner {
    Sum,      ///< one line per item name, with the quantities added up and the chance of the first
    Percent,  ///< one line per result, for displays that show each line's own chance
};

void pushItem(RewardResults& results, RewardResult result, RewardResultCombiner combiner = RewardResultCombiner::Sum);

/// The quantity of the first line with this name; 0 where there is none.
int getItemQuantity(const RewardResults& results, std::string_view itemName);

/// A map from item name to quantity. Of two lines with one name the later counts.
Value toDictionary(const RewardResults& results);

}  // namespace game::player
