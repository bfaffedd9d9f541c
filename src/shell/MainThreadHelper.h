#pragma once

#include <deque>
#include <functional>
#include <mutex>

namespace game::shell {

/// Runs actions from other threads on the main thread, in the order of the calls. The queue belongs to the process and
/// not to the application's context, because a thread may call at any time, also during a restart.
class MainThreadHelper {
public:
    MainThreadHelper() = delete;

    using Action = std::function<void()>;

    /// May be called from any thread.
    static void call(Action action);

    /// Runs all queued actions, including those queued meanwhile. An action that fails is reported and dropped.
    static void execute();

private:
    static Action takeFirst();

    inline static std::mutex _lock;
    inline static std::deque<Action> _actions;
};

}  // namespace game::shell
