// 20,000 images: what a frame of them costs, beside the least that could be done for the same vertices.
#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

#include <cmath>
#include <filesystem>

#include "platform/engine/DrawList.h"
#include "platform/engine/Engine.h"
#include "platform/engine/MeshRenderer.h"

namespace game::engine {
namespace {

constexpr int COUNT = 20'000;
constexpr int PICTURE_SIDE = 16;
constexpr float SIDE = PICTURE_SIDE;

// The factors scatter neighbouring images, and the remainders keep them within 950 by 640. Image
// 30 in frame 5 stands at x = 1115 % 950 = 165 and y = 515 % 640 = 515. It depends on nothing but
// its arguments, so every contestant gets the same places.
Vec2 placeOf(int image, int frame) {
    return {static_cast<float>((image * 37 + frame) % 950), static_cast<float>((image * 17 + frame) % 640)};
}

// Neighbours differ by one degree, and each frame turns an image by three: image 359 in frame 1
// has 362 % 360 = 2 degrees.
float degreesOf(int image, int frame) {
    return static_cast<float>((image + frame * 3) % 360);
}

// The node must stay declared above the renderer: members are constructed in order of declaration,
// and the renderer's constructor is handed the node.
struct Image {
    explicit Image(const Ref<Material>& material) : renderer(node) {
        constexpr Vec2 CORNERS[] = {{0, 0}, {1, 0}, {0, 1}, {1, 1}};
        renderer.mesh().resize(4);
        renderer.mesh().setUVs(CORNERS);
        renderer.mesh().setPositions(
            std::array<Vec2, 4>{CORNERS[0] * SIDE, CORNERS[1] * SIDE, CORNERS[2] * SIDE, CORNERS[3] * SIDE});
        // The two triangles share the diagonal between corners 1 and 2, and both run round in the
        // same direction.
        renderer.mesh().setIndices(std::array<Mesh::Index, 6>{2, 3, 1, 2, 1, 0});
        renderer.setMaterial(material);
    }

