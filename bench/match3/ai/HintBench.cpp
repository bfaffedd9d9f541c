/*
 * Measures a complete search for hints, from the request until the analysis ends. The level's
 * timeline drives the search, so the benchmark plays frames as fast as it can until the manager
 * has finished.
 */
#include <benchmark/benchmark.h>

#include "match3/ai/HintsManager.h"
#include "platform/base/Log.h"
#include "tests/match3/LevelPlayer.h"

namespace game::match3 {

/// A whole analysis on a 9 x 9 board of four colours with a few bonuses. In play its trials are spread over 1.5 s.
static void hint(benchmark::State& state) {
    log::setEchoed(false);
    DataSources data;
    data.levelSize = {9, 9, 9, 9};
    data.balanceData = fiveColors();
    // Takes the last of the five colours away, which leaves four and so more possible moves.
    data.balanceData.stones.children.pop_back();
    data.requirements = parseRequirements({Value::map({{"type", "stone"}, {"stone", "red"}, {"count", 50}})});
    TestLevel level(data);
    level.table().getStone(2, 2)->setEffect(StoneEffect::HORIZONTAL);
    level.table().getStone(4, 6)->setEffect(StoneEffect::SQUARE);
    level.table().getStone(6, 4)->setEffect(StoneEffect::BOMB);
    make<LevelPlayer>(level, LevelPlayer::Style::HINTED, 1)->start();

    HintsManager& hints = level.get<HintsManager>();
    GameTimeline& timeline = level.get<GameTimeline>();
    for (auto _ : state) {
        hints.showHints();
        while (hints.isAnalyzing()) {
            timeline.playNextFrame();
        }
    }
    // With fewer combinations the analysis would have less to try, and its time would say little.
    // The benchmark then reports an error instead.
    if (hints.getCombinations()->size() != HintsManager::MOST_MOVES || !hints.getBestCombination()) {
        state.SkipWithError("the board doesn't offer 25 moves");
    }
    log::setEchoed(true);
}
BENCHMARK(hint)->Name("hint/within 16 ms");

}  // namespace game::match3
