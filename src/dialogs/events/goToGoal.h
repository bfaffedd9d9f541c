#pragma once

#include "player/tasks/TaskData.h"

namespace game::dialogs {

/// Takes the player to where an event's goal is worked on: to the start dialog of the current level, or to the farm and
/// there to the factory that makes the product. Does nothing for any other kind of goal.
void goToGoal(const player::TaskDataGoal& goal);

}  // namespace game::dialogs
