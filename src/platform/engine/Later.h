// A result that another thread is preparing.
#pragma once

#include <functional>

#include "platform/engine/Task.h"
#include "platform/engine/Work.h"

namespace game::engine {

/// Poll it each frame, or await it: `co_await ready(later);`
template <class T>
class Later {
public:
    /// The part of the work that must run on the main thread; take() runs it.
    using Rest = std::function<T()>;

    Later(std::launch how, std::function<Rest()> work) : _work(std::move(work), how) {}

    bool isReady() const { return _work.isReady(); }

    /// Call only once; blocks if the result isn't ready.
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
