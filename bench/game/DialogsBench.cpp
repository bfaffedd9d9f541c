#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>

#include "platform/base/Log.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

/// Seconds from the request to the end of the dialog's first frame, in which its texts and pictures are laid out.
double secondsToOpen(EmptyGame& game, const DialogRow& row) {
    if (row.prepare) {
        row.prepare(game);
    }
    const Ref<Object> params = row.sample.params();
    const auto start = std::chrono::steady_clock::now();
    game.dialogs().createWindowById(row.sample.id, params, {});
    game.player().frames();
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - start;
    game.dialogs().closeWindow(row.sample.id);
    game.waitUntilGone(row.sample.id);
    return took.count();
}

/// Each iteration is a new game, so that it measures first openings, which also parse their templates.
void openSlowestDialog(benchmark::State& state) {
    log::setEchoed(false);
    for (auto _ : state) {
        EmptyGame game;
        double slowest = 0;
        for (const DialogRow& row : DialogRows::all()) {
            slowest = std::max(slowest, secondsToOpen(game, row));
        }
        state.SetIterationTime(slowest);
    }
    log::setEchoed(true);
}
BENCHMARK(openSlowestDialog)
    ->Name("dialog-open/within 8 ms")
    ->Iterations(1)
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::test
