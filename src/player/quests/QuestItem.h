#pragma once

#include <span>
#include <string_view>

#include "match3/board/LevelCounter.h"
#include "player/quests/QuestData.h"

namespace game::player {

/// Counts for one task of the level quest. The task's type says what: level counters, the player's level, or a social
/// action, which QuestManager adds.
class QuestItem {
public:
    static constexpr const char* LEVEL = "LevelQuest";
    static constexpr const char* INVITE = "InviteQuest";
    static constexpr const char* SEND_LIVE = "SendLiveQuest";
    static constexpr const char* POST_WIN = "PostWinQuest";
    static constexpr const char* REQUEST_LIVE = "RequestLiveQuest";

    /// An unknown type is logged and never counts.
    explicit QuestItem(Ref<QuestData> questData);

    const Ref<QuestData>& questData() const { return _questData; }
    const std::string& questType() const { return _questData->type(); }
    /// Whether playing levels advances it.
    bool isPostLevel() const { return !_counterKeys.empty() || questType() == LEVEL; }

    void updateCounter(const match3::LevelCounter& increments);
    /// Has a "LevelQuest" follow the last level that the player has completed.
    void updateProgress();

private:
    Ref<QuestData> _questData;
    std::span<const std::string_view> _counterKeys;
};

}  // namespace game::player
