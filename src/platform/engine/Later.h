// A result that another thread is preparing.
#pragma once

#include <chrono>
#include <functional>
#include <future>

#include "platform/engine/Task.h"

namespace game::engine {

/// To be asked in each frame, or awaited: `co_await ready(later);`
template <class T>
class Later {
public:
    /// What the other thread leaves to the main thread is done by take().
    using Rest = std::function<T()>;

    Later(std::launch how, std::function<Rest()> work) : _work(std::async(how, std::move(work))) {}

    bool isReady() const { return _work.wait_for(std::chrono::seconds(0)) != std::future_status::timeout; }

    /// Once; waits where it isn't ready.
    T take() { return _work.get()(); }

private:
    std::future<Rest> _work;
};

template <class T>
Task ready(const Later<T>& later) {
    while (!later.isReady()) {
        co_await nextFrame();
    }
}

}  // namespace game::engine
