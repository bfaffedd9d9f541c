#pragma once

#include "player/tasks/UserTask.h"

namespace game::player {

/// What one layer of the game knows about tasks. The defaults answer for goals that the layer doesn't follow.
class ITaskManagerModule : public Object {
public:
    /// This module's share of the price for finishing the task at once.
    virtual int speedUpPrice(const UserTask& /*task*/) const { return 0; }
    /// The counter's current value.
    virtual int getUserValue(const UserTaskCounter& /*counter*/) const { return UserTaskCounter::NO_VALUE; }
    /// The player can complete the counter by an action now.
    virtual bool availableToComplete(const UserTaskCounter& /*counter*/) const { return false; }
    /// Work for the counter is running, such as a production on the farm.
    virtual bool inProgress(const UserTaskCounter& /*counter*/) const { return false; }
    virtual bool userCanDoSomething(const UserTask& /*task*/) const { return false; }
};

}  // namespace game::player
