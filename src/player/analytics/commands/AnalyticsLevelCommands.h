#pragma once

#include <string>

#include "platform/base/ClassInfo.h"
#include "platform/events/Event.h"

namespace game::match3 {
class CategoryLevels;
class LevelCounter;
struct FieldBuilderDO;
}  // namespace game::match3

namespace game::player {

class AmplitudeLevelStatistic;

/// The reports of a level's events, one method for each. M3AnalyticsExtension maps them, and each event gets a new
/// object. The level is the repository's current one. They run before the server hears of the level's end, so the
/// player's record still has the stars and attempts from before.
class AnalyticsLevelCommands : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    AnalyticsLevelCommands();

    /// Also makes this level the one whose statistics and replay the rest of the game finds.
    void levelStart();
    void levelComplete();
    /// The events of these two say whether the level was a near miss.
    void levelFail();
    void levelClose();
    /// The event has the booster's name.
    void boosterUse();
    /// The goals are met, and the board plays the remaining moves by itself. From now on, frames and seconds are
    /// counted as automatic play.
    void autogame();

private:
    int scores() const;
    void design(std::string_view event, double value) const;
    void progression(std::string_view status, double value = 0, int attemptNum = 0) const;
    void trackFps() const;
    void trackMoves() const;
    void trackFullScreen() const;
    void trackNearlyWon() const;
    void addSuperCombinationEvents() const;
    void endAttempt(bool isWon) const;

    events::Event* _event = nullptr;
    match3::CategoryLevels* _statistics = nullptr;
    match3::LevelCounter* _levelCounter = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    AmplitudeLevelStatistic* _amplitude = nullptr;

    int _level;
    std::string _area;
    /// The losses in a row before this attempt, plus one.
    int _attempt = 1;
    int _starsBefore = 0;
};

/// Reports a board that shuffling could not make playable. This can happen while the board is being built, so the
/// command asks for none of its members.
class AnalyticsGenerationCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void execute();

private:
    events::Event* _event = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
};

}  // namespace game::player
