/*
 * Converts rewards between records and objects, and reads whole lists of them from a value or from
 * JSON text.
 */
#include "player/rewards/Reward.h"

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/base/clampedSum.h"

namespace game::player {

bool Reward::isBoosterByName(std::string_view name) {
    return std::ranges::count(BOOSTER_REWARD, name) > 0;
}

Reward Reward::fromRecord(const Value& record) {
    return {record["name"].asString(), record["count"].asInt(), record["extraCount"].asInt()};
}

// The keys are those that fromRecord reads, so both must change together.
Value Reward::toHash() const {
    return Value::map({{"name", name}, {"count", count}, {"extraCount", extraCount}});
}

int Reward::countPlusExtras() const {
    return clampedSum(count, extraCount);
}

Rewards parseRewards(const Value& listOrText) {
    // Text that cannot be read as JSON becomes an empty value instead of an error, and the loop
    // then finds no records.
    const Value list = listOrText.isString() ? readJson(listOrText.asString()).value_or(Value()) : Value(listOrText);
    Rewards rewards;
    for (const Value& record : list.items()) {
        rewards.push_back(Reward::fromRecord(record));
    }
    return rewards;
}

}  // namespace game::player
