#include <gtest/gtest.h>

#include "platform/engine/DrawList.h"
#include "platform/engine/Drawn.h"
#include "platform/engine/MeshRenderer.h"

namespace game::engine {
namespace {

struct Picture {
    Node node;
    MeshRenderer renderer;

    explicit Picture(const Ref<Material>& material, int order = 0, MeshRenderer::Tie tie = MeshRenderer::Tie::Normal)
        : renderer(node, tie) {
        renderer.mesh().setPositions(std::array<Vec2, 4>{Vec2{0, 0}, {1, 0}, {0, 1}, {1, 1}});
        renderer.mesh().setIndices(std::array<Mesh::Index, 6>{2, 1, 0, 2, 3, 1});
        renderer.setMaterial(material);
        renderer.setSortingOrder(order);
    }
};

TEST(DrawList, neighboursOfOneMaterialShareACall) {
    const Ref<Material> wood = make<Material>("Scenery/Sprite");
    const Ref<Material> iron = make<Material>("Scenery/Sprite");
    Picture third(wood, 3), first(wood, 1), second(wood, 2), fourth(iron, 4);
    second.node.setPosition({10, 20});

    const std::vector<Drawn> calls = drawn();

    ASSERT_EQ(calls.size(), 2u);
    EXPECT_EQ(calls[0].material, wood);
    ASSERT_EQ(calls[0].vertices.size(), 12u);
    EXPECT_EQ(calls[0].vertices[7].position, (Vec2{11, 21}));
    EXPECT_EQ(calls[0].indices.back(), 9u);
    EXPECT_EQ(calls[1].material, iron);
}

}  // namespace
}  // namespace game::engine
