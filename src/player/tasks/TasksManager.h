// The player's tasks.
//
// checkStart() sends "task.start" for each definition whose conditions hold. The answer's record creates a UserTask.
// checkProgress() reads its counters from the modules, reports changes and marks the task completed; the player then
// claims it with UserTask::sendComplete(). All three commands are answered on the device, by the turbo...() operations,
// and UserTask::sync counts the changes that the server has yet to confirm.
#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "platform/context/ModuleContainer.h"
#include "player/tasks/ITaskManagerModule.h"
#include "player/tasks/TasksConfig.h"
#include "player/tasks/taskFilters.h"

namespace game::player {

/// Dispatches INIT after parse(), and the UserEvents TASK_CREATED, TASK_UPDATED and TASK_COMPLETED, whose one parameter
/// is the task.
class TasksManager : public context::ModuleContainer<ITaskManagerModule> {
public:
    using Tasks = std::vector<Ref<UserTask>>;

    static constexpr const char* INIT = "init";

    void clear();
    /// Replaces all tasks by those of the list.
    virtual void parse(const Value& records);
    /// Creates or updates the tasks that the list names.
    virtual void updateData(const Value& records);
    Value toJson() const;

    // Queries.

    /// Null where there is none.
    Ref<UserTask> getTask(std::string_view name) const;
    const Tasks& getAllTasks() const { return _tasks; }
    Tasks getActiveTasks(const TaskFilter& filter = {}) const;
    /// Finished tasks count too; of two with the same time, the earlier in the list. Null where none passes.
    Ref<UserTask> getLastUpdatedTask(const TaskFilter& filter = {}) const;

    bool haveActiveEvents() const;
    /// Whether some unfinished task waits for the player.
    bool haveAvailableTasks() const;
    /// An empty status stands for any.
    bool checkTaskFinished(std::string_view name, std::string_view status = {}) const;
    bool checkTaskCompleted(std::string_view name) const;
    bool checkTaskStartedAndNotInProgress(std::string_view name) const;

    bool inProgress(const UserTask& task) const;
    bool userCanDoSomething(const UserTask& task) const;
    int speedUpPrice(const UserTask& task) const;

    // Progress.

    /// Checks the progress of every unfinished task. On the farm's screen it first starts new ones.
    virtual void checkAllProgress();
    /// With forceChanged the progress is reported even when no module has a new value.
    void checkProgress(UserTask& task, bool forceChanged = false);

    // Starting.

    /// Starts every definition that is available, but at most one order.
    void checkStart(bool noTriggersOnly = false);
    bool availableStartTask(const TaskData& definition) const;
    /// Seconds until the next order may start, counted from this order or else from the last one.
    int getRemainOrderCooldownSeconds(const UserTask* orderTask = nullptr) const;

    // Triggers; their value is the task's name.

    void trigerCreated(const std::string& name) const { trigger("Created", name); }
    void trigerComplete(const UserTask& task) const { trigger("Completed", task.name()); }
    void trigerFinished(const UserTask& task) const { trigger("Finished", task.name()); }

    // Changes that the server has not confirmed.

    /// The key of this manager's records in a "builder" map.
    virtual const char* getSyncDomain() const { return "tasks"; }
    bool needSync() const;
    /// Puts the records of the tasks with unconfirmed changes, or of all, into a sync request.
    void addSyncData(Value& data, bool full) const;
    /// Takes the "builder" map of a sync's reply.
    void makeSynced(const Value& builder);
    /// Takes the server's reply to one command, which confirms one change of each task that it names.
    void receivedTaskResponse(const Value& reply);

    // Local answers.

    Value turboStartTask(const TaskData& definition);
    Value turboProgressTask(UserTask& task);
    /// Null, and the task unfinished again, when the costs of finishing can't be paid.
    Value turboFinishTask(UserTask& task);

    // For the developers' console.

    /// Ignores all conditions.
    void _debugCheatStart(const TaskData& definition) { start(definition); }
    void _debugCheatRemoveAll() { _tasks.clear(); }

protected:
    virtual const TasksConfig& taskConfig() const;
    virtual Ref<UserTask> createUserItem(const Ref<TaskData>& definition) { return make<UserTask>(*this, definition); }
    virtual void createOrUpdateTask(const Value& record);

    virtual bool availableReStartTask(const UserTask& /*task*/) const { return false; }
    virtual bool availableStartByTime(const TaskData& /*definition*/) const { return true; }
    virtual bool checkRequirementsToStart(const TaskData& definition) const;
    static bool isAvailableRewardsStart(const TaskData& definition);
    virtual void sendStart(const TaskData& definition);
    /// Sends the start command, and keeps the definition from starting again until that is answered.
    void queueStart(const std::string& name, const Ref<net::Method>& command);

    void checkUnfinishedTasks();
    void dispatchTaskEvent(const char* type, UserTask& task);
    /// What the names of this manager's triggers begin with.
    virtual const char* triggerPrefix() const { return "task"; }
    void trigger(std::string_view happening, const std::string& name) const;

private:
    void start(const TaskData& definition);
    bool isOrderBlocked() const;
    int getUserValue(const UserTaskCounter& counter) const;
    bool updateAvaliableToComplete(UserTask& task) const;
    void confirmChanges(const Value& record, int count);
    static Value makeTaskReposense(Value record);

    Tasks _tasks;
    std::set<std::string, std::less<>> _tasksInQueue;
};

}  // namespace game::player
