/*
 * Listens to the repository's level events and adds what a level brought to the counters of the
 * active events. A won level goes through countFieldGoals() and then countLocationGoals(), a lost
 * one through countLocationGoals() alone, and stars, first wins and attempts arrive with an event
 * of their own. The field count also runs as a preview that changes no counter; a request without
 * a level counter gets the summary of the last win instead. When counters of an event change, the
 * task manager is told once, after the last of them.
 */
#include "player/events/M3EventsManagerModule.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/QuestEvent.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/events/GameEventsManager.h"
#include "player/user/M3User.h"

namespace game::player {

using match3::QuestEvent;

namespace {

// Levels above this number bring nothing to LEVEL_GOAL counters.
constexpr int lastMainLevel = 99999;

template <class... Args>
void logProgress(fmt::format_string<Args...> format, Args&&... args) {
    Cc::logch(GameEventsManager::CHANNEL, fmt::format(format, std::forward<Args>(args)...));
}

// The attempt number is the index: 1 gives 10 points, 2 gives 7, 3 gives 5, and 4 or more give 3.
// Zero or less gives nothing.
int pointsForAttempt(int winAttempt) {
    constexpr int points[] = {0, 10, 7, 5, 3};
    return points[std::clamp(winAttempt, 0, 4)];
}

// A loss takes no more than was won, so the counter does not drop below zero: with 5 levels done,
// a rollback of 2 costs 2 and a rollback of 8 costs 5. A negative rollback counts as 0, since it
// would otherwise add levels on a loss.
int levelsLostBy(const GameEventData& definition, int levelsDone) {
    return definition.getParam_isZeroDeathLevel()
               ? levelsDone
               : std::min(levelsDone, std::max(definition.getParam_loseRollback(), 0));
}

/// Whether the current level is the next one of the event's location.
bool isPlayedFor(const UserGameEvent& event, const UserTaskCounter& counter) {
    const int level = M3Repository::getInstance().currentLevel;
    const auto location = match3::LocationManager::getInstance().getLocationFromLevel(level, /*allowNull=*/true);
    // Levels are compared by their offset in the location: where it begins at 100, level 103
    // matches an event whose current index is 3. Without a location nothing matches.
    return location && counter.config.type == M3EventsManagerModule::LOCATION_GOAL &&
           event.eventConfig().getParam_location() == location->location &&
           event.getLocationCurrentLevelIndex() == level - location->levelBegin();
}

}  // namespace

M3EventsManagerModule::M3EventsManagerModule(GameEventsManager& manager) : M3TaskManagerModule(manager) {}

// The cast holds because the constructor takes nothing but a GameEventsManager.
const GameEventsManager& M3EventsManagerModule::events() const {
    return static_cast<const GameEventsManager&>(_taskManager);
}

void M3EventsManagerModule::construct() {
    M3TaskManagerModule::construct();
    M3Repository& repository = M3Repository::getInstance();
    repository.addEventListener(QuestEvent::PROGRESS_WON, {this, &M3EventsManagerModule::onFieldProgress});
    repository.addEventListener(QuestEvent::PROGRESS_CALCULATE_REQUEST,
                                {this, &M3EventsManagerModule::onCalculateEventsCounters});
    repository.addEventListener(QuestEvent::FAIL_LEVEL, {this, &M3EventsManagerModule::onLevelLose});
    repository.addEventListener(QuestEvent::LEVEL_WIN_STARS_RECEIVE,
                                {this, &M3EventsManagerModule::onLevelStarsCollect});
}

template <class AmountFor>
void M3EventsManagerModule::addToCounters(std::string_view logPlace, AmountFor amountFor) {
    for (const Ref<UserTask>& task : _taskManager.getActiveTasks()) {
        bool changed = false;
        for (UserTaskCounter& counter : task->counters()) {
            const int amount = amountFor(static_cast<UserGameEvent&>(*task), counter);
            if (counter.addValue(amount)) {
                changed = true;
                logProgress("{} : ({}) ={} += {} = {}", logPlace, task->name(), counter.config.name, amount,
                            counter.value);
            }
        }
        // Waits until all counters of the event have their new values, so that the check runs once
        // and sees them together.
        if (changed) {
            _taskManager.checkProgress(*task, true);
        }
    }
}

void M3EventsManagerModule::onFieldProgress(events::Event& event) {
    if (const auto counter = event.data().asObject<match3::LevelCounter>()) {
        // What is applied is the difference that _growth yields, not the full counter. The summary
        // is kept for later requests that bring no counter of their own.
        _winEventsGoalsProgress = countFieldGoals(*_growth.takeDifference(*counter), Counting::Apply);
        countLocationGoals(true);
    }
}

void M3EventsManagerModule::onCalculateEventsCounters(events::Event& event) {
    const auto counter = event.data().asObject<match3::LevelCounter>();
    const auto progress = counter ? countFieldGoals(*counter, Counting::Preview) : _winEventsGoalsProgress;
    // Levels at stake go only into a fresh preview; the stored summary stays as the win left it.
    if (counter) {
        addLevelsAtStake(*progress);
    }
    M3Repository::getInstance().dispatchEvent(QuestEvent(QuestEvent::PROGRESS_CALCULATE_RESPONSE, progress));
}

Ref<M3EventsGoalProgress> M3EventsManagerModule::countFieldGoals(const match3::LevelCounter& levelCounter,
                                                                 Counting counting) {
    const int level = M3Repository::getInstance().currentLevel;
    const int lastLevel = M3User::instance().findLastLevel();
    logProgress("{}() :: currentLevel={}, User.LastLevel={}, useMiltiplayer={}",
                counting == Counting::Apply ? "onFieldProgress" : "onCalculateEventsCounters", level, lastLevel,
                level == lastLevel);

    const Ref<M3EventsGoalProgress> progress = make<M3EventsGoalProgress>();
    for (const Ref<UserTask>& task : _taskManager.getActiveTasks()) {
        // Nobody is warned of losing what he hasn't heard of.
        if (counting == Counting::Preview && events().isUnannounced(static_cast<UserGameEvent&>(*task))) {
            continue;
        }
        // The event's multiplier applies only on the player's newest level: there, 12 collected
        // with a multiplier of 3 give 36, on other levels 12.
        const int multiplier =
            level == lastLevel ? static_cast<UserGameEvent&>(*task).eventConfig().getParam_multiplier() : 1;
        bool changed = false;
        for (UserTaskCounter& counter : task->counters()) {
            const int collected = levelCounter.getValue(counter.config.name);
            if (counter.config.type != FIELD_GOAL || collected < 1 || counter.completed()) {
                continue;
            }
            // Multiplied as double, since the product of two ints may exceed the range of int.
            const int amount = toInt(static_cast<double>(collected) * multiplier);
            if (counting == Counting::Apply && counter.addValue(amount)) {
                changed = true;
            }
            // Comes after addValue(), so that a counter copied while applying already includes the
            // gain, whereas a preview copies the unchanged one. The amount is listed even if
            // addValue() reports no change.
            progress->add(task, counter, amount);
            logProgress("eventsGoalsProgress : ({}) ={} += {} = {} (multiplier={})", task->name(), counter.config.name,
                        amount, counter.value, multiplier);
        }
        if (changed) {
            _taskManager.checkProgress(*task, true);
        }
    }
    return progress;
}

void M3EventsManagerModule::onLevelLose(events::Event&) {
    logProgress("onLevelLose() :: currentLevel={}", M3Repository::getInstance().currentLevel);
    countLocationGoals(false);
}

/// Won levels count for a warning like things that the current level has gathered: a loss takes both.
void M3EventsManagerModule::addLevelsAtStake(M3EventsGoalProgress& progress) const {
    for (const Ref<UserTask>& task : _taskManager.getActiveTasks()) {
        const auto& event = static_cast<const UserGameEvent&>(*task);
        for (const UserTaskCounter& counter : task->counters()) {
            // The same rule as for a real loss, so the warning matches what
            // countLocationGoals(false) would take.
            const int lost = isPlayedFor(event, counter) ? levelsLostBy(event.eventConfig(), counter.value) : 0;
            if (lost > 0) {
                progress.add(task, counter, lost);
            }
        }
    }
}

void M3EventsManagerModule::countLocationGoals(bool isWin) {
    addToCounters("checkLocationOrLevelEventsOnLevelWin", [&](UserGameEvent& event, const UserTaskCounter& counter) {
        if (!isPlayedFor(event, counter)) {
            return 0;
        }
        // addToCounters() applies the amount only after this function returns, so the index still
        // names the level just played.
        event.setLevelResult(event.getLocationCurrentLevelIndex(),
                             isWin ? UserGameEvent::LevelResult::Won : UserGameEvent::LevelResult::Lost);
        return isWin ? 1 : -levelsLostBy(event.eventConfig(), counter.value);
    });
}

void M3EventsManagerModule::onLevelStarsCollect(events::Event& event) {
    const int newStars = event.data()["newStars"].asInt();
    const int winAttempt = event.data()["winAttempt"].asInt();
    const int level = event.data()["level"].asInt();
    const bool isNewMainLevel = event.data()["firstWin"].asBool() && level <= lastMainLevel;
    logProgress("onLevelStarsCollect() :: level={}, newStars={}, winAttempt={}", level, newStars, winAttempt);
    // The goal type alone picks the amount; counters of the types fed elsewhere get 0.
    addToCounters("onLevelStarsCollect", [&](const UserGameEvent&, const UserTaskCounter& counter) {
        const std::string& type = counter.config.type;
        return type == STARS_GOAL           ? newStars
               : type == LEVEL_GOAL         ? (isNewMainLevel ? 1 : 0)
               : type == LEVEL_ATTEMPT_GOAL ? pointsForAttempt(winAttempt)
                                            : 0;
    });
}

}  // namespace game::player
