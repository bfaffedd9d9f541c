// Hundreds of armatures that all move: advancing them, and building what is drawn.
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "animation/TarnFactory.h"
#include "display/textures/ConcreteTexture.h"
#include "display/tree/Scenery.h"
#include "display/tree/Sprite.h"
#include "platform/engine/DrawList.h"
#include "platform/engine/Engine.h"
#include "tests/animation/amfFile.h"

namespace game::animation {
namespace {

// Also the number of updates a frame in SkeletalAnimationTester, so both kinds of benchmark change
// with it. The name "one-armature-500-times" repeats the number by hand.
constexpr int FIGURES = 500;
constexpr int PARTS = 8;

/// An armature whose bones form a chain, all of which turn and scale.
Value describeFigure() {
    Value bones = Value::list();
    Value slots = Value::list();
    Value timelines = Value::list();
    for (int i = 0; i < PARTS; ++i) {
        const std::string name = fmt::format("part{}", i);
        // Bone 0 has an empty parent and is the root. Every other bone names the one before it, so
        // a parent stands in the list ahead of its child, and a turn of part0 carries through to
        // part7.
        bones.append(Value::map({{"name", name}, {"parent", i == 0 ? "" : fmt::format("part{}", i - 1)}}));
        slots.append(Value::map(
            {{"name", name}, {"parent", name}, {"z", i}, {"display", Value::list({Value::map({{"name", "part"}})})}}));
        Value frames = Value::list();
        // Each turn also sets the width: -10 gives a scale of 0.9, 15 gives 1.15 and 5 gives 1.05.
        // No two neighbouring frames are equal, so there is something to interpolate throughout
        // the dance.
        for (const int turn : {-10, 15, 5}) {
            const Value transform = Value::map({{"x", 4}, {"skX", turn}, {"skY", turn}, {"scX", 1 + turn * 0.01}});
            frames.append(Value::map({{"duration", 20}, {"tweenEasing", 2}, {"transform", transform}}));
        }
        timelines.append(Value::map({{"name", name}, {"frame", frames}}));
    }
    // The duration is the sum of a timeline's frames, 3 x 20 = 60. Change both together.
    Value dance = Value::map({{"name", "dance"}, {"duration", 60}, {"loop", 0}, {"timeline", timelines}});
    return Value::map({{"name", "figure"},
                       {"bone", bones},
                       {"skin", Value::list({Value::map({{"slot", slots}})})},
                       {"animation", Value::list({dance})}});
}

struct Zoo {
    Zoo() {
        const Value skeleton = Value::map(
            {{"name", "zoo"}, {"frameRate", 30}, {"isGlobal", 0}, {"armature", Value::list({describeFigure()})}});
        constexpr std::string_view ATLAS =
            R"({"SubTexture": [{"name": "part", "x": 0, "y": 0, "width": 16, "height": 16}]})";
        // All slots show the one picture "part", so the name in the atlas must match the display
        // name in describeFigure(). The picture covers the whole page of 16 x 16 pixels at four
        // bytes each.
        factory->readGfxObkect(
            {make<BytesInput>(tools::writeAmf(skeleton)), amfFile(ATLAS),
             display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(16 * 16 * 4), 16, 16)});
    }

    // Builds a figure that already dances and is on the screen. It isn't in the juggler yet: the
    // caller decides what advances it.
    Ref<FastArmature> show(FastArmature::DisplayType type) {
        const Ref<FastArmature> figure = factory->buildFastArmature("figure", {.displayType = type});
        figure->animation().gotoAndPlay("dance");
        scenery->root()->addChild(figure->display());
        return figure;
    }

    // Runs one frame and then asks for the vertices of the screen. DoNotOptimize keeps the
    // compiler from dropping that request as unused.
    void frame() {
        engine.runFrame(0.016);
        benchmark::DoNotOptimize(engine::DrawList::current().screen(1).vertices.data());
    }

    // Declared first, so that the engine exists before the scenery and the factory are made and
    // goes only after them.
    engine::Engine engine{{.recording = true}};
    Ref<display::Scenery> scenery = make<display::Scenery>(make<display::Sprite>());
    Ref<TarnFactory> factory = make<TarnFactory>();
};

struct Crowd : Zoo {
    explicit Crowd(FastArmature::DisplayType type) {
        for (int i = 0; i < FIGURES; ++i) {
            const Ref<FastArmature> figure = show(type);
            // A grid of 25 columns and 20 rows. Figure 499 is in column 24 and row 19, at x = 912
            // and y = 608.
            figure->display()->setX(static_cast<float>(i % 25 * 38));
            figure->display()->setY(static_cast<float>(i / 25 * 32));
            // Starts each figure at another point of the dance, from 0 to 4.99 seconds on, so that
            // they don't all pass their key frames in the same frame.
            figure->advanceTime(static_cast<float>(i) * 0.01F);
            scenery->juggler.add(figure.get());
            figures.push_back(figure);
        }
        // The first frame after the crowd is built runs here, outside the measured loops.
        frame();
    }

    std::vector<Ref<FastArmature>> figures;
};

void armatures(benchmark::State& state, FastArmature::DisplayType type) {
    Crowd crowd(type);
    for (auto _ : state) {
        crowd.frame();
    }
}
BENCHMARK_CAPTURE(armatures, mesh, FastArmature::DisplayType::Mesh)
    ->Name("armatures/within 2 ms")
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(armatures, sprites, FastArmature::DisplayType::Sprite)
    ->Name("armatures-of-display-objects/within 2 ms")
    ->Unit(benchmark::kMillisecond);

void resting(benchmark::State& state) {
    Crowd crowd(FastArmature::DisplayType::Mesh);
    for (const Ref<FastArmature>& figure : crowd.figures) {
        // The figures stay on the screen and in the juggler, so this measures what a crowd costs
        // when nothing in it moves.
        figure->animation().stop();
    }
    for (auto _ : state) {
        crowd.frame();
    }
}
BENCHMARK(resting)->Name("resting-armatures/within 20 us")->Unit(benchmark::kMicrosecond);

/// Advances one armature as often as there are armatures in the crowd: the cost of the animation alone, without that of
/// the memory of many objects.
class SkeletalAnimationTester : public engine::Component {
public:
    explicit SkeletalAnimationTester(Ref<FastArmature> armature) : _armature(std::move(armature)) {}

    void update() override {
        for (int i = 0; i < FIGURES; ++i) {
            // 500 steps of 0.016 take the armature 8 seconds further in each frame, so it passes
            // through all its key frames.
            _armature->advanceTime(0.016F);
        }
    }

private:
    Ref<FastArmature> _armature;
};

void oneForAll(benchmark::State& state) {
    Zoo zoo;
    // This figure is never added to the juggler, so the component alone advances it. Its display
    // is in the scenery, so the frame also includes drawing one figure.
    zoo.engine.add(make<SkeletalAnimationTester>(zoo.show(FastArmature::DisplayType::Mesh)));
    for (auto _ : state) {
        zoo.frame();
    }
}
BENCHMARK(oneForAll)->Name("one-armature-500-times/within 2 ms")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::animation
