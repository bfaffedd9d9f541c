// 20,000 images: what a frame of them costs, beside the least that could be done for the same vertices.
#include <benchmark/benchmark.h>

#include <cmath>

#include "platform/engine/DrawList.h"
#include "platform/engine/MeshRenderer.h"

namespace game::engine {
namespace {

constexpr int COUNT = 20'000;
constexpr float SIDE = 32;

Vec2 placeOf(int image, int frame) {
    return {static_cast<float>((image * 37 + frame) % 950), static_cast<float>((image * 17 + frame) % 640)};
}

float degreesOf(int image, int frame) {
    return static_cast<float>((image + frame * 3) % 360);
}

struct Image {
    explicit Image(const Ref<Material>& material) : renderer(node) {
        constexpr Vec2 CORNERS[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
        renderer.mesh().resize(4);
        renderer.mesh().setUVs(CORNERS);
        renderer.mesh().setPositions(std::array<Vec2, 4>{CORNERS[0] * SIDE, CORNERS[1] * SIDE, CORNERS[2] * SIDE, CORNERS[3] * SIDE});
        renderer.mesh().setIndices(std::array<Mesh::Index, 6>{2, 3, 1, 2, 1, 0});
        renderer.setMaterial(material);
    }

    Node node;
    MeshRenderer renderer;
};

std::vector<std::unique_ptr<Image>> makeImages() {
    const Ref<Material> material = make<Material>("Scenery/Sprite");
    std::vector<std::unique_ptr<Image>> images;
    for (int i = 0; i < COUNT; ++i) {
        images.push_back(std::make_unique<Image>(material));
    }
    return images;
}

void imagesBuild(benchmark::State& state) {
    const std::vector<std::unique_ptr<Image>> images = makeImages();
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < COUNT; ++i) {
            images[static_cast<size_t>(i)]->node.setPosition(placeOf(i, frame));
            images[static_cast<size_t>(i)]->node.setRotation(degreesOf(i, frame));
        }
        benchmark::DoNotOptimize(DrawList::current().screen(1).vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(imagesBuild)->Name("images-build")->Unit(benchmark::kMicrosecond);

void plainLoop(benchmark::State& state) {
    struct Plain {
        Vec2 position;
        float degrees;
        Vec2 size;
        Bounds uv;
        VertexColor color;
    };
    std::vector<Plain> images(COUNT, {{}, 0, {SIDE, SIDE}, {{0, 0}, {1, 1}}, {}});
    std::vector<Vertex> vertices(size_t{4} * COUNT);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        for (int i = 0; i < COUNT; ++i) {
            images[static_cast<size_t>(i)].position = placeOf(i, frame);
            images[static_cast<size_t>(i)].degrees = degreesOf(i, frame);
        }
        Vertex* out = vertices.data();
        for (const Plain& image : images) {
            const float radians = image.degrees * 0.017453292f;
            const float cosine = std::cos(radians);
            const float sine = std::sin(radians);
            const Vec2 right{cosine * image.size.x, sine * image.size.x};
            const Vec2 up{-sine * image.size.y, cosine * image.size.y};
            *out++ = {image.position, image.uv.min, image.color};
            *out++ = {image.position + right, {image.uv.max.x, image.uv.min.y}, image.color};
            *out++ = {image.position + up, {image.uv.min.x, image.uv.max.y}, image.color};
            *out++ = {image.position + right + up, image.uv.max, image.color};
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(plainLoop)->Name("images-build/plain loop")->Unit(benchmark::kMicrosecond);

void stillFrame(benchmark::State& state) {
    const std::vector<std::unique_ptr<Image>> images = makeImages();
    for (auto _ : state) {
        benchmark::DoNotOptimize(DrawList::current().screen(1).vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(stillFrame)->Name("still-frame")->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game::engine
