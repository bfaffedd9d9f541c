// The simplest object that can be drawn.
#pragma once

#include "platform/engine/MeshRenderer.h"

namespace game::test {

/// A rectangle that shows its material's whole texture.
struct Card {
    using Vec2 = engine::Vec2;

    explicit Card(Ref<engine::Material> material, engine::Bounds box = {{0, 0}, {1, 1}}, int order = 0,
                  engine::MeshRenderer::Tie tie = engine::MeshRenderer::Tie::Normal)
        : renderer(node, tie) {
        const Vec2 size = box.size();
        renderer.mesh().append(
            std::array<engine::Vertex, 4>{
                {{{0, 0}, {0, 0}, {}}, {{size.x, 0}, {1, 0}, {}}, {{0, size.y}, {0, 1}, {}}, {size, {1, 1}, {}}}},
            std::array<engine::Mesh::Index, 6>{2, 3, 1, 2, 1, 0});
        node.setPosition(box.min);
        renderer.setMaterial(std::move(material));
        renderer.setSortingOrder(order);
    }

    engine::Node node;
    engine::MeshRenderer renderer;
};

}  // namespace game::test
