#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "player/rewards/RewardData.h"
#include "player/tasks/GlobalRequirements.h"

namespace game::player {

/// One goal of a task. A user task has one counter for each.
struct TaskDataGoal {
    static constexpr const char* USER = "user";    ///< follows the user's "coins", "invites" or "stars"
    static constexpr const char* ORDER = "order";  ///< as the first goal, it makes the task an order
    static constexpr const char* EVENT = "event";  ///< adds up the amounts of the event that the goal names
    static constexpr const char* DAY = "day";

    std::string name;
    std::string type;
    std::string event;
    std::string title;
    int value = 0;  ///< the counter's target; a goal with target 0 never completes
    int level = 0;
    Value params;
};

/// The definition of a task, from the game configuration.
class TaskData : public Object {
public:
    static constexpr const char* TRANSLATION_DOMAIN = "task";

    /// Throws std::invalid_argument for a malformed reward.
    explicit TaskData(const Value& record);

    /// The first goal with this name and type, or null. An empty name or type matches every goal.
    const TaskDataGoal* getGoalByName(std::string_view goalName, std::string_view goalType) const;

    virtual bool hasTrigger() const { return false; }
    virtual std::string getDescriptionString() const;

    /// Its first goal counts the farm's production.
    bool isFarmTask() const;
    bool isOrderTask() const { return !goal.empty() && goal.front().type == TaskDataGoal::ORDER; }

    std::string name;
    std::string type;
    std::string title;
    std::string descr;  ///< a translation id
    GlobalRequirements requirements;
    RewardData reward;  ///< with the actions "start" and "finish"
    std::string icon;
    std::vector<TaskDataGoal> goal;
};

}  // namespace game::player
