#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"
#include "player/user/UserLevel.h"

namespace game::player {

/// The result of the level that the player has just left. The win, lose and quit flows fill it; the map reads it to
/// play stars and openings.
class LevelResultDO {
public:
    static constexpr const char* LEVEL_WON = "level_won";
    static constexpr const char* LEVEL_FAILED = "level_failed";
    static constexpr const char* LEVEL_QUIT = "level_quit";

    /// Null when the map has dealt with the result.
    const Ref<UserLevel>& endedLevel() const { return _endedLevel; }
    void setEndedLevel(const Ref<UserLevel>& level) {
        _endedLevel = level;
        if (level) {
            lastEndedLevel = level;
            isShown = false;
        }
    }

    /// If so, there is an ended level.
    bool isWon() const { return result == LEVEL_WON && _endedLevel; }
    /// Offline a replay doesn't raise the level's count of wins, so its earlier stars are asked too.
    bool isFirstWin() const { return isWon() && !isShown && _endedLevel->completedFirstTime() && previousStar == 0; }
    /// The stars by which the level's record grew, for the map to show.
    int gainedStars() const { return _endedLevel && !isShown ? _endedLevel->star - previousStar : 0; }

    /// Takes the "response" to a won "level.end".
    void takeWin(const Value& response, int starsBefore);
    /// Takes the record of a level that was lost or given up: LEVEL_FAILED or LEVEL_QUIT.
    void takeLoss(const Value& ended, std::string_view howItEnded);

    /// Ends the map's dialog sequence. The fields of the second group below keep their values.
    void clean() {
        result.clear();
        rewardCoinsText.clear();
        openedLevel = _endedLevel = nullptr;
        coinsSale = firstQuest = locationCompleteShown = isEventLevel = goesOn = false;
    }

    /// One of the three constants above, or empty.
    std::string result;
    std::string rewardCoinsText;
    /// The level that the win opened.
    Ref<UserLevel> openedLevel;
    bool coinsSale = false;
    /// The win brought a quest while the player had none.
    bool firstQuest = false;
    bool locationCompleteShown = false;
    bool isEventLevel = false;
    /// The player has won a level of an event, or tries again after a loss: the next one is offered at once.
    bool goesOn = false;
    /// A visit of the map has shown the stars, story and announcements. They don't come a second time when the result
    /// stays for the next visit.
    bool isShown = false;

    /// The level's stars before a win, or after a loss or a quit.
    int previousStar = 0;
    Ref<UserLevel> lastEndedLevel;
    bool locationOpened = false;
    bool bonusLocationOpened = false;
    /// The key of the comic to show after the level, from the level's data; null if no level was won yet.
    Value comixEndData;

private:
    Ref<UserLevel> _endedLevel;
};

}  // namespace game::player
