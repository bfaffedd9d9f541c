/*
 * Runs coroutine tasks frame by frame. start() queues a task, step() counts down the timed waits
 * and resumes those that are due, and endFrame() resumes the ones waiting for the end of the
 * frame. Both go through resume(), which checks the owner and reports an exception. A run that
 * ends only loses its task; the next step() removes its entry.
 */
#include "platform/engine/Tasks.h"

#include <algorithm>

#include "platform/base/Log.h"

namespace game::engine {

namespace {

constexpr double ROUNDING = 1e-9;  // the sum of frame times can be a little less than the time that has passed

}  // namespace

Tasks::Id Tasks::start(Object* owner, Task task) {
    const Id id = ++_lastId;
    const Weak<Object> weakOwner = owner ? weakTo(owner) : Weak<Object>();
    Run& run = *_runs.emplace_back(std::make_unique<Run>(id, std::move(task), weakOwner, owner != nullptr));
    run.wait.resume = run.task._handle;
    // The promise points into the Run, which keeps its address on the heap while _runs grows.
    run.task._handle.promise().wait = &run.wait;
    return id;
}

void Tasks::stop(Id id) {
    const auto run = std::ranges::find(_runs, id, [](const auto& each) { return each->id; });
    if (run != _runs.end()) {
        end(**run);
    }
}

void Tasks::stopAll() {
    // The size is read anew each round, so tasks started by the destructors of a task's locals are
    // ended too.
    for (size_t i = 0; i < _runs.size(); ++i) {
        end(*_runs[i]);
    }
}

bool Tasks::isRunning(Id id) const {
    const auto run = std::ranges::find(_runs, id, [](const auto& each) { return each->id; });
    return run != _runs.end() && (*run)->task._handle && !(*run)->isStopped;
}

void Tasks::step(double frameTime) {
    // Tasks started from within a task are appended behind this count and wait for the next step.
    const size_t count = _runs.size();
    for (size_t i = 0; i < count; ++i) {
        Run& run = *_runs[i];
        if (!run.task._handle || run.wait.what == Wait::For::FrameEnd) {
            continue;
        }
        run.wait.seconds -= frameTime;
        // A wait of 1 second less ten frames of 0.1 leaves about 1.4e-16 instead of 0, and ends
        // all the same.
        if (run.wait.seconds < ROUNDING) {
            resume(run);
        }
    }
    std::erase_if(_runs, [](const auto& run) { return !run->task._handle; });
}

void Tasks::endFrame() {
    const size_t count = _runs.size();
    for (size_t i = 0; i < count; ++i) {
        if (_runs[i]->task._handle && _runs[i]->wait.what == Wait::For::FrameEnd) {
            resume(*_runs[i]);
        }
    }
}

void Tasks::resume(Run& run) {
    // The reference keeps the owner alive until the task's code returns, even if that code drops
    // the last other one.
    const Ref<Object> keptMeanwhile = run.owner.lock();
    if (run.isOwned && !keptMeanwhile) {
        end(run);
        return;
    }
    run.isActive = true;
    run.wait.resume.resume();
    run.isActive = false;

    if (run.task._handle.done()) {
        // Must come before end(), which destroys the task and the exception with it.
        log::contained("task", [&run] { run.task.rethrow(); });
    }
    if (run.isStopped || run.task._handle.done()) {
        end(run);
    }
}

void Tasks::end(Run& run) {
    if (run.isActive) {
        run.isStopped = true;
        return;
    }
    // Moving the task out first means that code called by its locals' destructors finds the run
    // already ended.
    const Task itsLocalsEndHere = std::move(run.task);
}

}  // namespace game::engine
