// The main function of all benchmarks: they run with the heap that the game has.
#include <benchmark/benchmark.h>

#include "platform/base/heap.h"

int main(int count, char** arguments) {
    game::useHugePagesForTheHeap();
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) {
        return 1;
    }
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
    return 0;
}
