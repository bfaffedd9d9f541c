#pragma once

#include <string_view>
#include <vector>

#include "player/tasks/TaskData.h"

namespace game::player {

/// The task definitions of the game configuration. They are shared, so whoever holds one keeps it over a new parse().
class TasksConfig {
public:
    virtual ~TasksConfig() = default;

    /// Replaces all definitions. Throws std::invalid_argument for a malformed one, and then changes nothing.
    void parse(const Value& list);

    const std::vector<Ref<TaskData>>& taskArray() const { return _taskArray; }

    /// The last definition with this name, or null.
    Ref<TaskData> getByName(std::string_view name) const;
    bool exits(std::string_view name) const { return _tasksByName.has(name); }

protected:
    /// Null leaves the record out.
    virtual Ref<TaskData> createItem(const Value& record) const { return make<TaskData>(record); }

private:
    std::vector<Ref<TaskData>> _taskArray;
    OrderedMap<std::string, Ref<TaskData>> _tasksByName;
};

}  // namespace game::player
