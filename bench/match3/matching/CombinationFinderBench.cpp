/*
 * Measures the two searches on a board: for matches that already exist, and for moves that would
 * make one. The first runs on a board without matches, where it has to look at every stone in
 * vain. The second runs on a board without moves and on one that has some.
 */
#include <benchmark/benchmark.h>

#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

/// A board without matches and without possible moves.
const std::vector<std::string_view> STILL = {"RGBYORGBY", "BYORGBYOR", "ORGBYORGB", "GBYORGBYO", "YORGBYORG",
                                             "RGBYORGBY", "BYORGBYOR", "ORGBYORGB", "GBYORGBYO"};
/// A board as a level deals it: without matches, but with possible moves.
const std::vector<std::string_view> DEALT = {"OBBRYGRGR", "BYGYOROGR", "GYBGYGRBO", "GGRRBGGBB", "YGOGGBYYR",
                                             "BOGGYRBBR", "OBRYBBOBB", "YYGRBRBOR", "OYBYRYRGO"};

}  // namespace

static void findAllWithoutAMatch(benchmark::State& state) {
    const TestBoard board(STILL);
    const std::vector<GameStone*> stones = board.table().selectStones(nullptr);
    for (auto _ : state) {
        benchmark::DoNotOptimize(board.get<CombinationFinder>().findAll(stones, true));
    }
}
BENCHMARK(findAllWithoutAMatch);

static void findMoves(benchmark::State& state, const std::vector<std::string_view>& rows) {
    const TestBoard board(rows);
    size_t found = 0;
    for (auto _ : state) {
        const Arena::Mark before = board.field().arena().mark();
        // Takes the number before the rewind, after which nothing that the search put into the
        // arena may be read.
        found = board.field().findPossibleCombination(RULE_EQUAL_TYPE).size();
        board.field().arena().rewind(before);
    }
    // Shows the number of moves beside the time, so that a change in what is found isn't mistaken
    // for a change in speed.
    state.counters["moves"] = static_cast<double>(found);
}
BENCHMARK_CAPTURE(findMoves, withoutAny, STILL);
BENCHMARK_CAPTURE(findMoves, ofADealtBoard, DEALT);

}  // namespace game::match3
