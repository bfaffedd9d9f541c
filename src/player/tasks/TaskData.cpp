/*
 * Reads a task definition and its goals from a configuration record and answers questions about
 * them. The kind of a task follows from its first goal alone.
 */
#include "player/tasks/TaskData.h"

#include <algorithm>

#include "player/farm/Farm.h"
#include "services/text/T.h"

namespace game::player {

// The "descr" key wins over "description" whenever it is present, even if it is empty. Without an
// icon, one is derived from the name, so "harvest" gives "quests/harvest"; this needs `name` to be
// declared before `icon`.
TaskData::TaskData(const Value& record)
    : name(record["name"].asString()),
      type(record["type"].asString()),
      title(record["title"].asString()),
      descr(record[record.has("descr") ? "descr" : "description"].asString()),
      requirements(record["requirements"]),
      reward(record["reward"]),
      icon(record["icon"].asString().empty() ? "quests/" + name : record["icon"].asString()) {
    for (const Value& entry : record["goal"].items()) {
        goal.push_back({entry["name"].asString(), entry["type"].asString(), entry["event"].asString(),
                        entry["title"].asString(), entry["value"].asInt(), entry["level"].asInt(),
                        Value(entry["params"])});
    }
}

const TaskDataGoal* TaskData::getGoalByName(std::string_view goalName, std::string_view goalType) const {
    const auto found = std::ranges::find_if(goal, [&](const TaskDataGoal& candidate) {
        return (goalName.empty() || candidate.name == goalName) && (goalType.empty() || candidate.type == goalType);
    });
    // The pointer leads into `goal` and is invalid once that vector changes.
    return found == goal.end() ? nullptr : &*found;
}

std::string TaskData::getDescriptionString() const {
    return services::T::text(descr);
}

bool TaskData::isFarmTask() const {
    return !goal.empty() && goal.front().type == TaskDataGoal::EVENT && Farm::isFactoryEvent(goal.front().event);
}

}  // namespace game::player
