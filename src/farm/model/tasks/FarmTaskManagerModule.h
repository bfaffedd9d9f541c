#pragma once

#include <string_view>
#include <vector>

#include "platform/events/Event.h"
#include "player/tasks/ITaskManagerModule.h"
#include "player/tasks/TasksManager.h"

namespace game::farm {

struct BuildingDO;

/// Follows the goals that are about the farm, for one manager of tasks: the player's tasks, or the live events.
class FarmTaskManagerModule : public player::ITaskManagerModule {
public:
    /// Dispatched on the FarmUser with the name of an order task that is served.
    static constexpr const char* ORDER_TASK_COMPLETE = "orderTaskComplete";

    explicit FarmTaskManagerModule(player::TasksManager& taskManager) : _taskManager(taskManager) {}
    void construct() override;

    int getUserValue(const player::UserTaskCounter& counter) const override;
    bool inProgress(const player::UserTaskCounter& counter) const override;
    bool availableToComplete(const player::UserTaskCounter& counter) const override;
    int speedUpPrice(const player::UserTask& task) const override;
    bool userCanDoSomething(const player::UserTask& task) const override;

    /// The fewest farm stars that some open task needs; 0 where none needs any.
    int getNeedStarsForTasks() const;
    /// The unfinished tasks that ask for this building, or for a lower level of it.
    player::TasksManager::Tasks getActiveTasksForEntity(const BuildingDO& info) const;
    static bool hasGoalForEntity(const player::TaskData& taskData, const BuildingDO& info);

private:
    void onFarmEvent(events::Event& event);
    void onOrderCompleteEvent(events::Event& event);
    void onSpeakCompleteEvent(events::Event& event);
    /// Advances the first counter of this type in the active task of this name.
    void checkTasks(std::string_view type, std::string_view name);

    player::TasksManager& _taskManager;
};

/// The same rules for the goals of live events.
class FarmEventsManagerModule : public FarmTaskManagerModule {
public:
    using FarmTaskManagerModule::FarmTaskManagerModule;
};

}  // namespace game::farm
