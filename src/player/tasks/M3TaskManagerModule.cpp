/*
 * Listens to the match-3 user and passes announced amounts on to the active tasks.
 */
#include "player/tasks/M3TaskManagerModule.h"

#include <algorithm>

#include "player/tasks/TasksManager.h"
#include "player/user/M3User.h"

namespace game::player {

void M3TaskManagerModule::construct() {
    M3User::instance().addEventListener(PIGGY_COINS_EARN, {this, &M3TaskManagerModule::onM3Event});
}

void M3TaskManagerModule::onM3Event(events::Event& event) {
    const int amount = event.data().toInt();
    for (const Ref<UserTask>& task : _taskManager.getActiveTasks()) {
        // Only the first counter that names the event receives the amount, even if a task has
        // several.
        const auto counter = std::ranges::find_if(
            task->counters(), [&](const UserTaskCounter& candidate) { return candidate.config.event == event.type(); });
        const bool counts = amount > 0 && counter != task->counters().end();
        if (counts) {
            counter->addValue(amount);
        }
        // Progress is checked for every active task; `counts` tells whether this event changed it.
        _taskManager.checkProgress(*task, counts);
    }
}

}  // namespace game::player
