/*
 * Builds the keys that the farm's sorters compare: a string whose plain order is that of a
 * dictionary, the farm level that a reward asks for, and a score for tasks. Nothing here keeps
 * state; the sorters in the header call these functions.
 */
#include "farm/field/farmSorters.h"

#include <cctype>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/tasks/FarmGoal.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

std::string dictionaryKey(std::string_view name) {
    std::string letters;
    std::string cases;
    for (const char each : name) {
        const auto code = static_cast<unsigned char>(each);
        // "Ab" becomes "2a2b", then '0', then "21"; "ab" ends in "11" and so comes first. The '0'
        // is below both class digits, which puts a name before a longer one that begins with it.
        letters += {std::isalnum(code) ? '2' : '1', static_cast<char>(std::tolower(code))};
        cases += std::isupper(code) ? '2' : '1';
    }
    return letters + '0' + cases;
}

int requiredFarmLevel(const player::RewardData& reward) {
    return player::RewardManager::getRequirementQuantity(reward, FarmAction::CREATE, "farmLevel");
}

int getTaskSortScore(const player::UserTask& task) {
    if (task.completed() || task.availableToShowCompleteBtn) {
        return 1000;
    }
    if (task.inProgress()) {
        return 900;
    }
    // The first counter that fits a case decides the score; one that fits none passes on to the
    // next.
    for (const player::UserTaskCounter& counter : task.counters()) {
        const player::TaskDataGoal& goal = counter.config;
        if (const BuildingDO* const target = FarmGoal::getGoalTargetInfo(goal)) {
            const bool isConstruction = target->construct() || (target->parentDO && target->parentDO->construct());
            // A construction that the player can act on scores 800 and another building 600.
            // Without anything to do they drop to 80 and 60, far below a market sale's 700.
            return (isConstruction ? 80 : 60) * (task.userCanDoSomething() ? 10 : 1);
        }
        if (goal.type == player::TaskDataGoal::EVENT && goal.event == FarmGameEvent::MARKET_SELL_PACK) {
            return 700;
        }
        if (FarmGoal::isProduction(goal)) {
            return 50;
        }
    }
    return 0;
}

}  // namespace game::farm
