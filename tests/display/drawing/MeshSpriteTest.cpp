/*
 * Tests the classes that draw many textured quads as one mesh: a sprite that shows its own quads,
 * a generator that turns quads into snapshots, and a player that shows such snapshots. The fixture
 * keeps a page with a single region, and addDisplays() fills a sprite or generator with quads from
 * it. Each quad lies at an x equal to its number, which lets order() read the stacking back from
 * the drawn vertices. A new order is drawn only after updateMesh(), so the ordering test calls it
 * between a change and its check.
 */
#include <gmock/gmock.h>

#include "display/drawing/MeshSprite.h"
#include "display/drawing/MeshSpriteGenerator.h"
#include "display/drawing/MeshSpritePlayer.h"
#include "display/textures/ConcreteTexture.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

using engine::Vec2;
using testing::ElementsAre;

struct MeshSpriteTest : SceneryTest {
    MeshSpriteTest() {
        // Four bytes for each of 40 by 40 pixels. The region is 20 wide, so its right edge lies at
        // u = 20 / 40 = 0.5.
        page = make<TextureAtlas>(SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(40 * 40 * 4), 40, 40));
        page->addRegion("part", {0, 0, 20, 20});
    }

    /// Adds displays whose left edges are at their own numbers, so that the vertices tell which quad is which.
    std::vector<Ref<MeshDisplay>> addDisplays(MeshSprite& sprite, int count) const {
        std::vector<Ref<MeshDisplay>> displays;
        for (int i = 0; i < count; ++i) {
            displays.push_back(make<MeshDisplay>(page->getTexture("part"), 0, 0));
            sprite.add(displays.back());
            // Activation has to follow add(): a display that was merely added has no index in the
            // sprite, even if it was active before.
            displays.back()->setActive(true);
            displays.back()->SetMatrix({1, 0, 0, 1, static_cast<float>(i), 0});
        }
        return displays;
    }

    template <class Sprite>
    Ref<Sprite> shown() const {
        const Ref<Sprite> sprite = make<Sprite>();
        scenery->root()->addChild(sprite);
        return sprite;
    }

    /// The numbers of the quads that the next frame draws, bottom first.
    static std::vector<int> order() {
        std::vector<int> quads;
        for (const engine::Drawn& call : engine::drawn()) {
            // A quad takes six indices, the first of which names a corner on its left edge. Its x
            // equals the display's number only while the sprite itself stands at x = 0.
            for (size_t i = 0; i < call.indices.size(); i += 6) {
                quads.push_back(static_cast<int>(call.vertices[call.indices[i]].position.x));
            }
        }
        return quads;
    }

    Ref<TextureAtlas> page;
};

TEST_F(MeshSpriteTest, placesAQuadAroundItsPivot) {
    const auto sprite = shown<MeshSprite>();
    const auto display = make<MeshDisplay>(page->getTexture("part"), 10, 10);
    display->setActive(true);  // not in a sprite yet
    display->SetMatrix({});
    sprite->add(display);
    display->setActive(true);
    display->SetMatrix({1, 0, 0, 1, 100, 50});
    sprite->updateMesh();

    const auto calls = engine::drawn();
    ASSERT_EQ(calls.size(), 1U);
    const auto& corners = calls[0].vertices;
    EXPECT_EQ(calls[0].texture, page->texture()->texture());
    // The pivot (10, 10) lies at (100, 50), so the quad spans x 90 to 110 and y 40 to 60. Mesh
    // positions have y pointing up, which makes the bottom left corner (90, -60) and the top right
    // one (110, -40).
    EXPECT_EQ(corners[0].position, (Vec2{90, -60}));
    EXPECT_EQ(corners[3].position, (Vec2{110, -40}));
    EXPECT_EQ(corners[3].uv, (Vec2{0.5F, 1}));
    EXPECT_EQ(sprite->getBounds(scenery->stage().get()), (Rectangle{90, 40, 20, 20}));

    display->SetMatrix({0, 2, -1, 0, 0, 0});  // twice as wide, then a quarter turn
    sprite->updateMesh();
    // The matrix maps (x, y) to (-y, 2x). Corners at -10 and 10 thus reach from -10 to 10 across
    // and from -20 to 20 down.
    EXPECT_EQ(sprite->getBounds(nullptr), (Rectangle{-10, -20, 20, 40}));
}

