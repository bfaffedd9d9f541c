#pragma once

#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

/// The reward of one day of the daily bonus.
struct DailyBonusDayData {
    std::string item;
    int count = 0;
    /// The day's number as it is shown.
    int day = 0;
};

/// The track of daily rewards, and the player's place on it.
struct DailyBonusData {
    explicit DailyBonusData(const Value& data) : current(data["current"].asInt()) {
        for (const Value& day : data["bonuses"].items()) {
            bonuses.push_back({day["item"].asString(), day["count"].asInt(), day["day"].asInt()});
        }
    }

    /// Null when there is no bonus today, also when the server names a day that the track doesn't have.
    const DailyBonusDayData* today() const {
        return current >= 0 && current < std::ssize(bonuses) ? &bonuses[static_cast<size_t>(current)] : nullptr;
    }

    /// Today's index in `bonuses`; negative when there is no bonus today.
    int current;
    std::vector<DailyBonusDayData> bonuses;
};

}  // namespace game::player
