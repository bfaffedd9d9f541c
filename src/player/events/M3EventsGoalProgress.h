#pragma once

#include <string_view>
#include <vector>

#include "player/tasks/UserTask.h"

namespace game::player {

/// What one level brings to the goals of live events, summed per goal name, for the win and pre-lose dialogs.
class M3EventsGoalProgress : public Object {
public:
    struct Goal {
        UserTaskCounter counter;  ///< the first with this goal name, as it stood when it was added
        int progressCount;
        std::vector<Ref<UserTask>> events;  ///< never empty
    };

    void add(const Ref<UserTask>& eventTask, const UserTaskCounter& counter, int progressCount);

    /// In the order in which their names were first added.
    const std::vector<Goal>& goals() const { return _goals; }
    bool isEmpty() const { return _goals.empty(); }
    /// 0 for a name that was never added.
    int getGoalCountByName(std::string_view goalName) const;

private:
    std::vector<Goal> _goals;
};

}  // namespace game::player
