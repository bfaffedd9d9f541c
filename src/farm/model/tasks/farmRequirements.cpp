/*
 * Registers two farm checks, which read the current FarmUser each time a requirement is tested.
 */
#include "farm/model/tasks/farmRequirements.h"

#include "farm/model/user/FarmUser.h"
#include "player/tasks/GlobalChecker.h"

namespace game::farm {

using player::GlobalRequirementItem;

void addFarmRequirements(player::GlobalChecker& checker) {
    checker.addChecker("building", [](const GlobalRequirementItem& required) {
        const FarmUser& user = FarmUser::instance();
        // A name takes precedence over a tag, and the level matters only with a tag. With neither,
        // the count is 0, which still meets a required value of 0.
        const int count = !required.name.empty()  ? user.getFarmBuildingCountByName(required.name)
                          : !required.tag.empty() ? user.getFarmBuildingCountByTag(required.tag, required.level)
                                                  : 0;
        return count >= required.value;
    });
    checker.addChecker("collection", [](const GlobalRequirementItem& required) {
        return FarmUser::instance().collection().isCompleted(required.name);
    });
}

}  // namespace game::farm
