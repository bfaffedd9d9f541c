#pragma once

#include <functional>

#include "platform/engine/Task.h"
#include "platform/engine/Work.h"
#include "platform/events/EventDispatcher.h"

namespace game::services {

/// Work on a thread of its own, so that no frame waits for it. Says "complete" on the main thread in a later frame,
/// also when the work has failed, which is logged.
class TheadedTaskCS : public events::EventDispatcher {
public:
    /// The work must not touch what belongs to the main thread. Once: each piece of work has an object of its own,
    /// which when it ends waits for the work.
    void run(std::function<void()> task);

    /// Whether the work has returned. From then on all that it wrote can be read.
    bool isDone() const;

private:
    engine::Task checkFinish();

    engine::Work<void> _work;
    bool _isStarted = false;
};

}  // namespace game::services
