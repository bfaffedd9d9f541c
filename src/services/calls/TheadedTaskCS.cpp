/*
 * Hands work to another thread and watches it from an engine task, which then dispatches the
 * completion event. run() starts both; checkFinish() polls isDone() and collects the result.
 */
#include "services/calls/TheadedTaskCS.h"

#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Tasks.h"

namespace game::services {

namespace {

constexpr double POLL_INTERVAL = 0.1;  // seconds

}  // namespace

void TheadedTaskCS::run(std::function<void()> task) {
    if (std::exchange(_isStarted, true)) {
        throw std::logic_error("this piece of work has been started before");
    }
    _work = engine::Work<void>(std::move(task));
    engine::Engine::current().tasks().start(this, checkFinish());
}

bool TheadedTaskCS::isDone() const {
    // The flag is tested first because work that isn't pending counts as done, which would
    // otherwise include an object before run().
    return _isStarted && (!_work.isPending() || _work.isReady());
}

engine::Task TheadedTaskCS::checkFinish() {
    while (!isDone()) {
        co_await engine::seconds(POLL_INTERVAL);
    }
    log::message("checkFinish");
    // Failed work throws from take(); contained here, it doesn't keep the event below from being
    // dispatched.
    log::contained("work on another thread", [this] { _work.take(); });
    dispatchEvent(events::Event(events::Event::COMPLETE));
}

}  // namespace game::services
