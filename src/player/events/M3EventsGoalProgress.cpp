/*
 * Sums up what a level brings, by goal name: add() opens an entry for a new name or extends the
 * one already there, and lookups scan the entries in order.
 */
#include "player/events/M3EventsGoalProgress.h"

#include <algorithm>

namespace game::player {

namespace {

const std::string& goalNameOf(const M3EventsGoalProgress::Goal& goal) {
    return goal.counter.config.name;
}

}  // namespace

void M3EventsGoalProgress::add(const Ref<UserTask>& eventTask, const UserTaskCounter& counter, int progressCount) {
    const auto known = std::ranges::find(_goals, counter.config.name, goalNameOf);
    if (known == _goals.end()) {
        _goals.push_back({counter, progressCount, {eventTask}});
    } else {
        // Events that share a goal name are added together: 5 for one and 3 for another show as 8.
        known->progressCount = clampedSum(known->progressCount, progressCount);
        known->events.push_back(eventTask);
    }
}

int M3EventsGoalProgress::getGoalCountByName(std::string_view goalName) const {
    const auto found = std::ranges::find(_goals, goalName, goalNameOf);
    return found == _goals.end() ? 0 : found->progressCount;
}

}  // namespace game::player
