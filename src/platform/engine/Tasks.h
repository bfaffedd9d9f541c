// The running tasks, all on the main thread.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "platform/base/Object.h"
#include "platform/engine/Task.h"

namespace game::engine {

/// A task ends by itself, when it is stopped, or with its owner; its locals are destroyed then. One that is stopped
/// while its own code runs continues to its next wait. An exception is reported and ends that task.
class Tasks {
public:
    using Id = uint64_t;  ///< never 0

    ~Tasks() { stopAll(); }

    /// The task begins with the next step(). Without an owner, a task ends only by itself or when it is stopped. Its
    /// locals may outlive the owner, so their destructors must not need it.
    Id start(Object* owner, Task task);
    void stop(Id id);
    void stopAll();
    bool isRunning(Id id) const;

    /// Called by the engine: in each frame before the game's components, and once it is drawn.
    void step(double frameTime);
    void endFrame();

private:
    struct Run {
        Id id;
        Task task;  // empty once the task has ended
        Weak<Object> owner;
        bool isOwned;
        bool isActive = false;   // its code is running
        bool isStopped = false;  // to end at its next wait
        Wait wait = {};
    };

    void resume(Run& run);
    void end(Run& run);

    std::vector<std::unique_ptr<Run>> _runs;
    Id _lastId = 0;
};

}  // namespace game::engine
