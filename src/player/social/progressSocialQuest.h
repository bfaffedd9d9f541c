#pragma once

#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"

namespace game::player {

/// Tells the quests of a social action. The type is one of QuestItem's.
inline void progressSocialQuest(const char* questType) {
    M3Repository::getInstance().dispatchEvent(match3::QuestEvent(match3::QuestEvent::PROGRESS_SOCIAL, questType));
}

}  // namespace game::player
