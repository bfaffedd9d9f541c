#pragma once

#include "platform/base/clampedSum.h"
#include "player/tasks/TaskData.h"

namespace game::player {

/// The player's progress towards one goal of a task.
struct UserTaskCounter {
    /// What a source of values answers for a goal that it doesn't follow.
    static constexpr int NO_VALUE = -1;

    bool completed() const { return config.value != 0 && value >= config.value; }

    /// Both return whether the value has changed. A completed counter stays as it is.
    bool addValue(int amount) { return updateValue(clampedSum(value, amount)); }
    bool updateValue(int newValue) {
        if (newValue == NO_VALUE || completed() || newValue == value) {
            return false;
        }
        value = newValue;
        return true;
    }

    TaskDataGoal config;
    int value = 0;
    /// What the progress views showed last; they animate from it.
    int viewValueLastSeen = 0;
};

}  // namespace game::player
