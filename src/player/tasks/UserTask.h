#pragma once

#include <optional>
#include <string>
#include <vector>

#include "net/Method.h"
#include "player/tasks/UserTaskCounter.h"

namespace game::player {

class TasksManager;

/// A task that the player has started. It is active, then completed when all counters have reached their targets, then
/// finished when the reward was claimed or the task has failed.
class UserTask : public Object {
public:
    /// The statuses of a finished task.
    static constexpr const char* COMPLETED = "completed";
    static constexpr const char* FAILED = "failed";

    UserTask(TasksManager& manager, Ref<TaskData> definition);

    /// Reads the record of the server, or of a local answer. Without "counters" these keep their values.
    virtual void parse(const Value& record);
    virtual Value toDictionary() const;

    int id() const { return _id; }
    const std::string& name() const { return config->name; }
    bool completed() const { return _completed; }
    bool finished() const { return _finished; }
    /// Empty until the task is finished.
    const std::string& status() const { return _status; }
    /// Server time of the last change, in milliseconds.
    double updated() const { return _updated; }
    /// Server time from which the task is active, in seconds; 0 means at once.
    int64_t startTime() const { return _startTime; }
    /// Not finished, and not scheduled for later.
    bool isActive() const;

    /// One for each goal, in the definition's order.
    std::vector<UserTaskCounter>& counters() { return _counters; }
    const std::vector<UserTaskCounter>& counters() const { return _counters; }
    /// Null for a task without goals.
    const UserTaskCounter* firstCounter() const { return _counters.empty() ? nullptr : &_counters.front(); }
    /// What the task asks for next: the first counter that isn't completed, or null.
    const UserTaskCounter* openCounter() const;
    /// The list of the counters' values.
    Value getCountersData() const;
    bool areCountersCompleted() const;
    /// The sums over all counters. What one has beyond its target doesn't make up for another.
    int countNeed() const;
    int countCurrent() const;

    /// The first gain of the "finish" action; an empty item where there is none.
    RewardItem getRewardFinishItem() const;

    bool inProgress() const;
    bool userCanDoSomething() const;
    int speedUpPrice() const;

    void doComplete();
    void trigerComplete();

    /// Claims the reward of a completed task. The callback gets an error reply when the "finish" action has costs that
    /// the player can't pay; the task is then unfinished again.
    void sendComplete(net::ReplyCallback onComplete = {});
    void sendFailed();
    virtual void sendProgress();
    /// Takes back a finish that was refused, or came too early.
    void undoFinish();

    const Ref<TaskData> config;
    /// A counter has changed and no view has shown it yet. Until then the task counts as in progress.
    bool changedForView = false;
    /// The player can complete some counter by an action.
    bool availableToShowCompleteBtn = false;
    /// Number of local changes that the server has not confirmed.
    int sync = 0;

protected:
    virtual Ref<net::Method> makeCompleteCommand();

    TasksManager& _manager;
    bool _completed = false;

private:
    void finish(const char* status, net::ReplyCallback onComplete);

    int _id = 0;
    bool _finished = false;
    double _updated = 0;
    std::string _status;
    std::vector<UserTaskCounter> _counters;
    int64_t _startTime = 0;
    bool _isNewTask = true;
};

}  // namespace game::player
