#pragma once

#include "player/tasks/TaskData.h"

namespace game::farm {

struct BuildingDO;

/// The types of goal that only the farm follows, beside those of player::TaskDataGoal.
struct FarmGoal {
    /// Counts the buildings with the goal's name as their tag, of the goal's level or above.
    static constexpr const char* ON_FIELD = "onfield";
    /// Follows the count of an item.
    static constexpr const char* INVENTORY = "inventory";
    /// Is met when the speech that has the task's name has been heard.
    static constexpr const char* SCENARIO = "scenario";

    /// Whether the goal counts the collected contracts of a product.
    static bool isProduction(const player::TaskDataGoal& goal);
    /// The building that an ON_FIELD goal asks for; null for other goals.
    static const BuildingDO* getGoalTargetInfo(const player::TaskDataGoal& goal);
};

}  // namespace game::farm
