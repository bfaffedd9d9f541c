/*
 * Measures choosing one new stone for the top of a column, once with the board's default balance
 * and once with weights, minimums and other limits. The columns take turns.
 */
#include <benchmark/benchmark.h>

#include "tests/match3/generation/balance.h"

namespace game::match3 {

/// Generates one stone that falls onto the board.
static void refillPick(benchmark::State& state, const char* balance) {
    // A null balance adds no mappings.
    TestBoard board({"OBBRYGRGR", "BYGYOROGR", "GYBGYGRBO", "GGRRBGGBB", "YGOGGBYYR", "BOGGYRBBR", "OBRYBBOBB",
                     "YYGRBRBOR", "OYBYRYRGO"},
                    balance ? withBalance(balance) : TestBoard::Mappings());
    board.get<LevelCounter>().setCounterValue("has_moves", 20);
    int x = 0;
    for (auto _ : state) {
        // Returns the arena to its state before the pick. Otherwise its use would grow with the
        // number of iterations. The stone must not be used after the rewind.
        const Arena::Mark before = board.field().arena().mark();
        benchmark::DoNotOptimize(board.field().generateFallStone(x, 0));
        board.field().arena().rewind(before);
        x = (x + 1) % 9;
    }
}
BENCHMARK_CAPTURE(refillPick, fiveColours, nullptr);
BENCHMARK_CAPTURE(refillPick, withLimits, R"({"stones": {"weighted": true, "stones": [
    {"type": "red", "percent": 30, "level": 1}, {"type": "green", "percent": 20, "level": 1},
    {"type": "blue", "percent": 20, "level": 1}, {"type": "yellow", "percent": 20, "level": 1, "minimum": 3},
    {"type": "orange", "percent": 10, "level": 1, "onField": 40},
    {"type": "red", "effect": "effect_line", "percent": 1, "level": 1, "onField": 1, "count": 9},
    {"type": "fish", "percent": 5, "level": 1, "isPeriod": true, "period": 4, "onField": 2, "startFall": 3}]}})");

}  // namespace game::match3
