// A result that another thread is preparing.
#pragma once

#include <functional>

#include "platform/engine/Task.h"
#include "platform/engine/Work.h"

namespace game::engine {

/// To be asked in each frame, or awaited: `co_await ready(later);`
template <class T>
class Later {
public:
    /// What the other thread leaves to the main thread is done by take().
    using Rest = std::function<T()>;

    Later(std::launch how, std::function<Rest()> work) : _work(std::move(work), how) {}

    bool isReady() const { return _work.isReady(); }

    /// Once; waits where it isn't ready.
    T take() { return _work.take()(); }

private:
    Work<Rest> _work;
};

template <class T>
Task ready(const Later<T>& later) {
    while (!later.isReady()) {
        co_await nextFrame();
    }
}

}  // namespace game::engine
