#pragma once

#include <string>
#include <vector>

#include "player/rewards/Reward.h"

namespace game::player {

struct LeaderBoardTaskData {
    int id = 0;
    std::string type = {};
    int count = 0;
    int need = 0;  ///< the place in the leaderboard that the task asks for
    bool completed = false;
    bool rewarded = false;  ///< also set on the device, as soon as the reward is claimed
    Rewards rewards = {};
};

/// Rewards for reaching places in the friends' leaderboard. The server computes the progress.
class LeaderboardQuest {
public:
    explicit LeaderboardQuest(const Value& record);

    /// Shared, because a dialog may still show a task when a reply replaces the quest.
    const std::vector<Ref<LeaderBoardTaskData>>& tasks() const { return _tasks; }

    /// The last task that asks for this place, or null.
    Ref<LeaderBoardTaskData> getTaskByNeed(int need) const;
    /// The first task with this id, or null.
    Ref<LeaderBoardTaskData> getTaskById(int id) const;

private:
    std::vector<Ref<LeaderBoardTaskData>> _tasks;
};

}  // namespace game::player
