#include "player/quests/InviteInstallQuest.h"

#include <algorithm>

namespace game::player {

void InviteInstallQuest::parse(const Value& record) {
    if (record.isNull()) {
        return;
    }
    _rewards = parseRewards(record["rewards"]);
    _tasks.clear();
    for (const Value& task : record["tasks"].items()) {
        std::vector<std::string> invitedFriends;
        for (const Value& socialId : task["invitedFriends"].items()) {
            invitedFriends.push_back(socialId.toText());
        }
        _tasks.push_back({task["id"].asInt(), task["type"].asString(), task["count"].asInt(), task["need"].asInt(),
                          std::move(invitedFriends), task["completed"].asBool(), task["rewarded"].asBool()});
    }
}

const InviteInstallFriendTask* InviteInstallQuest::getFirstUnrewardedTask() const {
    const auto found = std::ranges::find(_tasks, false, &InviteInstallFriendTask::rewarded);
    return found == _tasks.end() ? nullptr : &*found;
}

bool InviteInstallQuest::completed() const {
    return std::ranges::all_of(_tasks, &InviteInstallFriendTask::completed);
}

}  // namespace game::player
