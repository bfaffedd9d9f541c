#include "player/quests/UserQuest.h"

#include <algorithm>
#include <ctime>

#include "platform/util/Cc.h"

namespace game::player {

void UserQuest::parse(const Value& record) {
    if (record.isNull()) {
        return;
    }
    const Rewards rewards = parseRewards(record["rewards"]);
    _reward = rewards.empty() ? std::nullopt : std::optional(rewards.front());

    const ValueList& tasks = record["tasks"].items();
    if (!std::ranges::all_of(tasks, [this](const Value& task) { return existQuest(task["id"].asInt()); })) {
        _tasks.clear();
        for (const Value& task : tasks) {
            if (!task.isNull()) {
                _tasks.push_back(make<QuestData>(task["id"].asInt(), task["type"].asString(), task["count"].asInt(),
                                                 task["need"].asInt()));
            }
        }
    }
    if (record.has("added")) {
        parseAdded(record["added"].asString());
    }
}

void UserQuest::parseAdded(const std::string& text) {
    for (const char* format : {"%Y-%m-%d %H:%M:%S", "%Y-%m-%d"}) {
        std::tm date{};
        const char* rest = strptime(text.c_str(), format, &date);
        if (rest && *rest == '\0') {
            date.tm_isdst = -1;
            _added = std::mktime(&date);
            return;
        }
    }
    Cc::error("UserQuest parce added: Invalid date format : " + text);
}

bool UserQuest::completed() const {
    return std::ranges::all_of(_tasks, &QuestData::completed);
}

bool UserQuest::existQuest(int id) const {
    return std::ranges::count(_tasks, id, &QuestData::id) > 0;
}

}  // namespace game::player
