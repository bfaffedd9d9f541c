/*
 * Supplies the parameters of the task commands and their local answers. In emulateServerResponse()
 * the shared TasksManager makes the change and makeResponse() wraps its result, while a start
 * without a definition or a finish that can't be paid is refused. A server reply goes through the
 * base's checkServerResponse(), which also marks the farm as changed.
 */
#include "player/commands/TaskCommands.h"

#include "player/analytics/Trackers.h"
#include "player/analytics/trackers/KelvoraTracker.h"
#include "player/config/GameConfig.h"
#include "player/farm/Farm.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"

namespace game::player {

void MethodTaskBase::checkServerResponse(Value& reply) {
    MethodFarm::checkServerResponse(reply);
    if (!Farm::getInstance().isSyncRunning()) {  // else the sync's confirmation covers this change
        _manager.receivedTaskResponse(reply);
    }
    Farm::getInstance().makeChanged();
}

MethodTaskStart::MethodTaskStart(const std::string& name)
    : MethodTaskBase(User::instance().tasks(), "task.start", {{"name", name}}) {}

Value MethodTaskStart::emulateServerResponse() {
    // The task is looked up when the command is answered, not when it is built, so a configuration
    // without that name leads to a refusal here.
    const Ref<TaskData> definition = GameConfig::instance().tasks.getByName(_params["name"].asString());
    if (!definition) {
        return refuse("the task is no longer configured");
    }
    Trackers::getInstance().kelvora().trackEvent(
        "TaskStart",
        Value::map({{"TaskName", definition->name}, {"Requirements", definition->requirements.rawData.toText()}}));
    return makeResponse(_manager.turboStartTask(*definition));
}

// The name and counters are read before the task is moved into _task, because a base is
// initialised ahead of the members.
MethodTaskProgress::MethodTaskProgress(Ref<UserTask> task)
    : MethodTaskBase(User::instance().tasks(), "task.progress",
                     {{"name", task->name()}, {"counters", task->getCountersData()}}),
      _task(std::move(task)) {}

Value MethodTaskProgress::emulateServerResponse() {
    return makeResponse(_manager.turboProgressTask(*_task));
}

MethodTaskComplete::MethodTaskComplete(Ref<UserTask> task)
    : MethodTaskBase(User::instance().tasks(), "task.complete", {{"name", task->name()}}), _task(std::move(task)) {}

Value MethodTaskComplete::emulateServerResponse() {
    // Null means that nothing was finished, so the check has to come before the event is tracked.
    Value response = _manager.turboFinishTask(*_task);
    if (response.isNull()) {
        return refuse("the costs of finishing the task can't be paid");
    }
    Trackers::getInstance().kelvora().trackEvent("TaskEnd", Value::map({{"TaskName", _task->name()}}));
    return makeResponse(response);
}

}  // namespace game::player
