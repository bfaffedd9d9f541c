// The one way to run work on another thread.
#pragma once

#include <chrono>
#include <future>
#include <utility>

namespace game::engine {

/// A function that runs on a thread of its own, and its result. The main thread polls it once a frame. The function
/// must not touch what belongs to the main thread. Destroying unfinished work waits for it.
template <class Result>
class Work {
public:
    Work() = default;

    /// With std::launch::deferred the function runs inside take(), so that tests see the same order in each run.
    template <std::invocable Function>
    explicit Work(Function function, std::launch how = std::launch::async)
        : _result(std::async(how, std::move(function))) {}

    /// True from the start until take().
    bool isPending() const { return _result.valid(); }
    bool isReady() const {
        return isPending() && _result.wait_for(std::chrono::seconds(0)) != std::future_status::timeout;
    }

    /// Waits where the work isn't ready, and throws what the function threw.
    Result take() { return _result.get(); }

private:
    std::future<Result> _result;
};

}  // namespace game::engine
