#pragma once

#include <string>
#include <vector>

#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

/// The help given to a player who keeps losing a level.
struct SimplificationDataItem {
    explicit SimplificationDataItem(const Value& settings);

    /// The number of lost attempts in a row from which it applies.
    int easeAttempts = 0;
    /// Names of start boosters.
    std::vector<std::string> boosters;
    /// Their counts are added to the level's goals of the same types.
    LevelRequirements requirements;
};

struct SimplificationDataSource {
    explicit SimplificationDataSource(const Value& settings);

    std::vector<SimplificationDataItem> items;
};

}  // namespace game::match3
