#pragma once

#include <deque>
#include <functional>
#include <mutex>

namespace game::shell {

/// The way back from other threads: what they ask for is done on the main thread, in the order of asking. What waits
/// here outlives a restart.
class MainThreadHelper {
public:
    MainThreadHelper() = delete;

    using Action = std::function<void()>;

    /// From any thread.
    static void call(Action action);

    /// Does all that waits, also what is asked for meanwhile. An action that fails is reported and is done with.
    static void execute();

private:
    static Action takeFirst();

    inline static std::mutex _lock;
    inline static std::deque<Action> _actions;
};

}  // namespace game::shell