TEST_F(MeshSpriteTest, drawsItsQuadsInTheirOrder) {
    const auto sprite = shown<MeshSprite>();
    sprite->initMesh(5);
    const auto displays = addDisplays(*sprite, 5);
    sprite->updateMesh();
    EXPECT_THAT(order(), ElementsAre(0, 1, 2, 3, 4));

    sprite->setDisplayIndex(displays[1].get(), 3);
    EXPECT_THAT(order(), ElementsAre(0, 1, 2, 3, 4));  // the order only changes with the next update
    sprite->updateMesh();
    EXPECT_THAT(order(), ElementsAre(0, 2, 3, 1, 4));
    sprite->setDisplayIndex(displays[1].get(), 1);
    // Both 7 and -1 put a display at the end. From 0, 1, 2, 3, 4 the two calls lead to 1, 2, 3, 4,
    // 0 and then to 1, 3, 4, 0, 2.
    sprite->setDisplayIndex(displays[0].get(), 7);
    sprite->setDisplayIndex(displays[2].get(), -1);
    displays[4]->setActive(false);
    sprite->updateMesh();
    EXPECT_THAT(order(), ElementsAre(1, 3, 0, 2));
    // An inactive display isn't drawn but keeps its place in the order, here between 3 and 0.
    EXPECT_EQ(sprite->getDisplayIndex(displays[4].get()), 2);

    const auto other = make<MeshSprite>();
    other->add(displays[0]);
    EXPECT_EQ(other->getDisplayIndex(displays[0].get()), -1);
}

TEST_F(MeshSpriteTest, fadesWithItsParents) {
    const auto sprite = shown<MeshSprite>();
    const auto displays = addDisplays(*sprite, 1);
    displays[0]->setColor(1, 0.5F, 0, 0.5F);
    scenery->root()->setAlpha(0.5F);
    // The alpha of the display and that of the root are multiplied: 0.5 * 0.5 * 255 = 63.75, cut
    // to 63. The color channels aren't multiplied by alpha. Unlike a new order, the color is drawn
    // without a call of updateMesh().
    EXPECT_EQ(engine::drawn()[0].vertices[0].color, engine::VertexColor::fromBytes(255, 127, 0, 63));
    scenery->root()->setAlpha(0);
    EXPECT_TRUE(engine::drawn().empty());
}

TEST_F(MeshSpriteTest, aDisplayOutlivesItsSprite) {
    auto sprite = make<MeshSprite>();
    const auto displays = addDisplays(*sprite, 1);
    // The displays are still held by the vector when the sprite goes, so they must lose their link
    // to it; the calls below would otherwise reach a sprite that is gone.
    sprite.reset();
    displays[0]->SetMatrix({});
    displays[0]->setColor(1, 1, 1, 1);
    EXPECT_EQ(displays[0]->parent(), nullptr);
}

TEST_F(MeshSpriteTest, snapshotsShareWhatDidNotChange) {
    const auto generator = make<MeshSpriteGenerator>();
    const auto displays = addDisplays(*generator, 3);
    const MeshSnapshot first = generator->getMeshSnapshot();
    const MeshSnapshot same = generator->getMeshSnapshot();
    // These compare the pointers and not the contents: an unchanged array is handed out again
    // instead of being copied.
    EXPECT_EQ(same.vertices, first.vertices);
    EXPECT_EQ(same.uv, first.uv);
    EXPECT_EQ(same.colors32, first.colors32);

    displays[0]->setColor(1, 0, 0, 1);
    const MeshSnapshot red = generator->getMeshSnapshot();
    EXPECT_EQ(red.vertices, first.vertices);
    EXPECT_EQ(red.uv, first.uv);
    // A snapshot already handed out must keep its colors, so a change has to go into a new array.
    EXPECT_EQ((*first.colors32)[0], engine::VertexColor());
    EXPECT_EQ((*red.colors32)[0], engine::VertexColor::fromBytes(255, 0, 0, 255));

    displays[0]->setActive(false);
    generator->setDisplayIndex(displays[2].get(), 0);
    const MeshSnapshot fewer = generator->getMeshSnapshot();
    // Two active quads with four corners each are left, and display 2 is now the first of them.
    ASSERT_EQ(fewer.vertices->size(), 8U);
    EXPECT_EQ((*fewer.vertices)[0].x, 2);
    EXPECT_EQ(fewer.colors32->size(), 8U);
}

TEST_F(MeshSpriteTest, aPlayerShowsTheSnapshotsInAnyOrder) {
    const auto generator = make<MeshSpriteGenerator>();
    const auto displays = addDisplays(*generator, 3);
    const MeshSnapshot three = generator->getMeshSnapshot();
    displays[1]->setActive(false);
    const MeshSnapshot two = generator->getMeshSnapshot();

    const auto player = shown<MeshSpritePlayer>();
    player->initTexture(*page);
    player->setAlpha(0.5F);
    player->setMeshSnapshot(two);
    EXPECT_THAT(order(), ElementsAre(0, 2));
    // Going from two quads to three and back checks that the player's mesh can grow and shrink
    // without keeping quads of the snapshot before.
    player->setMeshSnapshot(three);
    EXPECT_THAT(order(), ElementsAre(0, 1, 2));
    player->setMeshSnapshot(two);
    EXPECT_THAT(order(), ElementsAre(0, 2));
    EXPECT_EQ(engine::drawn()[0].vertices[0].color, engine::VertexColor::fromFloats({1, 1, 1, 0.5F}));
}

}  // namespace
}  // namespace game::display
