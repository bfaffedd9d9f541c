// 10,000 objects on their way at once, two properties each, beside a plain loop that moves them.
#include <benchmark/benchmark.h>

#include "platform/tween/Tweens.h"

namespace game::tween {
namespace {

constexpr int COUNT = 10'000;
constexpr double FRAME = 1.0 / 60;
// At 1/60 a step, a tween of this length needs 60 million steps, so none finishes while it is
// being measured.
constexpr double LONG = 1e6;

class Ship : public Object {
public:
    float x() const { return _x; }
    void setX(float x) { _x = x; }
    float y() const { return _y; }
    void setY(float y) { _y = y; }

private:
    float _x = 0;
    float _y = 0;
};

constexpr auto X = property<&Ship::x, &Ship::setX>;
constexpr auto Y = property<&Ship::y, &Ship::setY>;

std::vector<Ref<Ship>> makeFleet() {
    std::vector<Ref<Ship>> fleet;
    for (int i = 0; i < COUNT; ++i) {
        fleet.push_back(make<Ship>());
    }
    return fleet;
}

void advance(benchmark::State& state) {
    const std::vector<Ref<Ship>> fleet = makeFleet();
    for (const Ref<Ship>& ship : fleet) {
        // Started before the loop, so only the steps are timed: each one has 20,000 values to
        // move.
        to(ship, LONG, {{X, 100}, {Y, 50}});
    }
    for (auto _ : state) {
        Tweens::advance(FRAME);
    }
    // The tweens belong to shared state and are far from their end. Left alive, they would be
    // advanced in the benchmarks that follow too.
    Tweens::killAll();
}
BENCHMARK(advance)->Unit(benchmark::kMicrosecond);

void plainLoop(benchmark::State& state) {
    const std::vector<Ref<Ship>> fleet = makeFleet();
    double time = 0;
    for (auto _ : state) {
        time += FRAME;
        // All ships set out together from 0, so one eased value serves the whole fleet, and a
        // coordinate is its target times that value.
        const double progress = eased(Ease::QuadOut, time / LONG);
        for (const Ref<Ship>& ship : fleet) {
            ship->setX(static_cast<float>(100 * progress));
            ship->setY(static_cast<float>(50 * progress));
        }
        // Makes the compiler assume that the coordinates are read, so that it keeps the writes.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(plainLoop)->Unit(benchmark::kMicrosecond);

void startAndKill(benchmark::State& state) {
    const std::vector<Ref<Ship>> fleet = makeFleet();
    for (auto _ : state) {
        for (const Ref<Ship>& ship : fleet) {
            to(ship, LONG, {{X, 100}, {Y, 50}});
        }
        for (const Ref<Ship>& ship : fleet) {
            Tweens::killTweensOf(ship.get());
        }
        // A step with every tween of the fleet already killed. It is inside the timed loop, so
        // work that starting or killing leaves for the next step is counted.
        Tweens::advance(FRAME);
    }
}
BENCHMARK(startAndKill)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::tween
