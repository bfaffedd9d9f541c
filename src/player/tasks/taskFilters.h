// Predicates by which the task manager's queries select tasks.
#pragma once

#include <functional>
#include <string>
#include <vector>

namespace game::player {

class UserTask;

using TaskFilter = std::function<bool(const UserTask& task)>;

/// Passes tasks by their definition's type and by one of their goals. Empty fields are not compared.
struct UserTaskFilter {
    bool operator()(const UserTask& task) const;

    std::string eventType = {};
    std::string eventGoalType = {};
    std::string eventGoalName = {};
};

struct AndTaskFilter {
    bool operator()(const UserTask& task) const;

    std::vector<TaskFilter> childFilters;
};

/// Hides a task with a "day" goal until the farm's experience stands exactly at the next level.
struct ShowTaskFilter {
    bool operator()(const UserTask& task) const;
};

}  // namespace game::player
