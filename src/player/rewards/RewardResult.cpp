/*
 * Builds drop lists and reads quantities back by item name, searching from the front.
 */
#include "player/rewards/RewardResult.h"

#include <algorithm>

#include "platform/base/clampedSum.h"

namespace game::player {

void pushItem(RewardResults& results, RewardResult result, RewardResultCombiner combiner) {
    const auto known = std::ranges::find(results, result.itemName, &RewardResult::itemName);
    if (combiner == RewardResultCombiner::Sum && known != results.end()) {
        // Under Sum, 5 and then 3 of one item become a single line of 8. Under Percent both lines
        // stay, so getItemQuantity() answers 5 and toDictionary() keeps 3.
        known->quantity = clampedSum(known->quantity, result.quantity);
    } else {
        results.push_back(std::move(result));
    }
}

int getItemQuantity(const RewardResults& results, std::string_view itemName) {
    const auto found = std::ranges::find(results, itemName, &RewardResult::itemName);
    return found == results.end() ? 0 : found->quantity;
}

Value toDictionary(const RewardResults& results) {
    Value quantities = Value::map();
    for (const RewardResult& result : results) {
        quantities.set(result.itemName, result.quantity);
    }
    return quantities;
}

}  // namespace game::player
