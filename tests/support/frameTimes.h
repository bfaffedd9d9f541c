#pragma once

#include <cstdlib>
#include <ctime>
#include <functional>
#include <vector>

#include "tests/support/Player.h"

namespace game::test {

/// The processor's time that the calling thread has used.
inline double threadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

/// Runs frames until the condition holds. Returns the seconds that each took.
inline std::vector<double> timeFramesUntil(Player& player, const std::function<bool()>& condition) {
    std::vector<double> frames;
    while (!condition()) {
        const double start = threadSeconds();
        player.frames();
        frames.push_back(threadSeconds() - start);
    }
    return frames;
}

inline std::vector<double> timeFrames(Player& player, int count) {
    return timeFramesUntil(player, [&] { return count-- == 0; });
}

/// The seconds of an average frame while a finger goes up and down the screen.
inline double averageScrollingFrame(Player& player) {
    constexpr int FRAMES = 300;
    const double start = threadSeconds();
    for (int frame = 0; frame < FRAMES; ++frame) {
        player.touch({600, 100 + 4 * static_cast<float>(std::abs(frame % 100 - 50))});  // takes one frame
    }
    const double average = (threadSeconds() - start) / FRAMES;
    player.lift();
    return average;
}

}  // namespace game::test
