/*
 * Decides when the player's live events start, expire and count as new, and builds the local
 * answers to their requests. parse() hooks it up to the ticker and the triggers; from then on each
 * second ends what is over, starts what is due and closes tournaments. sendStart() turns a
 * definition into a queued GameEventStart, and the turbo methods turn requests into records that
 * go to LocalUserProcessor and into a response. Two pieces of state are shared: the cached
 * calendar, which is dropped when events are updated or started, and the last seen run id in
 * LocalData, which decides what is new.
 */
#include "player/events/GameEventsManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/commands/EventCommands.h"
#include "player/config/GameConfig.h"
#include "player/events/PiggyBankEventController.h"
#include "player/events/eventCalendar.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/time/TimeUtil.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/UserEvent.h"
#include "services/storage/LocalData.h"
#include "shell/Ticker.h"
#include "shell/states/StateIds.h"

namespace game::player {

namespace {

constexpr const char* LAST_SEEN_EVENT_KEY = "lastSeenUserEventId";

/// Every definition of the events' configuration is a GameEventData.
const GameEventData& asEventData(const TaskData& definition) {
    return static_cast<const GameEventData&>(definition);
}

int64_t serverSeconds() {
    return TimeUtil::instance().wholeServerSeconds();
}

// The cooldown counts from endTime(): a run that ends at 1000 with a cooldown of 300 gives 1300.
int64_t endOfCooldown(const UserGameEvent& finishedEvent) {
    return clampedSum(finishedEvent.endTime(), finishedEvent.eventConfig().cooldown);
}

bool isPiggyBank(const GameEventData& definition) {
    return definition.name == PiggyBankEventController::EVENT_NAME;
}

/// Only the server starts a tournament, and without one its training would lead nowhere. Only the store opens the piggy
/// bank.
bool canBePlayed(const GameEventData& definition) {
    // With a connection everything can be played. Without one, three kinds are held back:
    // tournaments, events that name a tournament to continue in, and the piggy bank.
    return net::ApiConnector::getInstance().online() ||
           !(definition.isTournamentEvent() || !definition.getParam_tournamentEvent().empty() ||
             isPiggyBank(definition));
}

/// The piggy bank is neither shown nor ended until it can be opened.
bool waitsForConnection(const UserGameEvent& event) {
    return isPiggyBank(event.eventConfig()) && !canBePlayed(event.eventConfig());
}

bool isLevelBeingPlayed() {
    return M3Repository::getInstance().getCurrentStateName() == shell::StateIds::LEVEL;
}

/// The preference that holds the end of the run that was announced last.
std::string announcementKey(const UserGameEvent& event) {
    return "announced_" + event.name();
}

// Returns the first match in the order of the list, or null. The result is a Ref of its own, so it
// outlives a temporary list.
template <class Test>
Ref<UserGameEvent> findEvent(const GameEventsManager::Events& events, Test test) {
    const auto found = std::ranges::find_if(events, test);
    return found == events.end() ? nullptr : *found;
}

}  // namespace

const TasksConfig& GameEventsManager::taskConfig() const {
    return GameConfig::instance().events;
}

Ref<UserTask> GameEventsManager::createUserItem(const Ref<TaskData>& definition) {
    return make<UserGameEvent>(*this, std::static_pointer_cast<GameEventData>(definition));
}

// The progress check comes last because it needs the records: events that ran out while the game
// was closed are dealt with at once, without waiting for the first tick.
void GameEventsManager::parse(const Value& events) {
    shell::Ticker::getInstance().addListenerSec1({this, &GameEventsManager::onTimerEachSecondTick});
    TriggerManager::getInstance().addEventListener(TriggerEvent::TRIGGER, {this, &GameEventsManager::onTrigger});
    TasksManager::parse(events);
    checkAllProgress();
}

void GameEventsManager::updateData(const Value& events) {
    TasksManager::updateData(events);
    checkNewEvents(true);
    // The calendar depends on how and when the last runs ended, which the new records may have
    // changed.
    _gameEventsCache.reset();
}

void GameEventsManager::createOrUpdateTask(const Value& record) {
    TasksManager::createOrUpdateTask(record);
    // A record that left no task behind is not reported, so listeners of EVENT_UPDATED can look
    // the event up by the name they get.
    if (getTask(record["name"].asString())) {
        dispatchEvent(UserEvent(UserEvent::EVENT_UPDATED, Value::list({Value(record["name"])})));
    }
}

// Queries.

Ref<UserGameEvent> GameEventsManager::getEvent(std::string_view name) const {
    return std::static_pointer_cast<UserGameEvent>(getTask(name));
}

GameEventsManager::Events GameEventsManager::allEvents() const {
    Events all;
    for (const Ref<UserTask>& task : getAllTasks()) {
        all.push_back(std::static_pointer_cast<UserGameEvent>(task));
    }
    return all;
}

// A run whose time is over stays in this list until it is finished; checkExpired() and
// checkTournamentEventsToFinish() find their candidates here by a negative timeLeft().
GameEventsManager::Events GameEventsManager::getActiveEvents() const {
    Events active = allEvents();
    std::erase_if(active,
                  [](const Ref<UserGameEvent>& event) { return !event->isActive() || waitsForConnection(*event); });
    quickSort(active, by(&UserGameEvent::timeLeft));
    return active;
}

GameEventsManager::Events GameEventsManager::getCompletedEvents() const {
    Events completed = allEvents();
    std::erase_if(completed, [](const Ref<UserGameEvent>& event) { return !event->completed() || event->finished(); });
    return completed;
}

// onlyActive skips finished runs and nothing else, so a run that is scheduled but hasn't begun
// still matches. An event without a "location" parameter counts as location 0.
Ref<UserGameEvent> GameEventsManager::getLocationEventByLocationId(int locationId, bool onlyActive) const {
    return findEvent(allEvents(), [&](const Ref<UserGameEvent>& event) {
        return event->eventConfig().getParam_location() == locationId && !(onlyActive && event->finished());
    });
}

// The link is stored on the other side: the training names its tournament in "tournamentEvent", so
// all events are searched for that name. A finished training is found too.
Ref<UserGameEvent> GameEventsManager::getParentIndividualEvent(const TaskData& tournament) const {
    return findEvent(allEvents(), [&](const Ref<UserGameEvent>& event) {
        return event->eventConfig().getParam_tournamentEvent() == tournament.name;
    });
}

// A maximumStartTime of 0 means no bound, and a limit of 0 means no limit. The cache holds the
// calendar only; whatever depends on the arguments or on the player's present state is filtered
// from a copy on each call.
GameEventsManager::Definitions GameEventsManager::getComingSoonEvents(int64_t maximumStartTime, bool checkRequirements,
                                                                      size_t limit) {
    if (!_gameEventsCache) {
        _gameEventsCache = findWeeklyEvents();
    }
    Definitions coming = *_gameEventsCache;
    std::erase_if(coming, [&](const Ref<GameEventData>& definition) {
        const Ref<UserTask> event = getTask(definition->name);
        // An event whose run isn't finished is not coming soon, even if its next weekday is near.
        return (event && !event->finished()) || !canBePlayed(*definition) ||
               (checkRequirements &&
                !GlobalChecker::instance().check(definition->getRequirmentsExcludingDayOfWeek())) ||
               (maximumStartTime != 0 && definition->nextStartTime > maximumStartTime);
    });
    // findWeeklyEvents() has sorted the list by start time, so the limit must cut it after the
    // filters, or hidden events would use up places.
    if (limit > 0 && coming.size() > limit) {
        coming.resize(limit);
    }
    return coming;
}

// Only definitions with a weekday requirement and no trigger get into the calendar, because a
// trigger can't be foreseen. The start that is found is written into the shared definition, where
// timeRemainTillNextStart() reads it.
GameEventsManager::Definitions GameEventsManager::findWeeklyEvents() const {
    Definitions weekly;
    for (const Ref<TaskData>& task : taskConfig().taskArray()) {
        const auto definition = std::static_pointer_cast<GameEventData>(task);
        if (definition->dateEnd > 0 && serverSeconds() >= definition->dateEnd) {
            Cc::logch(CHANNEL, fmt::format("{} is not active since dateEnd ({})", task->name, definition->dateEnd));
        } else if (!isAvailableRewardsStart(*task)) {
            Cc::logch(CHANNEL, task->name + " is not completes rewards.START requirements");
        } else if (task->requirements.getByType(GlobalRequirementItem::DAY_OF_WEEK) && !task->hasTrigger()) {
            // A cooldown that ended weeks ago must not put the next start into the past.
            const Ref<UserGameEvent> last = getEvent(task->name);
            // At 5000, a cooldown that ends at 5600 makes the search begin at 5600, and one that
            // ended at 3000 makes it begin at 5000. Without a finished run the 0 leaves the
            // present time.
            const int64_t earliest =
                std::max(serverSeconds(), last && last->finished() ? endOfCooldown(*last) : int64_t{0});
            if (const std::optional<int64_t> start = calcEventNextStartTimeUnixTimeSeconds(*definition, earliest)) {
                definition->nextStartTime = *start;
                weekly.push_back(definition);
            }
        }
    }
    quickSort(weekly, by(&GameEventData::nextStartTime));
    return weekly;
}

// With doUpdate false this only asks and leaves the isNew flags alone. The loop doesn't stop at
// the first new event, since each flag has to be set or cleared.
bool GameEventsManager::checkNewEvents(bool doUpdate) {
    const int lastSeenId = getLastUserEventId();
    bool anyNew = false;
    for (const Ref<UserGameEvent>& event : allEvents()) {
        const bool isNew = event->isActive() && !waitsForConnection(*event) && event->id() > lastSeenId;
        anyNew = anyNew || isNew;
        if (doUpdate) {
            event->isNew = isNew;
        }
    }
    return anyNew;
}

int GameEventsManager::getLastUserEventId() const {
    return services::LocalData::getInstance().getInt(LAST_SEEN_EVENT_KEY);
}

// Makes an id for a run that is started locally. It has to be above the last seen id, or
// checkNewEvents() would not count the run as new.
int GameEventsManager::idOfRun(const GameEventStart& start) const {
    // Without a start time the begin is worked out from the end: an end at 10000 and a duration of
    // 600 give 9400. With neither, the run begins now.
    const int64_t begin = start.startTime > 0 ? start.startTime
                          : start.endTime > 0 ? start.endTime - start.duration
                                              : serverSeconds();
    // Whole minutes keep the id within an int: a begin at 1700000000 gives 28333333. If that id
    // was already seen, the run gets 28333334.
    return std::max(clampedSum(getLastUserEventId(), 1), static_cast<int>(begin / 60));
}

// The flags are worked out again at once, so events up to this id stop being new.
void GameEventsManager::updateLastSeenUserEventId(int id) {
    services::LocalData::getInstance().setInt(LAST_SEEN_EVENT_KEY, id);
    checkNewEvents(true);
}

// The stored value is the end of the announced run, not just a mark, so a later run of the same
// event with another end is announced again.
bool GameEventsManager::isUnannounced(const UserGameEvent& event) const {
    return event.isActive() && event.id() > getLastUserEventId() && !event.eventConfig().isParamSet("silent") &&
           services::LocalData::getInstance().getString(announcementKey(event)) != std::to_string(event.endTime());
}

// Marks the event as announced before returning it, so a caller gets each run once and has to show
// it. Runs with an hour or less left are passed over and not marked.
Ref<UserGameEvent> GameEventsManager::takeUnannounced() {
    constexpr int LEAST_TIME_LEFT = 3600;
    checkNewEvents(true);  // a tournament that was scheduled ahead may have begun
    const Ref<UserGameEvent> found = findEvent(getActiveEvents(), [&](const Ref<UserGameEvent>& event) {
        return event->timeLeft() > LEAST_TIME_LEFT && isUnannounced(*event);
    });
    if (found) {
        services::LocalData::getInstance().setString(announcementKey(*found), std::to_string(found->endTime()));
    }
    return found;
}

// Expiry.

void GameEventsManager::onTimerEachSecondTick(float) {
    checkExpired();
    checkStart(true);
    checkTournamentEventsToFinish();
}

void GameEventsManager::checkAllProgress() {
    checkExpired();
    checkStart(true);
    checkUnfinishedTasks();
}

/// An event that ends later than one that begins now was started while the device's clock was ahead, or the clock is
/// behind now.
bool GameEventsManager::endsTooLate(const UserGameEvent& event) {
    // With a duration of 3600, a run with 3660 seconds left is still accepted, and one with 3661
    // ends too late.
    constexpr int64_t TOLERANCE = 60;  // seconds
    return event.timeLeft() > clampedSum(event.eventConfig().duration, TOLERANCE);
}

void GameEventsManager::shortenEventsOfTheFuture() {
    for (const Ref<UserGameEvent>& event : allEvents()) {
        const GameEventData& definition = event->eventConfig();
        // An event with duration 0 has no end to compare with, and a tournament scheduled ahead
        // rightly has more time left than its duration.
        if (definition.duration > 0 && !definition.isTournamentEvent() && endsTooLate(*event)) {
            // A running event gets a full duration from now: at 5000 with a duration of 600 it
            // ends at 5600. A finished one ends now, so its cooldown doesn't count from a date in
            // the future.
            event->setEndTime(event->finished() ? serverSeconds() : clampedSum(serverSeconds(), definition.duration));
            LocalUserProcessor::instance().updateEvent(event->toDictionary());
        }
    }
}

/// An event fails when its time is over. One that has time left was judged while the device's clock was ahead.
void GameEventsManager::resumeEventsThatFailedEarly() {
    for (const Ref<UserGameEvent>& event : allEvents()) {
        // A failed run that ends too late is not resumed. shortenEventsOfTheFuture() moves its end
        // to now instead, and with no time left it stays failed.
        if (event->status() == UserTask::FAILED && event->timeLeft() > 0 && !endsTooLate(*event)) {
            event->undoFinish();
            LocalUserProcessor::instance().updateEvent(event->toDictionary());
        }
    }
}

// The two corrections for a wrong clock run first, so that the loop judges events by repaired end
// times.
void GameEventsManager::checkExpired() {
    resumeEventsThatFailedEarly();
    shortenEventsOfTheFuture();
    for (const Ref<UserGameEvent>& event : getActiveEvents()) {
        const GameEventData& definition = event->eventConfig();
        // The counters decide, because reading a record clears the event's completed flag.
        const bool rewardWaits = event->areCountersCompleted() && !definition.getParam_keepCounters();
        // The level in play may still bring the missing progress. Once the player has left it, the
        // next tick judges the event again.
        const bool levelMayStillCount = definition.isLevelOfLocation() && isLevelBeingPlayed();
        // The comparison is strict, so an event with exactly 0 seconds left still runs.
        // Tournaments are left to checkTournamentEventsToFinish(), which completes them for
        // players who took part.
        if (event->timeLeft() < 0 && !definition.isTournamentEvent() && !rewardWaits && !levelMayStillCount) {
            event->sendFailed();
        }
    }
}

// Waits while a level is being played, so that its result can still count for the tournament.
void GameEventsManager::checkTournamentEventsToFinish() {
    if (isLevelBeingPlayed()) {
        return;
    }
    for (const Ref<UserGameEvent>& event : getActiveEvents()) {
        // Skipping completed events keeps the result from being announced again on each tick.
        if (!event->eventConfig().isTournamentEvent() || event->completed() || event->timeLeft() >= 0) {
            continue;
        }
        if (event->countCurrent() == 0) {  // who took no part has no prize to hear of
            event->sendFailed();
        } else {
            // A tournament is completed by its end, whatever its counters have reached, because
            // the reward depends on the place and not on a goal.
            event->doComplete();
            dispatchTaskEvent(UserEvent::TASK_COMPLETED, *event);
        }
    }
}

// Starting.

void GameEventsManager::onTrigger(TriggerEvent& event) {
    for (const Ref<TaskData>& definition : taskConfig().taskArray()) {
        if (asEventData(*definition).trigger.match(event.trigger, event.value) && availableStartTask(*definition)) {
            sendStart(*definition);
        }
    }
}

// An event with a trigger is never started again from here, which keeps it to one run. The others
// may start in the very second in which their cooldown ends.
bool GameEventsManager::availableReStartTask(const UserTask& task) const {
    return task.finished() && !task.config->hasTrigger() &&
           serverSeconds() >= endOfCooldown(static_cast<const UserGameEvent&>(task));
}

bool GameEventsManager::availableStartByTime(const TaskData& task) const {
    const GameEventData& definition = asEventData(task);
    // A duration of 0 means no end, so it must not be taken for a window that has no time left.
    const bool windowHasPassed = definition.duration != 0 && calcDurationForEvent(definition) <= 0;
    // Both dates are included: with a dateEnd of 2000 an event can start at 2000 but not at 2001.
    // A dateBegin of 0 is passed at any time.
    return serverSeconds() >= definition.dateBegin &&
           (definition.dateEnd < 1 || serverSeconds() <= definition.dateEnd) && !windowHasPassed;
}

bool GameEventsManager::checkRequirementsToStart(const TaskData& task) const {
    const GameEventData& definition = asEventData(task);
    if (!canBePlayed(definition)) {
        return false;
    }
    if (!definition.isTournamentEvent()) {
        return TasksManager::checkRequirementsToStart(task);
    }
    // A tournament is scheduled ahead of its day.
    return GlobalChecker::instance().check(definition.getRequirmentsExcludingDayOfWeek()) &&
           findNextStart(definition, serverSeconds());
}

void GameEventsManager::sendStart(const TaskData& definition) {
    sendStart(asEventData(definition), false);
}

void GameEventsManager::sendStart(const GameEventData& definition, bool forceClearCounter, const Value& counters) {
    // Once this run exists, the calendar worked out before no longer holds.
    _gameEventsCache.reset();
    GameEventStart start{.name = definition.name,
                         .duration = calcDurationForEvent(definition),
                         .keepCounters = definition.getParam_keepCounters() && !forceClearCounter,
                         .counters = Value(counters)};
    if (definition.isTournamentEvent()) {
        // If the calendar finds no start, 0 remains, which stands for a start at once.
        start.startTime = calcEventNextStartTimeUnixTimeSeconds(definition, serverSeconds()).value_or(0);
        // The counters of the training replace the ones passed in, so the tournament begins with
        // the points made there.
        if (const Ref<UserGameEvent> individual = getParentIndividualEvent(definition)) {
            start.counters = individual->getCountersData();
        }
    }
    // A start at 10000 with a duration of 600 ends at 10600; without a start time the end counts
    // from now. With no duration endTime stays 0, which means no end.
    if (start.duration > 0) {
        start.endTime = clampedSum(start.startTime > 0 ? start.startTime : serverSeconds(), start.duration);
    }
    queueStart(definition.name, make<MethodEventStart>(std::move(start)));
}

// Local answers.

Value GameEventsManager::turboStart(const GameEventStart& start) {
    const Ref<GameEventData> definition = GameConfig::instance().events.getEventByName(start.name);
    if (!definition || definition->isTournamentEvent()) {
        return {};
    }
    // Fills in an end only when the request has none although the definition limits the run. An
    // endless event keeps its 0.
    const bool needsEnd = start.endTime == 0 && definition->duration > 0;
    Value record = Value::map({{"id", idOfRun(start)},
                               {"name", start.name},
                               {"isFinished", false},
                               {"endTime", needsEnd ? clampedSum(serverSeconds(), start.duration) : start.endTime},
                               {"startTime", start.startTime},
                               {"status", nullptr}});
    // Without keepCounters the run begins with the requested values, or with an empty list if
    // there are none. With it the last run's counters are copied; if there was no last run, the
    // record has no "counters" at all.
    if (!start.keepCounters) {
        record.set("counters", start.counters.isNull() ? Value::list() : Value(start.counters));
    } else if (const Ref<UserTask> last = getTask(start.name)) {
        record.set("counters", last->getCountersData());
    }
    RewardManager::getInstance().processDrop(definition->reward, RewardAction::START);

    Value response = makeEventReposense(Value::list({record}));
    if (definition->isLevelOfLocation()) {
        const auto location = match3::LocationManager::getInstance().getLocationById(definition->getParam_location());
        // The isEvent check keeps a location of the normal map from being cleared by a wrong
        // "location" parameter. An event's own location is cleared so that the new run begins
        // without the old levels.
        if (location->exist && location->isEvent) {
            if (const Value levels = M3LocalLevelsProcessor::instance().clearEventLocation(*location);
                levels.size() > 0) {
                response.set("levels", levels);
            }
        }
    }
    return response;
}

// The answer has a second record when the event is the training of a tournament that hasn't begun,
// so both are stored together.
Value GameEventsManager::turboProgress(const UserGameEvent& event) {
    Value records = Value::list({event.toDictionary()});
    if (const Value tournament = progressOfTournamentAhead(event); !tournament.isNull()) {
        records.append(tournament);
    }
    return makeEventReposense(records);
}

/// A tournament is scheduled days ahead, and begins with all points that its training has brought until then.
Value GameEventsManager::progressOfTournamentAhead(const UserGameEvent& training) const {
    const Ref<UserGameEvent> tournament = getEvent(training.eventConfig().getParam_tournamentEvent());
    // Once the tournament is active it counts for itself, and a copy of the training's counters
    // would overwrite its points.
    if (!tournament || tournament->finished() || tournament->isActive()) {
        return {};
    }
    Value record = tournament->toDictionary();
    record.set("counters", training.getCountersData());
    return record;
}

// Only a completed event pays its reward; a failed one is just recorded as finished.
Value GameEventsManager::turboFinish(const UserGameEvent& event) {
    if (event.status() == UserTask::COMPLETED) {
        CompareDictionary rank;
        if (event.eventConfig().isTournamentEvent()) {
            // The prize depends on the rank. While the player's leaderboard entry is missing the
            // result is null, and the event is neither paid nor marked as finished.
            if (!event.leaderboardMe()) {
                return {};
            }
            rank = event.leaderboardMe()->rank();
        }
        RewardManager::getInstance().processDrop(event.config->reward, RewardAction::FINISH, 1, rank);
    }
    Value record = event.toDictionary();
    // The event itself is const and stays as it is here; only the record says that it is finished.
    record.set("isFinished", true);
    return makeEventReposense(Value::list({record}));
}

// Each record goes to the local user data as well as into the response, so the two agree. The
// common data is added after that.
Value GameEventsManager::makeEventReposense(const Value& records) {
    Value response = Value::map({{"events", records}});
    for (const Value& record : records.items()) {
        LocalUserProcessor::instance().updateEvent(record);
    }
    LocalGameManager::getInstance().addCommonDataToEmulatedResponse(response);
    return response;
}

}  // namespace game::player
