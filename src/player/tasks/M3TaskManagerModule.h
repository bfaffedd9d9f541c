#pragma once

#include "platform/events/Event.h"
#include "player/tasks/ITaskManagerModule.h"

namespace game::player {

/// Adds the amounts that the match-3 user announces to the counters whose goal names that event.
class M3TaskManagerModule : public ITaskManagerModule {
public:
    /// Dispatched on the match-3 user by the piggy bank, with the number of coins.
    static constexpr const char* PIGGY_COINS_EARN = "piggyCoinsEarn";

    explicit M3TaskManagerModule(TasksManager& taskManager) : _taskManager(taskManager) {}
    void construct() override;

protected:
    TasksManager& _taskManager;

private:
    void onM3Event(events::Event& event);
};

}  // namespace game::player
