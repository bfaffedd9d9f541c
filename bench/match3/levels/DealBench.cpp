#include <benchmark/benchmark.h>

#include "platform/base/Log.h"
#include "tests/match3/TestLevel.h"

namespace game::match3 {

/// A 9 x 9 board of five colours that the level leaves to chance.
static void deal(benchmark::State& state) {
    log::setEchoed(false);
    DataSources data;
    data.levelSize = {9, 9, 9, 9};
    int32_t seed = 0;
    for (auto _ : state) {
        TestLevel level(data, ++seed);
        benchmark::DoNotOptimize(&level.field());
    }
    log::setEchoed(true);
}
BENCHMARK(deal)->Name("deal/within 300 us");

}  // namespace game::match3
