/*
 * Checks when the pacer lets frames begin, on simulated time. Each test asks nextFrame for the
 * time of the next frame, moves its own clock there, reports the beginning with begin, and adds
 * the time that the work takes. One test does so without a screen's refreshes, the other with a
 * model of a screen and its queue of waiting frames.
 */
#include <gmock/gmock.h>

#include <algorithm>
#include <cmath>
#include <vector>

#include "platform/engine/FramePacer.h"

namespace game::engine {
namespace {

using Time = FramePacer::Time;

constexpr Time START;

Time at(double seconds) {
    return START + std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(seconds));
}

double secondsOf(Time time) {
    return std::chrono::duration<double>(time - START).count();
}

TEST(FramePacer, keepsTheFrameRateAndForgetsWhatASlowFrameMissed) {
    FramePacer pacer(START, false);
    std::vector<double> begun;
    double now = 0;
    for (const double work : {0.01, 0.01, 1.0, 0.01, 0.01, 0.01}) {
        now = std::max(now, secondsOf(pacer.nextFrame(10)));
        begun.push_back(now);
        pacer.begin(at(now));
        now += work;
    }
    const auto near = [](double seconds) { return testing::DoubleNear(seconds, 1e-6); };
    // The third frame begins at 0.3 and works until 1.3, so the fourth begins at once. The frames
    // missed aren't made up for: after one more at 1.31, the pacer is back on multiples of 0.1.
    EXPECT_THAT(begun, testing::ElementsAre(near(0.1), near(0.2), near(0.3), near(1.3), near(1.31), near(1.4)));
}

/// Frames shown in a second of play on a screen that shows one at each refresh, and on which `queue` more may wait.
double framesShown(double refreshRate, size_t queue) {
    constexpr double SECONDS = 200;
    constexpr double DRAWING = 0.002;
    FramePacer pacer(START, true);
    std::vector<double> shown;  // the numbers of the refreshes
    double now = 0;
    while (now < SECONDS) {
        now = std::max(now, secondsOf(pacer.nextFrame(60)));
        pacer.begin(at(now));
        now += DRAWING;
        // A frame appears at the first refresh after it is drawn, but at least one refresh after
        // the frame before it.
        shown.push_back(std::max(std::ceil(now * refreshRate), shown.empty() ? 0 : shown.back() + 1));
        if (shown.size() > queue) {
            // A full queue blocks. With a queue of 1, the loop goes on when the frame before the
            // newest is shown; with 0, when the newest itself is.
            now = std::max(now, shown[shown.size() - 1 - queue] / refreshRate);
        }
    }
    // Only the second half counts, so the pacer has 100 s to settle.
    const auto second = static_cast<double>(std::ranges::count_if(shown, [&](double refresh) {
        return refresh / refreshRate >= SECONDS / 2 && refresh / refreshRate < SECONDS;
    }));
    return second / (SECONDS / 2);
}

TEST(FramePacer, showsAFrameAtEachRefreshOfAUsualScreenAndNoMoreOnAFasterOne) {
    for (const size_t queue : {0, 1, 2}) {
        for (const double refreshRate : {30.0, 59.94, 60.0, 60.3}) {
            // One frame more or less in 100 s makes a difference of 0.01, which the tolerance just
            // allows.
            EXPECT_NEAR(framesShown(refreshRate, queue), refreshRate, 0.011) << queue;
        }
        for (const double refreshRate : {75.0, 144.0, 240.0}) {
            EXPECT_NEAR(framesShown(refreshRate, queue), 60, 0.5) << refreshRate << " Hz, " << queue;
        }
    }
}

}  // namespace
}  // namespace game::engine
