#pragma once

#include <string_view>

#include "player/tasks/TasksHelper.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

class FarmBuilding;

/// Carries out the buttons of a task on the farm: it checks what the task costs, and leads the player to the building,
/// the product or the market that it is about.
class FarmTasksHelper : public player::ITaskHelper {
public:
    bool canStartTask(const player::UserTask& task) const override;
    void startTask(player::UserTask& task) override;
    void speedUpTask(player::UserTask& task) override;
    void completeTask(player::UserTask& task) override;

    /// Leads the player to where an item comes from.
    static void findProductAndScroll(std::string_view name);

    /// Whether the farm's screen is the current one.
    static bool isFarmShown();
    /// The factory whose running contract makes the product. Null where there is none, while some factory has the
    /// product ready to collect, and away from the farm's screen.
    static Ref<FarmBuilding> activeContractBuilding(std::string_view productName);

private:
    /// Unless silent, a refusal opens the dialog that tells why.
    static bool canStartTaskCounter(const player::UserTask& task, const player::TaskDataGoal& goal, bool silent);
    static void startTaskCounter(player::UserTask& task, const player::UserTaskCounter& counter);
};

}  // namespace game::farm
