/*
 * Reports what happens in a level, from its start to a win, a loss or an exit. The constructor
 * fixes the level, its area and the player's earlier result, and the handlers combine these with
 * the board's injected counters. A handler sends design and progression events through the helpers
 * at the end, and keeps the Amplitude statistic and the session data in step. What must last from
 * one event to the next lives in the injected objects and the singletons, not in the members here.
 * The handlers that end a level close the Amplitude statistic first and then call endAttempt().
 */
#include "player/analytics/commands/AnalyticsLevelCommands.h"

#include <fmt/format.h>

#include "match3/board/LevelCounter.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/level/AmplitudeLevelStatistic.h"
#include "player/analytics/level/trackLoseReasons.h"
#include "player/analytics/session/M3SessionManagerModule.h"
#include "player/analytics/vocabulary/CategoryProgression.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/config/M3GameConfig.h"
#include "player/user/M3User.h"
#include "shell/DisplayState.h"
#include "shell/FPSCounter.h"

namespace game::player {

using shell::FPSCounter;

namespace {

// The step numbers under which a level's completion and its end are reported among the steps of its tutorial.
constexpr int TUTORIAL_STEP_COMPLETE = 98;
constexpr int TUTORIAL_STEP_END = 99;

}  // namespace

const ClassInfo& AnalyticsLevelCommands::info() {
    // The pointers listed here are filled in after construction; one left out would stay null in
    // the handlers.
    static const ClassInfo info =
        ClassInfo::of<AnalyticsLevelCommands, Object>("player.analytics.AnalyticsLevelCommands")
            .inject(&AnalyticsLevelCommands::_event)
            .inject(&AnalyticsLevelCommands::_statistics)
            .inject(&AnalyticsLevelCommands::_levelCounter)
            .inject(&AnalyticsLevelCommands::_builderDO)
            .inject(&AnalyticsLevelCommands::_amplitude);
    return info;
}

AnalyticsLevelCommands::AnalyticsLevelCommands()
    : _level(M3Repository::getInstance().currentLevel), _area(M3Analytics::areaLevel(_level)) {
    if (const Ref<UserLevel> record = M3User::instance().findLevel(_level)) {
        // A lose streak of 2 makes this the third attempt. Without a record the defaults stand:
        // attempt 1 and no stars.
        _attempt = toInt(record->loseStreak + 1.0);
        _starsBefore = record->star;
    }
}

void AnalyticsLevelCommands::levelStart() {
    Analytics& analytics = Analytics::getInstance();
    // From here on, code that goes through Analytics sees this level's statistics, including after
    // the level has ended and until the next one starts.
    analytics.levelStatistics = refTo(_statistics);

    progression("Start");
    design("Levels:Start", 1);
    Analytics::trackResource("Sink", "Virtual", "Life", "Life", 1, _area);
    _amplitude->levelStart(_level);
    // The level is entered as not won, so a session that breaks off midway has a result.
    // endAttempt() sends it again with the real outcome.
    M3SessionManagerModule::sendParamsForSessionEnd(false, _level);
    const Ref<UserLevel> record = M3User::instance().findLevel(_level);
    // A missing record is passed as no value, which keeps it apart from a record with zero
    // attempts.
    analytics.sessionProgress.setCurrentAttemptByLevel(_level, record ? std::optional(record->attempts) : std::nullopt);
}

void AnalyticsLevelCommands::levelComplete() {
    // Reads the flag and clears it in one step, so the next level isn't taken for a tutorial. The
    // local copy is needed again for the end step further down.
    const bool isTutorial = std::exchange(CategoryTutorial::getInstance().started, false);
    if (isTutorial) {
        CategoryTutorial::sendLevelEvent(_level, TUTORIAL_STEP_COMPLETE, "LevelComplete",
                                         _levelCounter->getValue("move_count"));
        if (_level == M3GameConfig::instance().tutorialConfig.lastLevelWithTutorial()) {
            FirebaseEventSender::tutorialComplete();
        }
    }
    const int stars = _amplitude->stars();
    design("Levels:StarsCount", stars);
    // A first win is reported with the number of attempts it took, a replay with the stars gained.
    // Going from 2 stars to 3 gives 1, and from 3 to 1 gives 0, since a worse result takes nothing
    // away.
    if (_starsBefore < 1) {
        design("Levels:Over:FirstTime", _attempt);
    } else {
        design("Levels:Replays:Success", std::max(stars - _starsBefore, 0));
    }
    // The split between manual and automatic seconds depends on autogame() having switched the
    // counter when the board took over.
    design("Levels:Time:Complete:Manual", FPSCounter::getInstance().seconds());
    design("Levels:Time:Complete:Auto", FPSCounter::getInstance().autoPlaySeconds());
    design("Levels:LoseStreak", _attempt);
    trackFps();
    trackFullScreen();
    trackMoves();
    design("Levels:Results:Win", scores());
    progression("Complete", scores(), _attempt);
    // Exactly one event of each pair is sent, so the two names add up to the number of wins.
    design(_statistics->boosterUsed ? "Levels:Over:Win:WithBoosters" : "Levels:Over:Win:WithoutBoosters", _attempt);
    design(_statistics->paymentUsed ? "Levels:Over:Win:WithPayment" : "Levels:Over:Win:WithoutPayment", _attempt);
    if (isTutorial) {
        CategoryTutorial::sendLevelEvent(_level, TUTORIAL_STEP_END, "LevelEnd");
    }
    addSuperCombinationEvents();
    _amplitude->levelEnd(_level, AmplitudeLevelStatistic::WIN);
    endAttempt(true);
    Analytics::getInstance().sessionProgress.setCurrentAttemptByLevel(0);
}

void AnalyticsLevelCommands::levelFail() {
    progression("Fail", scores());
    trackFps();
    trackMoves();
    design("Levels:Results:Lose", scores());
    design("Energy:LoseOne", 1);
    design(_statistics->boosterUsed ? "Levels:Over:Lose:WithBoosters" : "Levels:Over:Lose:WithoutBoosters", 1);
    design(_statistics->paymentUsed ? "Levels:Over:Lose:WithPayment" : "Levels:Over:Lose:WithoutPayment", _attempt);
    trackFullScreen();
    trackNearlyWon();
    // Stars from before mean that this was a replay, and their number is the value sent.
    if (_starsBefore > 0) {
        design("Levels:Replays:Fail", _starsBefore);
    }
    trackLoseReasons(*_levelCounter, _builderDO->requirements, _area);
    design("Levels:Time:Complete:Manual", FPSCounter::getInstance().seconds());
    addSuperCombinationEvents();
    // The flag from the event tells Amplitude whether the loss was a near miss; the call for a win
    // leaves it out.
    _amplitude->levelEnd(_level, AmplitudeLevelStatistic::LOSS, _event->data().asBool());
    endAttempt(false);
}

void AnalyticsLevelCommands::levelClose() {
    design("Energy:LoseOne", 1);
    design("Levels:Over:Exit", 1);
    // For progression an exit counts as a failure. Amplitude gets QUIT instead, so there the two
    // can be told apart.
    progression("Fail", scores());
    _amplitude->levelEnd(_level, AmplitudeLevelStatistic::QUIT, _event->data().asBool());
    endAttempt(false);
    Analytics::getInstance().sessionProgress.setCurrentAttemptByLevel(0);
}

void AnalyticsLevelCommands::boosterUse() {
    // A reference into the event's data, good for the length of this call.
    const std::string& name = _event->data().asString();
    _amplitude->boosterUse(name, _statistics->getProgressRound());
    design("Boost:Use:" + name, 1);
    Analytics::trackResource("Sink", "Virtual", "Boost", name, 1, _area);
    FirebaseEventSender::boosterUsed(_level, name);
}

void AnalyticsLevelCommands::autogame() {
    // Must happen before the automatic moves run, or their frames and seconds would be counted as
    // the player's.
    FPSCounter::getInstance().setAutoPlay(true);
    constexpr int lastTrackedLevel = 10;
    // The limit is inclusive: level 10 is still reported, level 11 is not.
    if (_builderDO->level <= lastTrackedLevel) {
        Trackers::trackAmplitude("Autogame", Value::map({{"Level", _builderDO->level}}));
    }
}

int AnalyticsLevelCommands::scores() const {
    return _levelCounter->getValue("scores");
}

void AnalyticsLevelCommands::design(std::string_view event, double value) const {
    Analytics::trackDesign(event, value, _area);
}

void AnalyticsLevelCommands::progression(std::string_view status, double value, int attemptNum) const {
    // The progression is a pair that goes from the wide to the narrow: the location's area, then
    // the level's.
    Analytics::trackProgression(status, Value::list({CategoryProgression::areaLocationByLevel(_level), _area}), value,
                                attemptNum);
}

void AnalyticsLevelCommands::trackFps() const {
    design("FPS_AVG:Levels", FPSCounter::getInstance().avgFps());
    design("FPS_AVG:Levels_Auto", FPSCounter::getInstance().autoPlayFps());
}

void AnalyticsLevelCommands::trackMoves() const {
    design("Levels:Moves:NotEffective", _statistics->moveFail);
    design("Levels:Moves:Effective", _statistics->moveOk);
}

void AnalyticsLevelCommands::trackFullScreen() const {
    if (shell::DisplayState::getInstance().isFullScreen()) {
        design("Levels:FullscreenPlaying", 1);
    }
}

void AnalyticsLevelCommands::trackNearlyWon() const {
    // Runs from the highest threshold down and stops at the first one passed, so at most one event
    // is sent. A progress of 0.85 gives "NearlyWon:80". The comparison is strict, so exactly 0.9
    // also gives 80, and 0.7 gives nothing.
    for (const int percent : {90, 80, 70}) {
        if (_statistics->progress > percent / 100.0) {
            design(fmt::format("Levels:NearlyWon:{}", percent), 1);
            return;
        }
    }
}

void AnalyticsLevelCommands::addSuperCombinationEvents() const {
    // The bonus ends the event's name and the count is its value, so three combinations of a kind
    // make one event with the value 3.
    for (const auto& [bonus, count] : _statistics->superComboAuto) {
        design("Levels:CoolDiamonds:Auto:" + bonus, count);
    }
    for (const auto& [bonus, count] : _statistics->superComboManual) {
        design("Levels:CoolDiamonds:Manual:" + bonus, count);
    }
}

void AnalyticsLevelCommands::endAttempt(bool isWon) const {
    // The second argument marks a replay, judged by the stars held before this attempt.
    Analytics::getInstance().sessionProgress.setProgressSession(isWon, _starsBefore > 0);
    M3SessionManagerModule::sendParamsForSessionEnd(isWon, _level);
}

const ClassInfo& AnalyticsGenerationCommand::info() {
    static const ClassInfo info =
        ClassInfo::of<AnalyticsGenerationCommand, Object>("player.analytics.AnalyticsGenerationCommand")
            .inject(&AnalyticsGenerationCommand::_event)
            .inject(&AnalyticsGenerationCommand::_builderDO);
    return info;
}

void AnalyticsGenerationCommand::execute() {
    // The event's text completes the name. The level comes from the builder's data, not from the
    // repository's current level as in AnalyticsLevelCommands.
    Analytics::trackDesign("Levels:GenAttempsEnd:" + _event->data().asString(), 1,
                           M3Analytics::areaLevel(_builderDO->level));
}

}  // namespace game::player
