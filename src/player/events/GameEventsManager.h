// The player's live events: tasks that start by the calendar or by a trigger, run for a while and come back.
//
// Once a second, and after every reply, the manager fails the events that have expired and starts those that are due.
// M3EventsManagerModule feeds their counters. A completed event waits until its reward dialog calls sendComplete(). A
// finished event keeps its record, which the next run renews.
#pragma once

#include <optional>
#include <vector>

#include "player/events/GameEventStart.h"
#include "player/events/UserGameEvent.h"
#include "player/tasks/TasksManager.h"

namespace game::player {

class TriggerEvent;

/// Besides the task manager's events it dispatches UserEvent::EVENT_UPDATED, with the name, for each record that it
/// reads. TASK_COMPLETED comes again whenever the record of a completed event is read.
class GameEventsManager : public TasksManager {
public:
    using Events = std::vector<Ref<UserGameEvent>>;
    using Definitions = std::vector<Ref<GameEventData>>;

    static constexpr const char* CHANNEL = "GameEvents";

    /// The first call starts the once-a-second check.
    void parse(const Value& events) override;
    void updateData(const Value& events) override;
    void checkAllProgress() override;
    const char* getSyncDomain() const override { return "events"; }

    /// Null where there is none.
    Ref<UserGameEvent> getEvent(std::string_view name) const;
    /// Sorted by the time left; one without end counts as 0. Without the piggy bank while there is no connection.
    Events getActiveEvents() const;
    /// The events whose reward waits to be claimed.
    Events getCompletedEvents() const;
    /// The first event that is played in this location, or null.
    Ref<UserGameEvent> getLocationEventByLocationId(int locationId, bool onlyActive) const;
    /// The event whose counters the tournament continues from, or null.
    Ref<UserGameEvent> getParentIndividualEvent(const TaskData& tournament) const;

    /// The weekly events that are not running, by their next start. 0 means no latest start and no limit.
    Definitions getComingSoonEvents(int64_t maximumStartTime, bool checkRequirements, size_t limit = 0);

    /// Whether a running event is newer than the last one seen. With doUpdate, each event's isNew is set too.
    bool checkNewEvents(bool doUpdate);
    int getLastUserEventId() const;
    /// The number of a run: the minute in which it begins, or one above the last number seen. The server works out the
    /// same minute, so that an event that has been seen stays seen.
    int idOfRun(const GameEventStart& start) const;
    void updateLastSeenUserEventId(int id);
    /// Whether the player has neither seen this run of the event in the list nor heard of it.
    bool isUnannounced(const UserGameEvent& event) const;
    /// An unannounced event to tell of; null for none. It counts as announced then.
    Ref<UserGameEvent> takeUnannounced();

    /// Starts a run without asking the start rules. forceClearCounter overrides the definition's "keepCounters", and
    /// the run begins with the given counters, if there are any.
    void sendStart(const GameEventData& definition, bool forceClearCounter, const Value& counters = {});
    void trigerUpdated(const UserTask& event) const { trigger("Updated", event.name()); }

    // Local answers; null where only the server can answer.

    Value turboStart(const GameEventStart& start);
    Value turboProgress(const UserGameEvent& event);
    Value turboFinish(const UserGameEvent& event);

private:
    const TasksConfig& taskConfig() const override;
    Ref<UserTask> createUserItem(const Ref<TaskData>& definition) override;
    void createOrUpdateTask(const Value& record) override;
    bool availableReStartTask(const UserTask& task) const override;
    bool availableStartByTime(const TaskData& task) const override;
    bool checkRequirementsToStart(const TaskData& task) const override;
    void sendStart(const TaskData& definition) override;
    const char* triggerPrefix() const override { return "event"; }

    void onTimerEachSecondTick(float milliseconds);
    void onTrigger(TriggerEvent& event);
    void resumeEventsThatFailedEarly();
    static bool endsTooLate(const UserGameEvent& event);
    void shortenEventsOfTheFuture();
    void checkExpired();
    void checkTournamentEventsToFinish();

    Events allEvents() const;
    Definitions findWeeklyEvents() const;
    Value progressOfTournamentAhead(const UserGameEvent& training) const;
    static Value makeEventReposense(const Value& records);

    std::optional<Definitions> _gameEventsCache;  // findWeeklyEvents(), until an event starts or changes
};

}  // namespace game::player
