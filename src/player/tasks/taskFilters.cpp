#include "player/tasks/taskFilters.h"

#include <algorithm>

#include "player/farm/Farm.h"
#include "player/tasks/UserTask.h"

namespace game::player {

bool UserTaskFilter::operator()(const UserTask& task) const {
    if (!eventType.empty() && task.config->type != eventType) {
        return false;
    }
    return (eventGoalType.empty() && eventGoalName.empty()) || task.config->getGoalByName(eventGoalName, eventGoalType);
}

bool AndTaskFilter::operator()(const UserTask& task) const {
    return std::ranges::all_of(childFilters, [&](const TaskFilter& filter) { return filter(task); });
}

bool ShowTaskFilter::operator()(const UserTask& task) const {
    if (!task.config->getGoalByName({}, TaskDataGoal::DAY)) {
        return true;
    }
    const Farm::UserValues farmUser = Farm::getInstance().user();
    return farmUser.nextLevelXp == farmUser.xp;
}

}  // namespace game::player
