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
    if (_work.valid()) {
        throw std::logic_error("this piece of work has been started before");
    }
    _work = std::async(std::launch::async, std::move(task)).share();
    engine::Engine::current().tasks().start(this, checkFinish());
}

bool TheadedTaskCS::isDone() const {
    return _work.valid() && _work.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

engine::Task TheadedTaskCS::checkFinish() {
    while (!isDone()) {
        co_await engine::seconds(POLL_INTERVAL);
    }
    log::message("checkFinish");
    log::contained("work on another thread", [this] { _work.get(); });
    dispatchEvent(events::Event("complete"));
}

}  // namespace game::services
