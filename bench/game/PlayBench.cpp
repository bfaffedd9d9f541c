// The game as it is played, from the map into a level and back, without a graphics card.
#include <benchmark/benchmark.h>

#include <algorithm>
#include <numeric>
#include <thread>

#include "flow/StateManager.h"
#include "game/AppBase.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "platform/base/Log.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "tests/game/Walker.h"
#include "tests/support/frameTimes.h"
#include "tests/support/heap.h"

namespace game::test {
namespace {

/// A new player on the map, whose frames are timed.
class TimedGame : public RunningGame {
public:
    TimedGame() : RunningGame(&make<app::AppBase>) {
        log::setEchoed(false);
        walker.enterMap();
    }
    ~TimedGame() { log::setEchoed(true); }

    /// Plays the level, adding moves until it is won. Returns the seconds of its busiest frame.
    double win(int level) {
        walker.start(level);
        double busiest = 0;
        match3::LevelCounter& counter = *LevelPlayer::state()->getCounter();
        do {
            counter.setCounterValue("has_moves",
                                    std::max(counter.getValue("has_moves"), counter.getValue("move_count") + 10));
            busiest = std::max(busiest, std::ranges::max(timeFrames(player(), 60)));
        } while (!LevelPlayer::state()->field()->gameEnded && walker.level.move());
        walker.clearMap();
        return busiest;
    }

    /// Music is a large part of all memory, and other threads unpack it and give it back, by the real clock.
    void waitForTheMusic() {
        for (int frame = 0; frame < 180; ++frame) {
            player().frames();
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
    }

    Walker walker{*this};
};

/// The busiest frame of the first location's levels, during the second after each move.
void levelFrame(benchmark::State& state) {
    for (auto _ : state) {
        TimedGame game;
        double busiest = 0;
        for (int level = 2; level <= 15; ++level) {
            busiest = std::max(busiest, game.win(level));
        }
        state.SetIterationTime(busiest);
    }
}
BENCHMARK(levelFrame)->Name("level-frame/within 4 ms")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void mapFrame(benchmark::State& state) {
    for (auto _ : state) {
        TimedGame game;
        state.SetIterationTime(averageScrollingFrame(game.player()));
    }
}
BENCHMARK(mapFrame)->Name("map-frame/within 2 ms")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

/// All frames from the request for a level until it has started, the curtain's among them.
void switchToLevel(benchmark::State& state) {
    for (auto _ : state) {
        TimedGame game;
        player::M3Repository::getInstance().selectedLevel = "lvl2";
        flow::StateManager::getInstance().manualStateRequest(shell::StateIds::LEVEL, {});
        const std::vector<double> frames = timeFramesUntil(
            game.player(), [] { return LevelPlayer::state() && flow::StateManager::getInstance().isStateStarted(); });
        state.SetIterationTime(std::reduce(frames.begin(), frames.end()));
    }
}
BENCHMARK(switchToLevel)->Name("switch/within 150 ms")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

void memoryAfter(benchmark::State& state, int levels) {
    for (auto _ : state) {
        TimedGame game;
        for (int level = 2; level <= levels; ++level) {
            game.win(level);
        }
        game.waitForTheMusic();
        state.SetIterationTime(static_cast<double>(heapInUse()) / 1e6);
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
}  // namespace game::test
