#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "player/events/GameEventData.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/UserTask.h"

namespace game::player {

/// One entry of a tournament's leaderboard.
struct EventLeaderboardUser {
    /// What the "finish" reward of the tournament is compared with.
    CompareDictionary rank() const {
        return {{"rewardLeague", rewardLeague}, {"rewardPlace", rewardPlace}, {"rewardLevel", rewardLevel}};
    }

    int id = 0;
    std::string socialId;
    std::string socialType;
    std::string user;
    int totalScore = 0;
    int position = 0;
    /// The kind of prize, from 1 for the best; 0 for none.
    int rewardPlace = 0;
    /// The number of leagues by which the participant will rise, or fall if it is negative.
    int rewardLeague = 0;
    std::string photoUrl;
    /// How valuable the prize is: it rises with the place and with the league. 0 for none.
    int rewardLevel = 0;
};

/// The player's current or last run of a live event.
class UserGameEvent : public UserTask {
public:
    enum class LevelResult { Lost = -1, None = 0, Won = 1 };

    UserGameEvent(TasksManager& manager, Ref<GameEventData> definition) : UserTask(manager, std::move(definition)) {}

    /// Leaves the event not completed: the next progress check works that out from the counters.
    void parse(const Value& record) override;
    Value toDictionary() const override;
    Ref<UserGameEvent> clone() const;

    void sendProgress() override;

    const GameEventData& eventConfig() const { return static_cast<const GameEventData&>(*config); }

    /// Server time in seconds; 0 means no end.
    int64_t endTime() const { return _endTime; }
    void setEndTime(int64_t time) { _endTime = time; }
    /// In seconds: negative once the run is over, and 0 for one without end.
    int timeLeft() const;

    // The event's location. Its levels are indexed from 0, and the first counter counts those that are done.

    int getLocationLevelsCount() const { return firstCounter() ? firstCounter()->config.value : 0; }
    int getLocationCurrentLevelIndex() const { return firstCounter() ? firstCounter()->value : 0; }
    LevelResult getLocationLevelResult(int levelIndex) const;
    void setLevelResult(int levelIndex, LevelResult result);
    int lastPlayedLevelIndex() const { return _lastPlayedLevelIndex; }
    LevelResult lastPlayedLevelResult() const { return _lastPlayedLevelResult; }

    // A tournament's leaderboard. Dialogs load it anew each time they open.

    const std::string& lbId() const { return _lbId; }
    /// Takes the "response" of "event.leaderBoard". The player's earlier entry stays when the new list lacks it.
    void updateLeaderboardData(const Value& response, std::string_view currentSocialID);
    const std::vector<EventLeaderboardUser>& leaderboardUsers() const { return _leaderboardUsers; }
    const std::optional<EventLeaderboardUser>& leaderboardMe() const { return _leaderboardMe; }

    /// It is newer than the last event that the player has seen.
    bool isNew = false;
    /// The map has queued the reward dialog of this completed event.
    bool rewardDialogStacked = false;

private:
    Ref<net::Method> makeCompleteCommand() override;

    int64_t _endTime = 0;
    std::string _lbId;
    std::vector<EventLeaderboardUser> _leaderboardUsers;
    std::optional<EventLeaderboardUser> _leaderboardMe;
    int _lastPlayedLevelIndex = 0;
    LevelResult _lastPlayedLevelResult = LevelResult::None;
};

}  // namespace game::player
