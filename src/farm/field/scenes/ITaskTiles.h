#pragma once

#include "display/tree/DisplayObject.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

/// What the scenes of tasks need of the farm's main dialog, which lies in a higher module.
class ITaskTiles {
public:
    /// The button on the task's tile that starts or pays for it; null unless the tasks tab is shown and has that tile.
    virtual Ref<display::DisplayObject> taskBuyButton(const player::UserTask& task) = 0;
    /// Shows the task's tile anew.
    virtual void refreshTask(player::UserTask& /*task*/) {}

protected:
    ~ITaskTiles() = default;
};

}  // namespace game::farm
