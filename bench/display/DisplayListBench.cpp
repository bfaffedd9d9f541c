// A frame of 20,000 images, without a machine that draws it.
#include <benchmark/benchmark.h>

#include <cmath>

#include "display/drawing/Image.h"
#include "display/textures/ConcreteTexture.h"
#include "display/textures/SubTexture.h"
#include "display/tree/Scenery.h"
#include "platform/engine/DrawList.h"
#include "platform/engine/Engine.h"

namespace game::display {
namespace {

// Also the index of the first added child in fiveHundredNewChildren, which removes everything from
// there on.
constexpr int IMAGES = 20000;
constexpr float SIZE = 32;

/// Where image number i is in a frame.
struct Place {
    // Both imagesBuild and plainLoop take their positions from here, so they do the same work. The
    // factors scatter neighbours: image 100 in frame 1 is at x = 701 % 950 = 701 and y = 1303 %
    // 640 = 23, turned by 101 * 0.01 = 1.01. The rotation stays below 6 radians.
    Place(int i, int frame)
        : x(static_cast<float>((i * 7 + frame) % 950)),
          y(static_cast<float>((i * 13 + frame * 3) % 640)),
          rotation(static_cast<float>((i + frame) % 600) * 0.01F) {}

    float x;
    float y;
    float rotation;
};

struct Scene {
    Scene() {
        const Ref<SceneryTexture> page =
            SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(64 * 64 * 4), 64, 64);
        // A corner of 32 x 32 on a page of 64 x 64, half of it in each direction. The texture
        // coordinates in plainLoop are those of the same corner.
        const Ref<SceneryTexture> picture = SceneryTexture::fromTexture(page, Rectangle{0, 0, SIZE, SIZE});
        for (int i = 0; i < IMAGES; ++i) {
            images.push_back(make<Image>(picture));
            scenery->root()->addChild(images.back());
        }
        // Runs a first frame and build here, so that the work done once for new images isn't
        // measured.
        engine.runFrame(0.016);
        build();
    }

    static void build() { benchmark::DoNotOptimize(engine::DrawList::current().screen(1).vertices.data()); }

    engine::Engine engine{{.recording = true}};
    Ref<Scenery> scenery = make<Scenery>(make<Sprite>());
    std::vector<Ref<Image>> images;
};

// Runs no engine frame in the loop: only moving every image and asking for the vertices is
// measured.
void imagesBuild(benchmark::State& state) {
    const Scene scene;
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < IMAGES; ++i) {
            const Place place(i, frame);
            Image& image = *scene.images[static_cast<size_t>(i)];
            image.setX(place.x);
            image.setY(place.y);
            image.setRotation(place.rotation);
        }
        Scene::build();
    }
}
BENCHMARK(imagesBuild)->Name("display-images-build")->Unit(benchmark::kMicrosecond);

/// The loop to compare with: the same images as plain records in one array.
void plainLoop(benchmark::State& state) {
    struct Record {
        float x, y, rotation, width, height;
        engine::Vec2 uvBottomLeft, uvTopRight;
        engine::VertexColor color;
    };
    // The picture takes u from 0 to 0.5 and v from 0.5 to 1, since v grows upwards and the corner
    // is at the top of the page.
    std::vector<Record> records(IMAGES, {0, 0, 0, SIZE, SIZE, {0, 0.5F}, {0.5F, 1}, {}});
    std::vector<engine::Vertex> vertices(IMAGES * 4);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < IMAGES; ++i) {
            const Place place(i, frame);
            Record& record = records[static_cast<size_t>(i)];
            record.x = place.x;
            record.y = place.y;
            record.rotation = place.rotation;
        }
        // Makes the compiler treat the records as written and read again, so that it can't merge
        // the loop that fills them with the one that turns them into vertices.
        benchmark::ClobberMemory();
        // Moves on by four vertices per record, so it ends exactly at the end of the IMAGES * 4
        // vertices.
        engine::Vertex* out = vertices.data();
        for (const Record& r : records) {
            const float cosine = std::cos(r.rotation);
            const float sine = std::sin(r.rotation);
            // Turns a corner around the record's own position and appends it. Without rotation, a
            // record at (701, 23) gets the corners (701, 23), (733, 23), (701, 55) and (733, 55).
            const auto write = [&](float x, float y, float u, float v) {
                *out++ = {{r.x + cosine * x - sine * y, r.y + sine * x + cosine * y}, {u, v}, r.color};
            };
            write(0, 0, r.uvBottomLeft.x, r.uvBottomLeft.y);
            write(r.width, 0, r.uvTopRight.x, r.uvBottomLeft.y);
            write(0, r.height, r.uvBottomLeft.x, r.uvTopRight.y);
            write(r.width, r.height, r.uvTopRight.x, r.uvTopRight.y);
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(plainLoop)->Name("display-images-build/against a plain loop")->Unit(benchmark::kMicrosecond);

// Nothing changes between the frames, so this is the fixed price of a screen that stands still.
void stillFrame(benchmark::State& state) {
    Scene scene;
    for (auto _ : state) {
        scene.engine.runFrame(0.016);
        Scene::build();
    }
}
BENCHMARK(stillFrame)->Name("display-still-frame/within 5 us")->Unit(benchmark::kMicrosecond);

/// Adds 500 children to a screen that already has 20,000.
void fiveHundredNewChildren(benchmark::State& state) {
    Scene scene;
    std::vector<Ref<Quad>> quads;
    // The quads are made once, before the timing. The vector keeps them alive when they are taken
    // off the screen, so each iteration adds the same ones.
    for (int i = 0; i < 500; ++i) {
        quads.push_back(make<Quad>(SIZE, SIZE));
    }
    for (auto _ : state) {
        for (const Ref<Quad>& quad : quads) {
            scene.scenery->root()->addChild(quad);
        }
        scene.engine.runFrame(0.016);
        Scene::build();
        state.PauseTiming();
        // Leaves the 20,000 images and takes off the quads behind them, so that every iteration
        // starts with the same children. The clock is stopped, as only adding is measured.
        scene.scenery->root()->removeChildren(IMAGES);
        state.ResumeTiming();
    }
}
BENCHMARK(fiveHundredNewChildren)->Name("500-new-children/within 500 us")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::display
