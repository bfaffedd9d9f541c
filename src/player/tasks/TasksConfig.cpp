/*
 * Builds the task definitions from configuration records and indexes them by name.
 */
#include "player/tasks/TasksConfig.h"

namespace game::player {

void TasksConfig::parse(const Value& list) {
    // Collected locally first, so an exception from createItem() leaves the current definitions
    // untouched.
    std::vector<Ref<TaskData>> definitions;
    for (const Value& record : list.items()) {
        if (Ref<TaskData> definition = createItem(record)) {
            definitions.push_back(std::move(definition));
        }
    }
    _taskArray = std::move(definitions);
    _tasksByName.clear();
    for (const Ref<TaskData>& definition : _taskArray) {
        // With duplicate names the later definition wins here, while the array keeps both.
        _tasksByName.set(definition->name, definition);
    }
}

Ref<TaskData> TasksConfig::getByName(std::string_view name) const {
    const Ref<TaskData>* found = _tasksByName.find(name);
    return found ? *found : nullptr;
}

}  // namespace game::player
