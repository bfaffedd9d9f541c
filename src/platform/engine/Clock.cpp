/*
 * Adds up the frame times, and takes UTC from the system clock until a time is set.
 */
#include "platform/engine/Clock.h"

#include <chrono>
#include <cmath>

namespace game::engine {

void Clock::advance(double seconds) {
    _frameTime = seconds;
    _sinceStart += seconds;
}

int64_t Clock::utcMilliseconds() const {
    if (_drivenUtc) {
        // Set to 5000 at 2 seconds, it gives 6500 at 3.5 seconds.
        return *_drivenUtc + std::llround((_sinceStart - _drivenSince) * 1000);
    }
    const auto now = std::chrono::system_clock::now().time_since_epoch();
    return std::chrono::duration_cast<std::chrono::milliseconds>(now).count();
}

void Clock::setUtcMilliseconds(int64_t now) {
    _drivenUtc = now;
    _drivenSince = _sinceStart;
}

}  // namespace game::engine
