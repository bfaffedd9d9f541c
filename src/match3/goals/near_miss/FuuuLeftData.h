#pragma once

#include <string>

#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

/// What is left of one goal, for the dialogs of a lost level.
struct FuuuLeftData {
    FuuuLeftData(const LevelRequirement& goal, int left)
        : id(goal.getType() + "_" + goal.getStone().value_or(goal.getSubType().value_or(""))), count(left) {}

    /// The name of the goal's icon, such as "stone_red" or "boss_fight_".
    std::string id;
    /// Pieces; for a boss, the percent of his health.
    int count;
};

}  // namespace game::match3
