#include <benchmark/benchmark.h>

#include "tests/match3/TestBoard.h"

namespace game::match3 {

/// The part of each search for matches that runs even without a match: a walk in four directions from each stone.
static void walkFourWaysFromEachStone(benchmark::State& state) {
    TestBoard board({"RGBYORGBY", "BYORGBYOR", "ORGBYORGB", "GBYORGBYO", "YORGBYORG", "RGBYORGBY", "BYORGBYOR",
                     "ORGBYORGB", "GBYORGBYO"});
    std::vector<GameStone*> found;
    for (auto _ : state) {
        for (int x = 0; x < 9; ++x) {
            for (int y = 0; y < 9; ++y) {
                const StoneType* kind = board.stone(x, y)->countsAs();
                for (const Direction* direction : Direction::normal()) {
                    board.field().selectStonesByDirection(direction, kind, x, y, 9, RULE_EQUAL_TYPE, found);
                }
            }
        }
        benchmark::DoNotOptimize(found.data());
    }
}
BENCHMARK(walkFourWaysFromEachStone);

}  // namespace game::match3
