#pragma once

#include <optional>
#include <vector>

#include "player/quests/QuestData.h"
#include "player/rewards/Reward.h"

namespace game::player {

/// The level quest that the server has assigned: a few small tasks with one reward for all of them.
class UserQuest {
public:
    /// A null value changes nothing. When all tasks of the record are known already, they keep their local counts.
    void parse(const Value& record);

    const std::vector<Ref<QuestData>>& tasks() const { return _tasks; }
    const std::optional<Reward>& reward() const { return _reward; }
    /// When the quest was assigned, in seconds since 1970.
    std::optional<int64_t> added() const { return _added; }

    bool available() const { return !_tasks.empty(); }
    /// True without tasks, too.
    bool completed() const;
    bool existQuest(int id) const;

private:
    void parseAdded(const std::string& text);

    std::vector<Ref<QuestData>> _tasks;
    std::optional<Reward> _reward;
    std::optional<int64_t> _added;
};

}  // namespace game::player
