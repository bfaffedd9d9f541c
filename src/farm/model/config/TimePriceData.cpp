/*
 * Turns configured rows into a curve and reads multipliers and speed-up prices from it. The
 * constructor sorts the rows and drops repeated bounds; the lookup relies on both, as it walks
 * neighbouring rows upwards and divides by a value derived from the distance between their bounds.
 * boostPrice makes the multiplier whole before it scales the cost.
 */
#include "farm/model/config/TimePriceData.h"

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/Numbers.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

namespace {

void explainRows(Value* explanation, std::initializer_list<TimePriceItemData> rows) {
    if (explanation) {
        Value list = Value::list();
        for (const TimePriceItemData& row : rows) {
            list.append(Value::map({{"rangeTo", double{row.rangeTo}}, {"multiplier", double{row.multiplier}}}));
        }
        explanation->set("multiplierRange", list);
    }
}

}  // namespace

TimePriceData::TimePriceData(const Value& rows, std::string_view rangeToFieldName,
                             std::string_view multiplierFieldName) {
    for (const Value& row : rows.items()) {
        _ranges.push_back({static_cast<float>(row[rangeToFieldName].asDouble(1)),
                           static_cast<float>(row[multiplierFieldName].asDouble(1))});
    }
    // Stability keeps rows with the same bound in list order, without which the last one couldn't
    // be told from the others.
    std::ranges::stable_sort(_ranges, {}, &TimePriceItemData::rangeTo);
    // Of several rows with the same bound, the last one counts.
    const auto repeated = std::unique(_ranges.rbegin(), _ranges.rend(),
                                      [](const auto& a, const auto& b) { return a.rangeTo == b.rangeTo; });
    // Run backwards, unique gathers the kept rows at the end, so the front is erased: multipliers
    // 1, 2, 3 at the bounds 10, 10, 20 leave 2 at 10 and 3 at 20.
    _ranges.erase(_ranges.begin(), repeated.base());
}

float TimePriceData::calculatePriceMultiplierFloat(int inputValue, Value* debugExplain) const {
    if (inputValue < 1 || _ranges.empty()) {
        return 0;
    }
    const auto x = static_cast<float>(inputValue);
    if (x <= _ranges.front().rangeTo) {
        explainRows(debugExplain, {_ranges.front()});
        return _ranges.front().multiplier;
    }
    for (size_t index = 1; index < _ranges.size(); ++index) {
        const TimePriceItemData low = _ranges[index - 1];
        const TimePriceItemData high = _ranges[index];
        if (index + 1 == _ranges.size() || x <= high.rangeTo) {
            explainRows(debugExplain, {low, high});
            const float rise = high.multiplier - low.multiplier;
            // With 10 at 60 and 40 at 120, an input of 90 gives 10 + 30 / (60 / 30) = 25, and 180
            // runs on to 70. A zero rise is handled apart because it would be a divisor.
            return rise == 0 ? low.multiplier
                             : low.multiplier + (x - low.rangeTo) / ((high.rangeTo - low.rangeTo) / rise);
        }
    }
    return -1;
}

int TimePriceData::calculatePriceMultiplier(int inputValue) const {
    return toInt(calculatePriceMultiplierFloat(inputValue));
}

int TimePriceData::boostPrice(int secondsRemain, const player::RewardData& reward) const {
    const player::RewardData& boost = FarmGameConfig::instance().boostRewardOr(reward);
    const std::string currency = boost.getFirstReward(FarmAction::BOOST, player::RewardAction::Filter::Costs).itemName;
    const auto multiplier = static_cast<float>(calculatePriceMultiplier(secondsRemain));
    // The multiplier can be -1, so a negative quantity is raised to 0.
    return std::max(player::RewardManager::getRequirementQuantity(boost, FarmAction::BOOST, currency, multiplier), 0);
}

}  // namespace game::farm
