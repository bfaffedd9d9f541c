#pragma once

#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {
class RewardData;
}  // namespace game::player

namespace game::farm {

struct TimePriceItemData {
    float rangeTo = 0;
    float multiplier = 0;
};

/// A table from a whole number to a multiplier: the price of a speed-up by the seconds left, or the market's factors by
/// the farm level. It is constant up to its first row, linear between rows, and goes on along its last segment. The
/// arithmetic is in single precision and in a fixed order, because the server computes the same prices.
class TimePriceData {
public:
    TimePriceData() = default;
    /// From a list of rows with these two keys; a key that a row lacks counts as 1.
    TimePriceData(const Value& rows, std::string_view rangeToFieldName, std::string_view multiplierFieldName);

    /// 0 for an input below 1 and for an empty table; -1 above the bound of a table's only row. The rows that were used
    /// are written into `debugExplain`, as its list "multiplierRange".
    float calculatePriceMultiplierFloat(int inputValue, Value* debugExplain = nullptr) const;
    int calculatePriceMultiplier(int inputValue) const;

    /// What finishing at once costs: the first cost of the reward's "boost", or of the default one, times the
    /// multiplier. Never negative.
    int boostPrice(int secondsRemain, const player::RewardData& reward) const;

private:
    std::vector<TimePriceItemData> _ranges;
};

}  // namespace game::farm
