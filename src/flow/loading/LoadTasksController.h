#pragma once

#include <vector>

#include "flow/loading/AbstractLoadTask.h"

namespace game::flow {

/// Runs the tasks of one load one after another. It dispatches "progress" whenever a task does, and "complete" once.
class LoadTasksController : public events::EventDispatcher {
public:
    void addTask(Ref<AbstractLoadTask> task) { _tasks.push_back(std::move(task)); }
    /// A second call does nothing.
    void startLoad();
    /// The tasks' progress by their weights, from 0 to 1; 0 if none has a weight.
    double progress() const;
    bool completed() const { return _completed; }

    /// Ends the run wherever it is.
    void dispose() override;

private:
    void runTasks();
    void onTaskProgress(events::Event& event) { dispatchEvent(event); }
    void onTaskComplete(events::Event& event);

    std::vector<Ref<AbstractLoadTask>> _tasks;
    size_t _currentTask = 0;
    bool _started = false;
    bool _completed = false;
    bool _isInsideLoad = false;
    bool _isDisposed = false;
};

}  // namespace game::flow
