#include <benchmark/benchmark.h>

#include <chrono>

#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {

/// The time for which the main thread stands still when a player with 2,000 levels has won another and is saved.
static void flushVeteran(benchmark::State& state) {
    constexpr int LEVELS = 2000;
    constexpr int LEVELS_IN_A_LOCATION = 15;
    const test::HeadlessPlayer game;
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    for (int level = 1; level <= LEVELS; ++level) {
        M3LocalUserModule::instance().locationProcessor().createLocation(1 + level / LEVELS_IN_A_LOCATION);
        levels.createLevel(level);
        levels.updateLevelParams(level, true, 12'345, 3, 0, 0);
    }
    LocalGameManager& manager = LocalGameManager::getInstance();
    for (auto _ : state) {
        manager.flushAndWait();  // real flushes are seconds apart, so the last one's files are written
        levels.updateLevelParams(LEVELS, true, 12'345, 3, 0, 0);
        LocalUserProcessor::instance().addCoins(1);

        const auto begin = std::chrono::steady_clock::now();
        manager.flush();
        state.SetIterationTime(std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count());
    }
}
BENCHMARK(flushVeteran)->Name("flush/within 4 ms")->UseManualTime()->Iterations(40)->Unit(benchmark::kMillisecond);

}  // namespace game::player
