/*
 * Measures the average frame while the view scrolls over a farm of 500 objects. The result is
 * handed over as manual time, so that building the farm and entering it don't count.
 */
#include <benchmark/benchmark.h>

#include "platform/base/Log.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/support/frameTimes.h"

namespace game::test {

namespace {

/// The fully built farm, filled up with fences and, as every fourth object, an animated brook.
void farmFrame(benchmark::State& state) {
    constexpr size_t OBJECTS = 500;
    log::setEchoed(false);
    for (auto _ : state) {
        FarmGame game(FarmGame::Outside);
        game.buildEverything();
        game.enter();
        farm::BuilderField& field = FarmGame::field();
        // The field's own size ends the loop, so the number of fillers depends on how much
        // buildEverything() has placed.
        for (size_t i = 0; field.allObjects().size() < OBJECTS; ++i) {
            const farm::BuildingDO& info =
                *FarmGame::config().buildingInfo.getByName(i % 4 == 0 ? "well_river" : "fence_1");
            const auto object = field.state().factory().createFakeObject(info);
            // Fills rows of 21, two units apart. Filler 22 is in column 1 of row 1, at (6, 6).
            object->setIsoPosition(4 + 2 * static_cast<float>(i % 21), 4 + 2 * static_cast<float>(i / 21), 0);
            field.addObject(object);
        }
        state.SetIterationTime(averageScrollingFrame(game.player()));
    }
    log::setEchoed(true);
}
BENCHMARK(farmFrame)->Name("farm-frame/within 2 ms")->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace game::test
