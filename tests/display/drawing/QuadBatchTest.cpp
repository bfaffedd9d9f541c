/*
 * Tests a batch that copies quads and images into one mesh, and an image built on it that
 * stretches its middle parts while its corners keep their size. Most checks read the mesh
 * positions directly, four corners to a quad, with y pointing up while the scenery's y points
 * down. The batch takes a quad over at the moment it is added. The scaled image instead puts off
 * its work: setters only note the change, and the parts are made when a frame is drawn or the
 * bounds are asked for.
 */
#include <gmock/gmock.h>

#include "display/drawing/Scale9Image.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

using testing::ElementsAre;

Ref<SubTexture> page(int width, int height) {
    return SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(width, height, engine::TextureFormat::Rgba32)));
}

struct QuadBatchTest : SceneryTest {
    Ref<QuadBatch> batch = make<QuadBatch>();

    QuadBatchTest() { scenery->root()->addChild(batch); }

    // The corners come in the order bottom left, bottom right, top left, top right, in the batch's
    // mesh coordinates.
    QuadCorners corners(size_t quad) const {
        QuadCorners result{};
        std::ranges::copy(batch->renderer().mesh().positions().subspan(quad * 4, 4), result.begin());
        return result;
    }
};

TEST_F(QuadBatchTest, copiesQuadsAsTheyStand) {
    const auto quad = make<Quad>(10, 10, 0xFF0000);
    quad->setX(5);
    quad->setY(5);
    batch->addQuad(*quad);
    quad->setRotation(1.5707964F);
    quad->setScaleX(2);
    quad->setColor(0x00FF00);
    batch->setPivotX(100);
    // The same quad is added twice with changes between, so the first copy shows whether later
    // changes reach it. The batch's pivot counts only for what is added after it was set: quad 0
    // stays at x = 5, while quad 1 is moved 100 to the left.
    batch->addQuad(*quad);

    EXPECT_EQ(corners(0), (QuadCorners{{{5, -15}, {15, -15}, {5, -5}, {15, -5}}}));
    // A local point (x, y) becomes (5 - y, 5 + 2x) by scale, quarter turn and position. The bottom
    // left corner (0, 10) gives (-5, 5), then (-105, 5) with the pivot and (-105, -5) with y
    // pointing up.
    const QuadCorners turned{{{-105, -5}, {-105, -25}, {-95, -5}, {-95, -25}}};
    for (size_t i = 0; i < 4; ++i) {
        EXPECT_NEAR(corners(1)[i].x, turned[i].x, 1e-4);
        EXPECT_NEAR(corners(1)[i].y, turned[i].y, 1e-4);
    }
    EXPECT_EQ(batch->numQuads(), 2u);
    const auto calls = engine::drawn();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0].texture, nullptr);
    EXPECT_EQ(calls[0].vertices[0].color, engine::VertexColor::fromBytes(255, 0, 0, 255));
    // Vertex 4 is the first corner of the second quad, as both quads share one draw call.
    EXPECT_EQ(calls[0].vertices[4].color, engine::VertexColor::fromBytes(0, 255, 0, 255));

    batch->reset();
    EXPECT_EQ(batch->numQuads(), 0u);
    EXPECT_TRUE(engine::drawn().empty());
}

TEST_F(QuadBatchTest, drawsImagesFromTheirPage) {
    const auto texture = page(100, 100);
    const auto image = make<Image>(make<SubTexture>(texture, Rectangle{0, 50, 50, 50}));
    image->setColor(0x123456);
    // Has to be set before addImage(), as the colors are copied there. The image's own color is
    // then left out and white is drawn, with the alpha of the batch.
    batch->ignoreColors = true;
    batch->addImage(*image);
    batch->setAlpha(0.5F);
    const auto calls = engine::drawn();
    ASSERT_EQ(calls.size(), 1u);
    EXPECT_EQ(calls[0].texture, texture->texture());
    // The region is the lower left quarter of the page. As v grows upwards from the bottom, its
    // top right corner lies at (0.5, 0.5).
    EXPECT_EQ(calls[0].vertices[3].uv, (engine::Vec2{0.5F, 0.5F}));
    EXPECT_EQ(calls[0].vertices[0].color, engine::VertexColor::fromFloats({1, 1, 1, 0.5F}));
    EXPECT_EQ(batch->texture(), texture->root());
}

TEST_F(QuadBatchTest, boundsAreThoseOfItsQuads) {
    batch->setX(100);
    // An empty batch still has a place: a rectangle without size at its own position.
    EXPECT_EQ(batch->getBounds(scenery->stage().get()), (Rectangle{100, 0, 0, 0}));
    batch->addQuad(*make<Quad>(10, 20));
    EXPECT_EQ(batch->getBounds(scenery->stage().get()), (Rectangle{100, 0, 10, 20}));
    EXPECT_EQ(batch->getBounds(batch.get()), (Rectangle{0, 0, 10, 20}));
}

struct Scale9ImageTest : SceneryTest {
    Ref<Scale9Textures> textures = make<Scale9Textures>(page(30, 30), Rectangle{10, 10, 10, 10});

