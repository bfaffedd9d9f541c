#pragma once

#include "player/events/M3EventsGoalProgress.h"
#include "player/quests/LevelCounterGrowth.h"
#include "player/tasks/M3TaskManagerModule.h"

namespace game::player {

class GameEventsManager;

/// Turns the results of levels, which it hears as match3::QuestEvents on the repository, into progress of live events.
class M3EventsManagerModule : public M3TaskManagerModule {
public:
    // The types of the goals that it feeds.

    /// Gains the level counter that the goal names, for each won level. On the player's newest level the gain is
    /// multiplied by the event's "multiplier".
    static constexpr const char* FIELD_GOAL = "m3field";
    /// Wins of the next level in the event's own location. A loss may take levels back.
    static constexpr const char* LOCATION_GOAL = "m3location";
    /// Stars above a level's previous best.
    static constexpr const char* STARS_GOAL = "m3stars";
    /// First wins of the main levels.
    static constexpr const char* LEVEL_GOAL = "m3level";
    /// Points for a first win: 10, 7, 5 or 3, by the number of attempts that it took.
    static constexpr const char* LEVEL_ATTEMPT_GOAL = "m3levelattempt";

    explicit M3EventsManagerModule(GameEventsManager& manager);
    void construct() override;

private:
    enum class Counting { Preview, Apply };

    const GameEventsManager& events() const;
    void onFieldProgress(events::Event& event);
    void onLevelLose(events::Event& event);
    void onLevelStarsCollect(events::Event& event);
    void onCalculateEventsCounters(events::Event& event);

    Ref<M3EventsGoalProgress> countFieldGoals(const match3::LevelCounter& levelCounter, Counting counting);
    void addLevelsAtStake(M3EventsGoalProgress& progress) const;
    void countLocationGoals(bool isWin);
    /// Adds to each counter of the active events what amountFor(event, counter) says, and reports the changed events.
    template <class AmountFor>
    void addToCounters(std::string_view logPlace, AmountFor amountFor);

    LevelCounterGrowth _growth;
    Ref<M3EventsGoalProgress> _winEventsGoalsProgress = make<M3EventsGoalProgress>();
};

}  // namespace game::player
