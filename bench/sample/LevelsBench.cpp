// The game as it is played, level after level, without a graphics card.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>
#include <thread>

#include "match3/board/LevelCounter.h"
#include "tests/sample/LevelsPlayer.h"
#include "tests/support/heap.h"

namespace game::sample {
namespace {

double threadSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

/// Moves every second, whether stones still fall or not, and is given moves until it wins.
class Winner : LevelsPlayer {
public:
    Winner() {
        player().waitFor([] { return screen() != nullptr; });
    }

    void winLevel() {
        match3::LevelCounter& counter = *screen()->field().getCounter();
        while (!screen()->isOver()) {
            if (hasMove()) {
                counter.setCounterValue("has_moves",
                                        std::max(counter.getValue("has_moves"), counter.getValue("move_count") + 10));
                move();
            }
            watchForASecond();
        }
        watchForASecond();
        player().click({300, 300});
        player().waitFor([] { return !screen()->isOver(); });
    }

    /// It is half of all memory, and other threads unpack it and give it back, by the real clock.
    void waitForTheMusic() {
        for (int frame = 0; frame < 180; ++frame) {
            player().frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
    }

    /// What each took, in seconds of the processor.
    std::vector<double> frames;

private:
    void watchForASecond() {
        for (int frame = 0; frame < 60; ++frame) {
            const double start = threadSeconds();
            player().frames();
            frames.push_back(threadSeconds() - start);
        }
    }
};

/// The busiest of all frames of all levels.
void levelFrame(benchmark::State& state) {
    for (auto _ : state) {
        Winner winner;
        for (size_t level = 0; level < LevelsApp::LEVELS; ++level) {
            winner.winLevel();
        }
        state.SetIterationTime(std::ranges::max(winner.frames));
    }
}
BENCHMARK(levelFrame)->Name("level-frame/within 4 ms")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void memoryAfter(benchmark::State& state, int levels) {
    for (auto _ : state) {
        Winner winner;
        for (int level = 0; level < levels; ++level) {
            winner.winLevel();
        }
        winner.waitForTheMusic();
        winner.frames = std::vector<double>();
        state.SetIterationTime(static_cast<double>(test::heapInUse()) / 1e6);
    }
    state.SetLabel("MB");
}
BENCHMARK_CAPTURE(memoryAfter, , 20)->Name("levels")->Iterations(1)->UseManualTime()->Unit(benchmark::kSecond);
BENCHMARK_CAPTURE(memoryAfter, , 2)
    ->Name("levels/against the memory after the second")
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kSecond);

}  // namespace
}  // namespace game::sample
