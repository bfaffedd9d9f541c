#pragma once

#include "platform/events/Event.h"

namespace game::match3 {

/// What quests and live events follow, dispatched on the repository.
class QuestEvent : public events::Event {
public:
    /// After each move, and when the goals are met. Both carry the level's LevelCounter.
    static constexpr const char* PROGRESS_FIELD = "progressField";
    static constexpr const char* PROGRESS_WON = "progressWon";
    /// Carries the map {"newStars", "winAttempt", "level", "firstWin"}.
    static constexpr const char* LEVEL_WIN_STARS_RECEIVE = "levelWinStarsReceive";
    static constexpr const char* FAIL_LEVEL = "failLevel";
    /// The player has given the level up.
    static constexpr const char* SAVE_PROGRESSES = "saveProgresses";
    static constexpr const char* OPEN_LEVEL = "openLevel";

    /// Asks what the LevelCounter that it carries would bring to live events; without one, what the last win brought.
    static constexpr const char* PROGRESS_CALCULATE_REQUEST = "progressCalculateRequest";
    /// Carries the M3EventsGoalProgress, and comes before the request's dispatch returns.
    static constexpr const char* PROGRESS_CALCULATE_RESPONSE = "progressCalculateResponse";

    static constexpr const char* QUESTS_UPDATED = "questsUpdated";
    /// Carries the quest type of a social action that the player has done.
    static constexpr const char* PROGRESS_SOCIAL = "progressSocial";
    /// Carries the QuestData of a quest task that has just been completed.
    static constexpr const char* COMPLETED = "completed";

    explicit QuestEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::match3
