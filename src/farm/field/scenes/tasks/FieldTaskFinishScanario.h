#pragma once

#include "farm/field/scenes/tasks/taskScenes.h"
#include "ui/dialogs/BlockerManager.h"

namespace game::farm {

/// Lets the player watch a building appear that completes a task, with a firework if the task opens a zone. Then it
/// fires the task's trigger, and opens the main dialog unless that trigger has a speech.
class FieldTaskFinishScanario : public TaskScene {
public:
    explicit FieldTaskFinishScanario(Ref<player::UserTask> task) : _task(std::move(task)) {}

    void start() override;
    void abort() override;

private:
    Ref<BuildingBase> findGoalBuilding() const;
    /// Returns the seconds to wait for it.
    double fierworkAnimation(BuildingBase& building);
    void openDialog();

    Ref<player::UserTask> _task;
    ui::Blocker _clickBlocker;
    Ref<display::DisplayObject> _firework;
};

}  // namespace game::farm
