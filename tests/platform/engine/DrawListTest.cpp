/*
 * Checks how the renderers' meshes become a sorted list of draw calls, and that the list is
 * updated rather than rebuilt when little changes. Cards are put in the scene, drawn() returns the
 * resulting calls, and screen() gives the geometry behind them with its revision numbers. The draw
 * list is shared and reached through DrawList::current(), so cards join it by merely existing. The
 * last test compares the updated geometry with newly drawn geometry after thousands of random
 * changes.
 */
#include <gmock/gmock.h>

#include <random>

#include "platform/engine/DrawList.h"
#include "platform/engine/Drawn.h"
#include "tests/platform/engine/Card.h"

namespace game::engine {

// Stands outside the unnamed namespace because comparing whole vectors of vertices finds it by
// argument-dependent lookup, which searches the namespace of Vertex and doesn't follow into an
// unnamed one.
bool operator==(const Vertex& a, const Vertex& b) {
    return a.position == b.position && a.uv == b.uv && a.color == b.color;
}

namespace {

using test::Card;
using testing::ElementsAre;

const Bounds UNIT{{0, 0}, {1, 1}};

class DrawListTest : public testing::Test {
protected:
    // The argument is a mask of layers: 1 is layer 0 alone, as 1 << 2 is layer 2 further down.
    static const Geometry& screen() { return DrawList::current().screen(1); }

    /// The left edges of all cards, in the order of drawing.
    static std::vector<float> order() {
        std::vector<float> edges;
        for (const Drawn& call : drawn()) {
            // A card has four vertices and the first is its lower left corner, so every fourth
            // vertex gives one card's edge. This holds only while the scene consists of unrotated
            // cards.
            for (size_t i = 0; i < call.vertices.size(); i += 4) {
                edges.push_back(call.vertices[i].position.x);
            }
        }
        return edges;
    }

