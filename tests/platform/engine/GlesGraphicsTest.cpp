#include "platform/engine/GlesGraphics.h"

#include <gtest/gtest.h>

#include "platform/engine/MeshRenderer.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Window.h"

namespace game::engine {
namespace {

std::filesystem::path shaderFolder() {
    std::filesystem::path folder = std::filesystem::current_path();
    while (!std::filesystem::exists(folder / "content/shaders")) {
        folder = folder.parent_path();
    }
    return folder / "content/shaders";
}

constexpr int SIDE = 32;

class GlesGraphicsTest : public testing::Test {
protected:
    Screen screen{SIDE, SIDE};
    Window window{"", screen, true};
    GlesGraphics graphics{screen, shaderFolder()};
    Camera camera{.position = {SIDE / 2, SIDE / 2}, .halfHeight = SIDE / 2};
};

TEST_F(GlesGraphicsTest, drawsAQuad) {
    Node node;
    MeshRenderer r(node);
    r.mesh().setPositions(std::array<Vec2, 4>{Vec2{0, 0}, {16, 0}, {0, 16}, {16, 16}});
    r.mesh().setColor(VertexColor::fromBytes(255, 0, 0, 255));
    r.mesh().setIndices(std::array<Mesh::Index, 6>{2, 1, 0, 2, 3, 1});
    r.setMaterial(make<Material>("Scenery/Sprite"));
    camera.render();
    Picture p = graphics.read(nullptr);
    for (int y = 0; y < 32; y += 4) {
        for (int x = 0; x < 32; x += 4) {
            printf("%02x%02x%02x%02x ", int(p.pixels[(y * 32 + x) * 4]), int(p.pixels[(y * 32 + x) * 4 + 1]),int(p.pixels[(y * 32 + x) * 4 + 2]), int(p.pixels[(y * 32 + x) * 4 + 3]));
        }
        printf("\n");
    }
}

}  // namespace
}  // namespace game::engine
