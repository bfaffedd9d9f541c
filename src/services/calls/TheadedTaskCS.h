#pragma once

#include <functional>

#include "platform/engine/Task.h"
#include "platform/engine/Work.h"
#include "platform/events/EventDispatcher.h"

namespace game::services {

/// Runs work on a thread of its own, so that no frame waits for it. Dispatches "complete" on the main thread in a later
/// frame, also when the work has failed, which is logged.
class TheadedTaskCS : public events::EventDispatcher {
public:
    /// The work must not touch what belongs to the main thread. Call only once for each object; its destructor waits
    /// for the work.
    void run(std::function<void()> task);

    /// Whether the work has returned. From then on all that it wrote can be read.
    bool isDone() const;

private:
    engine::Task checkFinish();

    engine::Work<void> _work;
    bool _isStarted = false;
};

}  // namespace game::services
