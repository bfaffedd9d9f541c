/*
 * Tells the farm's kinds of task goal apart by type and event, and looks up the building that an
 * ON_FIELD goal names by tag and level.
 */
#include "farm/model/tasks/FarmGoal.h"

#include "farm/model/FactoryEvent.h"
#include "farm/model/config/FarmGameConfig.h"

namespace game::farm {

bool FarmGoal::isProduction(const player::TaskDataGoal& goal) {
    return goal.type == player::TaskDataGoal::EVENT && goal.event == FactoryEvent::RESOURCE_PRODUCED;
}

const BuildingDO* FarmGoal::getGoalTargetInfo(const player::TaskDataGoal& goal) {
    return goal.type == ON_FIELD ? FarmGameConfig::instance().buildingInfo.getByTag(goal.name, goal.level) : nullptr;
}

}  // namespace game::farm