    Node node;
    MeshRenderer renderer;
};

std::vector<std::unique_ptr<Image>> makeImages(Node& parent) {
    // One material is handed to all the images, so whatever is set on it concerns them all.
    const Ref<Material> material = make<Material>("Scenery/Sprite");
    std::vector<std::unique_ptr<Image>> images;
    for (int i = 0; i < COUNT; ++i) {
        images.push_back(std::make_unique<Image>(material));
        images.back()->node.setParent(&parent);
    }
    return images;
}

// Counts to COUNT and not to the size of the vector, so it needs the full set from makeImages().
void move(const std::vector<std::unique_ptr<Image>>& images, int frame) {
    for (int i = 0; i < COUNT; ++i) {
        images[static_cast<size_t>(i)]->node.setPosition(placeOf(i, frame));
        images[static_cast<size_t>(i)]->node.setRotation(degreesOf(i, frame));
    }
}

/// A disc with a soft edge.
std::vector<std::byte> picture() {
    std::vector<std::byte> pixels;
    for (int i = 0; i < PICTURE_SIDE * PICTURE_SIDE; ++i) {
        const float x = static_cast<float>(i % PICTURE_SIDE) - PICTURE_SIDE / 2;
        const float y = static_cast<float>(i / PICTURE_SIDE) - PICTURE_SIDE / 2;
        // The distance from the rim of a circle of radius 8, positive inside. The clamp turns its
        // last pixel into the soft edge: the centre gives 8, so alpha 255; column 2, row 3 lies
        // 7.81 from the centre, which leaves 0.19 and alpha 48; column 0, row 8 lies on the rim
        // and gets 0.
        const float inside = PICTURE_SIDE / 2 - std::hypot(x, y);
        const std::byte alpha = static_cast<std::byte>(std::clamp(inside, 0.0f, 1.0f) * 255);
        pixels.insert(pixels.end(), {std::byte{200}, std::byte{100}, std::byte{50}, alpha});
    }
    return pixels;
}

void imagesBuild(benchmark::State& state) {
    // Declared before the images, so that it is destroyed after the nodes that have it as their
    // parent.
    Node parent;
    const std::vector<std::unique_ptr<Image>> images = makeImages(parent);
    int frame = 0;
    for (auto _ : state) {
        // The frame number grows with each pass, so every image has a new place and angle before
        // the vertices are asked for.
        move(images, ++frame);
        benchmark::DoNotOptimize(DrawList::current().screen(1).vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(imagesBuild)->Name("images-build")->Unit(benchmark::kMicrosecond);

// The same places and angles as in imagesBuild(), but from a flat array straight into a vertex
// buffer allocated beforehand, with no nodes or renderers between.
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
        // Starts again at the front in each frame. Four vertices are written for each image, which
        // is exactly the size of the buffer.
        Vertex* out = vertices.data();
        for (const Plain& image : images) {
            const float radians = image.degrees * 0.017453292f;
            const float cosine = std::cos(radians);
            const float sine = std::sin(radians);
            // The two edges of the turned square, which pivots on its first corner. At 90 degrees,
            // with a side of 16, right is (0, 16) and up is (-16, 0); the corner opposite the
            // position is reached by adding both.
            const Vec2 right{cosine * image.size.x, sine * image.size.x};
            const Vec2 up{-sine * image.size.y, cosine * image.size.y};
            *out++ = {image.position, image.uv.min, image.color};
            *out++ = {image.position + right, {image.uv.max.x, image.uv.min.y}, image.color};
            *out++ = {image.position + up, {image.uv.min.x, image.uv.max.y}, image.color};
            *out++ = {image.position + right + up, image.uv.max, image.color};
        }
        // Together these two lines make the compiler treat the vertices as read, so it can't drop
        // the loop that wrote them.
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(plainLoop)->Name("images-build/against a plain loop")->Unit(benchmark::kMicrosecond);

// Like imagesBuild() but without move(): what it costs to ask for the vertices again when no image
// has changed.
void stillFrame(benchmark::State& state) {
    Node parent;
    const std::vector<std::unique_ptr<Image>> images = makeImages(parent);
    for (auto _ : state) {
        benchmark::DoNotOptimize(DrawList::current().screen(1).vertices.data());
        benchmark::ClobberMemory();
    }
}
BENCHMARK(stillFrame)->Name("still-frame")->Unit(benchmark::kMicrosecond);
// The same function once more, under a name that sets its result beside the still frame's.
BENCHMARK(imagesBuild)->Name("still-frame/against images-build")->Unit(benchmark::kMicrosecond);

// Measured by the clock, until the picture is finished: a software driver draws on threads of its own.

void imagesDraw(benchmark::State& state) {
    // Declared first and so destroyed last, after the images and their material.
    Engine engine({.offscreen = true, .dataFolder = std::filesystem::temp_directory_path()});
    Node parent;
    const std::vector<std::unique_ptr<Image>> images = makeImages(parent);
    // Setting the texture through the first image is enough, as makeImages() gave all of them the
    // same material.
    images.front()->renderer.material()->setMainTexture(
        Texture::create(PICTURE_SIDE, PICTURE_SIDE, TextureFormat::Rgba32, picture()));
    // Centred on the area that placeOf() fills: 320 above and below the middle covers heights from
    // 0 to 640.
    Camera camera{.position = {475, 320}, .halfHeight = 320};
    int frame = 0;
    for (auto _ : state) {
        move(images, ++frame);
        camera.render();
        // Returns only when the commands issued so far are complete. Without it the loop would
        // time the handing over of the work and not the drawing.
        glFinish();
    }
}
BENCHMARK(imagesDraw)->Name("images-draw")->UseRealTime()->Unit(benchmark::kMillisecond);

void sdlRenderer(benchmark::State& state) {
    // The hints come before the calls that read them: the video driver is chosen when the
    // subsystem starts, the render driver when the renderer is created, and the scale quality when
    // the texture is. The override priority also beats a driver named in the environment.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("", 0, 0, 950, 640, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, SDL_RENDERER_ACCELERATED);
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, PICTURE_SIDE, PICTURE_SIDE);
    const std::vector<std::byte> pixels = picture();
    // The last argument is the length of a row in bytes: 16 pixels of 4 bytes make 64.
    SDL_UpdateTexture(texture, nullptr, pixels.data(), PICTURE_SIDE * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        SDL_RenderClear(renderer);
        for (int i = 0; i < COUNT; ++i) {
            const Vec2 place = placeOf(i, frame);
            const SDL_FRect box{place.x, place.y, SIDE, SIDE};
            // Turns the image about its top left corner, as plainLoop() does. With a null pivot
            // SDL would turn it about its centre.
            const SDL_FPoint pivot{0, 0};
            SDL_RenderCopyExF(renderer, texture, nullptr, &box, degreesOf(i, frame), &pivot, SDL_FLIP_NONE);
        }
        // SDL collects copies in a queue of its own. They have to be passed on to OpenGL first, or
        // glFinish() would not wait for those still queued.
        SDL_RenderFlush(renderer);
        glFinish();
    }
    // In this order, because destroying a renderer also frees its textures, and the renderer draws
    // to the window.
    SDL_DestroyTexture(texture);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}
BENCHMARK(sdlRenderer)
    ->Name("images-draw/against SDL's own renderer")
    ->UseRealTime()

    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::engine