    Ref<Material> wood = make<Material>("Scenery/Sprite");
    Ref<Material> iron = make<Material>("Scenery/Sprite");
};

TEST_F(DrawListTest, neighboursOfOneMaterialShareACall) {
    // Created out of order on purpose. Drawn by sorting order, the second card takes vertices 4 to
    // 7, so vertex 7 is its upper right corner, and an alpha of 0.5 becomes 0x8000. The third card
    // starts at vertex 8, which turns its indices 2, 3, 1, 2, 1, 0 into 10, 11, 9, 10, 9, 8.
    Card third(wood, UNIT, 3);
    Card first(wood, UNIT, 1);
    Card second(wood, {{10, 20}, {11, 21}}, 2);
    Card fourth(iron, UNIT, 4);
    second.renderer.setTint({1, 1, 1, 0.5f});

    const std::vector<Drawn> calls = drawn();
    ASSERT_EQ(calls.size(), 2u);
    EXPECT_EQ(calls[0].material, wood);
    ASSERT_EQ(calls[0].vertices.size(), 12u);
    EXPECT_EQ(calls[0].vertices[7].position, (Vec2{11, 21}));
    EXPECT_EQ(calls[0].vertices[7].color, (VertexColor{0xFFFF, 0xFFFF, 0xFFFF, 0x8000}));
    EXPECT_THAT(std::span(calls[0].indices).last(6), ElementsAre(10, 11, 9, 10, 9, 8));
    EXPECT_EQ(calls[1].material, iron);

    MaterialProperties own;
    own.set("_Outline", Vec4{1, 0, 0, 1});
    second.renderer.setProperties(own);
    // Properties of its own take the second card out of the shared call. It also separates the
    // first from the third, so with the iron card there are four calls.
    EXPECT_EQ(drawn().size(), 4u);
}

TEST_F(DrawListTest, ordersByLayerOrderTieAndAge) {
    const auto at = [](float x) { return Bounds{{x, 0}, {x + 1, 1}}; };
    Card a(wood, at(6), 5);
    Card b(wood, at(1), -32768);
    Card c(wood, at(4), 1);
    Card d(wood, at(5), 1);
    Card e(wood, at(7), -32768);
    e.renderer.setSortingLayer(1);
    Card filter(wood, at(3), 1, MeshRenderer::Tie::First);
    // Each card's x is its expected place. The layer outweighs the order, so the card at 7 comes
    // last in spite of its order of -32768. Among the three of order 1, Tie::First puts the card
    // at 3 before the older ones at 4 and 5.
    EXPECT_THAT(order(), ElementsAre(1, 3, 4, 5, 6, 7));

    b.renderer.setSortingOrder(1);
    EXPECT_THAT(order(), ElementsAre(3, 1, 4, 5, 6, 7)) << "the older of equals comes first, wherever it was before";
}

TEST_F(DrawListTest, drawsOnlyWhatIsSeen) {
    Card card(wood);
    Node parent;
    card.node.setParent(&parent);
    struct Case {
        std::string_view name;
        std::function<void()> hide;
        std::function<void()> show;
    };
    const Case cases[] = {
        {"disabled", [&] { card.renderer.setEnabled(false); }, [&] { card.renderer.setEnabled(true); }},
        {"inactive", [&] { parent.setActive(false); }, [&] { parent.setActive(true); }},
        {"on a hidden layer", [&] { parent.setLayerWithDescendants(1); }, [&] { parent.setLayerWithDescendants(0); }},
        {"without a material", [&] { card.renderer.setMaterial(nullptr); }, [&] { card.renderer.setMaterial(wood); }},
    };
    for (const Case& each : cases) {
        // Also proves that the previous case's show() brought the card back; the check after the
        // loop does this for the last case.
        EXPECT_EQ(drawn().size(), 1u) << each.name;
        each.hide();
        EXPECT_EQ(drawn().size(), 0u) << each.name;
        each.show();
    }
    EXPECT_EQ(drawn().size(), 1u);
}

TEST_F(DrawListTest, doesNoMoreThanWhatChanged) {
    Card card(wood);
    Card other(iron);
    const uint64_t vertices = screen().vertexRevision;
    const uint64_t indices = screen().indexRevision;
    // Looking again without a change must not raise the revision.
    EXPECT_EQ(screen().vertexRevision, vertices);

    card.node.setPosition({5, 0});
    EXPECT_NE(screen().vertexRevision, vertices);
    EXPECT_EQ(screen().indexRevision, indices);

    // The card leaves layer 0, is drawn by another camera, and is back before the screen is looked
    // at again. Its place in the order is the same, so the indices must not count as changed.
    card.node.setLayer(2);
    DrawList::current().picture(1 << 2);
    card.node.setLayer(0);
    EXPECT_EQ(screen().indexRevision, indices) << "seen by another camera in between";
}

TEST_F(DrawListTest, tintGoesAlongWhereColorsMeanSomethingElse) {
    const Ref<Material> outline = make<Material>("Scenery/DynamicFontOutline");
    Card card(outline);
    Card other(outline);
    card.renderer.setTint({1, 0, 0, 1});
    // With this shader the vertex colors aren't free to hold a tint. It goes to the call instead,
    // and two cards with different tints can't share one. After the change of shader the tint is
    // in the vertex colors and one call is enough.
    ASSERT_EQ(drawn().size(), 2u);
    EXPECT_EQ(drawn()[0].tint, (Vec4{1, 0, 0, 1}));
    EXPECT_EQ(drawn()[0].vertices[0].color, VertexColor());
    outline->setShader("Scenery/Sprite");
    ASSERT_EQ(drawn().size(), 1u);
    EXPECT_EQ(drawn()[0].vertices[0].color, (VertexColor{0xFFFF, 0, 0, 0xFFFF}));
}

TEST_F(DrawListTest, aMeshNeverReachesItsNeighbours) {
    Card card(wood);
    Card other(wood, {{50, 50}, {51, 51}});
    // The card has only vertices 0 to 3. In the shared buffer, 7 would be a vertex of the other
    // card, so it has to end up within the card's own, here as 3.
    card.renderer.mesh().setIndices(std::array<Mesh::Index, 3>{0, 1, 7});
    EXPECT_THAT(std::span(drawn()[0].indices).first(3), ElementsAre(0, 1, 3));
}

TEST_F(DrawListTest, nodesMayEndBeforeTheirRenderers) {
    // The optional lets the node end before the renderer that refers to it, the reverse of their
    // order in Card.
    std::optional<Node> node(std::in_place);
    MeshRenderer renderer(*node);
    renderer.mesh().resize(3);
    renderer.mesh().setIndices(std::array<Mesh::Index, 3>{0, 1, 2});
    renderer.setMaterial(wood);
    EXPECT_EQ(drawn().size(), 1u);
    node->destroy();
    EXPECT_EQ(drawn().size(), 0u);
    node.reset();
    // The renderer must cope with a change even though its node no longer exists.
    renderer.setTint({0, 0, 0, 0});
    EXPECT_EQ(drawn().size(), 0u);
}

// Whatever happens between two frames, changing the old picture must give what drawing a new one gives.
TEST_F(DrawListTest, changesInPlaceGiveTheSamePicture) {
    // The fixed seed makes a failure repeatable. The remainder is used instead of a standard
    // distribution, whose results may differ between libraries.
    std::mt19937 random(7);
    const auto number = [&](int count) { return static_cast<int>(random() % static_cast<uint32_t>(count)); };
    std::vector<std::unique_ptr<Card>> cards;
    const auto any = [&]() -> Card& { return *cards[static_cast<size_t>(number(static_cast<int>(cards.size())))]; };
    // Edits are mixed with mere looks, such as asking for a world transform or for another layer's
    // picture, because these may come between a change and the next frame. Replacing a card builds
    // the new one before the old one ends.
    const std::function<void()> changes[] = {
        [&] { any().node.setPosition({static_cast<float>(number(9)), 0}); },
        [&] { any().node.setRotation(static_cast<float>(number(360))); },
        [&] { any().renderer.setTint({1, 1, 1, static_cast<float>(number(3)) / 2}); },
        [&] { any().renderer.mesh().setColor({static_cast<uint16_t>(number(9))}); },
        [&] { any().renderer.setSortingOrder(number(5)); },
        [&] { any().renderer.setEnabled(number(2)); },
        [&] { any().renderer.setMaterial(number(2) ? wood : iron); },
        [&] { any().renderer.mesh().resize(static_cast<size_t>(3 + number(3))); },
        [&] { any().node.setActive(number(4)); },
        [&] { any().node.setLayer(number(2)); },
        [&] { any().node.worldTransform(); },
        [&] { DrawList::current().picture(2); },
        [&] { cards[static_cast<size_t>(number(static_cast<int>(cards.size())))] = std::make_unique<Card>(wood); },
        [&] {
            Node& child = any().node;
            Node* parent = number(3) ? &any().node : nullptr;
            // A node must not become its own ancestor. If the child is found on the way up from
            // the chosen parent, or is that parent, it becomes a root instead.
            for (const Node* node = parent; node; node = node->parent()) {
                parent = node == &child ? nullptr : parent;
            }
            child.setParent(parent);
        },
    };
    for (int i = 0; i < 20; ++i) {
        cards.push_back(std::make_unique<Card>(wood));
    }
    for (int frame = 0; frame < 3000; ++frame) {
        // Counts down to 0 inclusive, so a frame gets one to four changes.
        for (int i = number(4); i >= 0; --i) {
            changes[number(std::size(changes))]();
        }
        // Both cover layer 0, but the first was carried along through all frames so far while the
        // second is drawn from the present state.
        const Geometry& kept = screen();
        const Geometry& fresh = DrawList::current().picture(1);
        ASSERT_EQ(kept.vertices, fresh.vertices) << frame;
        ASSERT_EQ(kept.indices, fresh.indices) << frame;
        ASSERT_EQ(kept.calls.size(), fresh.calls.size()) << frame;
    }
}

}  // namespace
}  // namespace game::engine
