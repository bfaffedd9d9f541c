/*
 * Passes actions between threads through a queue guarded by one mutex; an empty Action tells the
 * loop that the queue has run out.
 */
#include "shell/MainThreadHelper.h"

#include "platform/base/Log.h"

namespace game::shell {

void MainThreadHelper::call(Action action) {
    const std::lock_guard lock(_lock);
    _actions.push_back(std::move(action));
}

void MainThreadHelper::execute() {
    while (const Action action = takeFirst()) {
        log::contained("main-thread queue", action);
    }
}

// The lock ends with this method, before the action runs, so an action may itself use call().
MainThreadHelper::Action MainThreadHelper::takeFirst() {
    const std::lock_guard lock(_lock);
    if (_actions.empty()) {
        return {};
    }
    Action first = std::move(_actions.front());
    _actions.pop_front();
    return first;
}

}  // namespace game::shell
