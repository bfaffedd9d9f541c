#include "player/quests/LeaderboardQuest.h"

#include <algorithm>

namespace game::player {

LeaderboardQuest::LeaderboardQuest(const Value& record) {
    for (const Value& task : record["tasks"].items()) {
        _tasks.push_back(std::make_shared<LeaderBoardTaskData>(LeaderBoardTaskData{
            task["id"].asInt(), task["type"].asString(), task["count"].asInt(), task["need"].asInt(),
            task["completed"].asBool(), task["rewarded"].asBool(), parseRewards(task["rewards"])}));
    }
}

Ref<LeaderBoardTaskData> LeaderboardQuest::getTaskByNeed(int need) const {
    const auto found = std::ranges::find(_tasks.rbegin(), _tasks.rend(), need, &LeaderBoardTaskData::need);
    return found == _tasks.rend() ? nullptr : *found;
}

Ref<LeaderBoardTaskData> LeaderboardQuest::getTaskById(int id) const {
    const auto found = std::ranges::find(_tasks, id, &LeaderBoardTaskData::id);
    return found == _tasks.end() ? nullptr : *found;
}

}  // namespace game::player
