#pragma once

#include <string>
#include <string_view>

#include "player/tasks/TaskData.h"
#include "player/triggers/EventTrigger.h"

namespace game::player {

/// The definition of a live event: a task with a calendar, a duration and free parameters. Times are in seconds, dates
/// on the server's clock.
class GameEventData : public TaskData {
public:
    explicit GameEventData(const Value& record);

    bool hasTrigger() const override { return !trigger.isEmpty(); }
    std::string getDescriptionString() const override;

    /// Its players are ranked on a leaderboard, and the reward depends on league and place.
    bool isTournamentEvent() const { return type.starts_with("tournament_"); }
    /// It is played in a map location of its own, level by level.
    bool isLevelOfLocation() const;

    /// The requirements without those about the weekday and the week.
    const GlobalRequirements& getRequirmentsExcludingDayOfWeek() const { return _requirmentsExcludingDayOfWeek; }
    int timeRemainTillNextStart() const;

    int getParam(std::string_view key, int fallback) const;
    std::string getParam(std::string_view key, std::string_view fallback) const;
    /// Whether the parameter is true or a number other than 0.
    bool isParamSet(std::string_view key) const { return params[key].asBool(params[key].asDouble() != 0); }

    int getCurrentLevelMultiplier() const { return getParam("clm", 1); }
    /// The id of the event's location.
    int getParam_location(int fallback = 0) const { return getParam("location", fallback); }
    /// The factor for board progress made on the player's newest level.
    int getParam_multiplier(int fallback = 1) const { return getParam("multiplier", fallback); }
    /// How many levels of the event's location one lost level takes back.
    int getParam_loseRollback(int fallback = 0) const { return getParam("loseRollback", fallback); }
    /// A lost level takes back all progress in the event's location.
    bool getParam_isZeroDeathLevel() const { return isParamSet("isZeroDeathLevel"); }
    /// The counters survive a restart, and being completed doesn't keep the event from expiring.
    bool getParam_keepCounters() const { return isParamSet("keepCounters"); }
    /// The tournament that continues from this event's counters.
    std::string getParam_tournamentEvent(std::string_view fallback = {}) const {
        return getParam("tournamentEvent", fallback);
    }

    EventTrigger trigger;       ///< an event with a trigger starts only when that fires, and only once
    int duration;               ///< of one run; 0 means no end
    int64_t dateBegin;          ///< no start before; 0 means no bound
    int64_t dateEnd;            ///< no start after; 0 means no bound
    int cooldown;               ///< from the end of one run to the next start
    int64_t nextStartTime = 0;  ///< worked out by GameEventsManager
    /// Besides those above, the dialogs read "imgTile", "imgMain", "league", "helpText", "tipIcon", "locationZip" and
    /// "silent".
    Value params;
    Value notif;

private:
    GlobalRequirements _requirmentsExcludingDayOfWeek;
};

}  // namespace game::player
