#pragma once

#include <string>
#include <vector>

#include "player/rewards/Reward.h"

namespace game::player {

struct InviteInstallFriendTask {
    int id = 0;
    std::string type;
    int count = 0;
    int need = 0;
    std::vector<std::string> invitedFriends;  ///< their social ids
    bool completed = false;
    bool rewarded = false;
};

/// A chain of tasks that are rewarded when invited friends install the game. The server computes the progress.
class InviteInstallQuest {
public:
    explicit InviteInstallQuest(const Value& record = {}) { parse(record); }

    /// A null value changes nothing.
    void parse(const Value& record);

    const Rewards& rewards() const { return _rewards; }
    const std::vector<InviteInstallFriendTask>& tasks() const { return _tasks; }

    /// Null where there is none.
    const InviteInstallFriendTask* getFirstUnrewardedTask() const;
    /// True without tasks, too.
    bool completed() const;

private:
    Rewards _rewards;
    std::vector<InviteInstallFriendTask> _tasks;
};

}  // namespace game::player
