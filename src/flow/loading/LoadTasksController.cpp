/*
 * Works through the load tasks in the order they were added, starting each one after the one
 * before is done. runTasks() loops over tasks that complete inside load(); for one that waits it
 * returns, and onTaskComplete() calls it again later. Both share _currentTask, and _isInsideLoad
 * tells the handler whether the loop is still on the stack.
 */
#include "flow/loading/LoadTasksController.h"

#include "platform/util/Cc.h"

namespace game::flow {

namespace {

void logTask(std::string_view step, const AbstractLoadTask& task) {
    Cc::logch("LoadTasksController", std::string(step) + " " + task.className());
}

}  // namespace

void LoadTasksController::startLoad() {
    if (std::exchange(_started, true)) {
        return;
    }
    Cc::logch("LoadTasksController", "started");
    runTasks();
}

/// Runs tasks until one has to wait.
void LoadTasksController::runTasks() {
    const Ref<Object> keptAlive = shared_from_this();  // a task can abandon the load
    while (!_isDisposed && _currentTask < _tasks.size()) {
        const Ref<AbstractLoadTask> task = _tasks[_currentTask];
        logTask("Try start", *task);
        if (task->completed()) {
            logTask("Skipped", *task);
            ++_currentTask;
            continue;
        }
        logTask("Started", *task);
        task->addEventListener(events::Event::PROGRESS, {this, &LoadTasksController::onTaskProgress});
        task->addEventListener(events::Event::COMPLETE, {this, &LoadTasksController::onTaskComplete});
        // A COMPLETE that comes while this is set only moves the index on, and the loop continues.
        // Otherwise instant tasks would nest one runTasks() in another.
        _isInsideLoad = true;
        task->load();
        _isInsideLoad = false;
        if (!task->completed()) {
            return;
        }
    }
    if (!_isDisposed) {
        _completed = true;
        dispatchEvent(events::Event(events::Event::COMPLETE));
    }
}

void LoadTasksController::onTaskComplete(events::Event& /*event*/) {
    AbstractLoadTask& task = *_tasks[_currentTask++];
    logTask("completeLoad", task);
    task.dispose();
    if (!_isInsideLoad) {
        runTasks();
    }
}

double LoadTasksController::progress() const {
    double total = 0;
    double done = 0;
    for (const Ref<AbstractLoadTask>& task : _tasks) {
        total += task->percents();
        // Weights needn't add up to 1. With 0.3 done and 0.1 half done, the result is 0.35 / 0.4 =
        // 0.875.
        done += task->percents() * task->progress();
    }
    return total > 0 ? done / total : 0;
}

void LoadTasksController::dispose() {
    _isDisposed = true;
    for (const Ref<AbstractLoadTask>& task : _tasks) {
        task->dispose();
    }
}

}  // namespace game::flow
