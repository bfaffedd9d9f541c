/*
 * Spreads numbered pieces of work over the processor's threads, the caller's included, by letting
 * each take the next number from a shared counter. A failure doesn't stop the others.
 */
#include "tools/makeLibraries/parallelFor.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <thread>
#include <vector>

namespace game::tools {

void parallelFor(size_t count, const std::function<void(size_t)>& work) {
    std::vector<std::exception_ptr> errors(count);
    std::atomic<size_t> next = 0;
    const auto drain = [&] {
        for (size_t index = next++; index < count; index = next++) {
            try {
                work(index);
            } catch (...) {
                errors[index] = std::current_exception();
            }
        }
    };
    {
        // Joined at the end of this block, so the errors are complete when they are read. The
        // failure with the lowest index is rethrown.
        std::vector<std::jthread> helpers;
        while (helpers.size() + 1 < std::min<size_t>(count, std::thread::hardware_concurrency())) {
            helpers.emplace_back(drain);
        }
        drain();
    }
    for (const std::exception_ptr& error : errors) {
        if (error) {
            std::rethrow_exception(error);
        }
    }
}

}  // namespace game::tools