    static std::vector<Rectangle> parts(Scale9Image& image) {
        // Called for its effect and not its result: it makes the image lay out its parts, without
        // which the mesh would still be the one from before the last setters.
        image.getBounds(&image);
        std::vector<Rectangle> result;
        const std::span<const engine::Vec2> corners = image.renderer().mesh().positions();
        for (size_t i = 0; i < corners.size(); i += 4) {
            const engine::Vec2 bottomLeft = corners[i];
            const engine::Vec2 topRight = corners[i + 3];
            // Turns the corners back into rectangles with y pointing down, so the top is the
            // negated y of the upper corner.
            result.push_back({bottomLeft.x, -topRight.y, topRight.x - bottomLeft.x, topRight.y - bottomLeft.y});
        }
        return result;
    }
};

TEST_F(Scale9ImageTest, keepsItsCorners) {
    const auto image = make<Scale9Image>(textures);
    EXPECT_EQ(image->getBounds(image.get()), (Rectangle{0, 0, 30, 30}));
    image->setWidth(100);
    image->setHeight(50);
    // The corners stay 10 by 10, which leaves 100 - 20 = 80 for the middle column and 50 - 20 = 30
    // for the middle row. Parts come row by row from the top left.
    EXPECT_THAT(parts(*image),
                ElementsAre(Rectangle{0, 0, 10, 10}, Rectangle{10, 0, 80, 10}, Rectangle{90, 0, 10, 10},
                            Rectangle{0, 10, 10, 30}, Rectangle{10, 10, 80, 30}, Rectangle{90, 10, 10, 30},
                            Rectangle{0, 40, 10, 10}, Rectangle{10, 40, 80, 10}, Rectangle{90, 40, 10, 10}));
    // Too narrow for two sides of 10: they shrink to 7.5 each, and the middle column is left out,
    // so six parts remain. The pivot at the right edge moves them to start at -15.
    image->setWidth(15);
    image->alignPivot("right", "top");
    EXPECT_THAT(parts(*image), ElementsAre(Rectangle{-15, 0, 7.5F, 10}, Rectangle{-7.5F, 0, 7.5F, 10},
                                           Rectangle{-15, 10, 7.5F, 30}, Rectangle{-7.5F, 10, 7.5F, 30},
                                           Rectangle{-15, 40, 7.5F, 10}, Rectangle{-7.5F, 40, 7.5F, 10}));
    image->setWidth(100);
    image->setTextureScale(2);
    // With scale 2 the sides are 20 wide, leaving 100 - 40 = 60 between them. The pivot is still
    // 15 from the earlier width, so the middle starts at -15 + 20 = 5.
    EXPECT_EQ(parts(*image)[1], (Rectangle{5, 0, 60, 20}));
}

TEST_F(Scale9ImageTest, isMadeAnewOnceAFrame) {
    const auto image = make<Scale9Image>(textures);
    scenery->root()->addChild(image);
    image->setWidth(60);
    image->setColor(0xFF0000);
    EXPECT_EQ(image->numQuads(), 0u);
    frame();
    EXPECT_EQ(image->numQuads(), 9u);
    EXPECT_EQ(engine::drawn()[0].vertices[0].color, engine::VertexColor::fromBytes(255, 0, 0, 255));
    EXPECT_THROW(make<Scale9Image>(nullptr), std::invalid_argument);
}

TEST_F(Scale9ImageTest, leavesOutWhatWasCutOffItsTexture) {
    // The picture has 40 by 30 pixels. 15 transparent columns were cut off at the left, more than the whole left part.
    const auto trimmed = make<SubTexture>(page(25, 30), std::nullopt, false, Rectangle{-15, 0, 40, 30});
    // The columns are 10, 20 and 10 wide, and the picture begins at 15. The left column is empty
    // in all three rows, which leaves 9 - 3 = 6 parts.
    const auto image = make<Scale9Image>(make<Scale9Textures>(trimmed, Rectangle{10, 10, 20, 10}));
    EXPECT_EQ(image->frameWidth(), 40);
    EXPECT_EQ(parts(*image).size(), 6u);
}

TEST(Scale9Textures, checksItsGrid) {
    const auto texture = page(30, 20);
    // The texture is 30 by 20, so the last two grids are one pixel too large: 10 + 21 = 31 and 5 +
    // 16 = 21. Only the start of the message is compared.
    const std::pair<Rectangle, std::string> cases[] = {
        {{10, 5, 0, 5}, "The width of the scale9Grid must be greater than zero."},
        {{10, 5, 5, -1}, "The height of the scale9Grid must be greater than zero."},
        {{10, 5, 21, 5}, "The sum of the x and width properties"},
        {{10, 5, 20, 16}, "The sum of the y and height properties"},
    };
    for (const auto& [grid, message] : cases) {
        try {
            [[maybe_unused]] const Scale9Textures textures(texture, grid);
            ADD_FAILURE() << message;
        } catch (const std::invalid_argument& error) {
            EXPECT_THAT(error.what(), testing::StartsWith(message));
        }
    }
    // A grid may reach exactly to the edge: 10 + 20 = 30 and 5 + 15 = 20 are accepted.
    EXPECT_EQ(Scale9Textures(texture, {10, 5, 20, 15}).slice(Scale9Textures::Left, Scale9Textures::Middle)->region(),
              (Rectangle{0, 5, 10, 15}));
}

}  // namespace
}  // namespace game::display
