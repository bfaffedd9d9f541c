/*
 * Checks how an image takes its size, texture coordinates and blend mode from its texture and its
 * settings, with a page of 100 by 50 pixels and a region of 20 by 10 in it. An image may also
 * start without a texture and get one later.
 */
#include "display/drawing/QImage.h"
#include "display/drawing/QuadBatch.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct ImageTest : SceneryTest {
    Ref<SceneryTexture> page = SceneryTexture::fromBitmapData(
        NativeTextureWrapper::getTextureWrapper(engine::Texture::create(100, 50, engine::TextureFormat::Rgba32)));
    Ref<SceneryTexture> region = make<SubTexture>(page, Rectangle{50, 0, 20, 10});
};

TEST_F(ImageTest, showsItsTexture) {
    const auto image = make<Image>(region);
    scenery->root()->addChild(image);
    EXPECT_EQ(image->uv(), region->getUVs());
    EXPECT_EQ(image->bounds(), (Rectangle{0, 0, 20, 10}));
    EXPECT_EQ(engine::drawn()[0].texture, page->texture());

    image->setTexture(page);
    EXPECT_EQ(image->bounds(), (Rectangle{0, 0, 100, 50}));
    // Setting the current texture again must not undo a size chosen by hand; readjustSize does
    // that on request.
    image->setSizeQuad(7, 7);
    image->setTexture(page);
    EXPECT_EQ(image->width(), 7) << "the same texture changes nothing";
    image->readjustSize();
    EXPECT_EQ(image->width(), 100);
    EXPECT_THROW(image->setTexture(nullptr), std::invalid_argument);
    image->setBlendMode("add");
    EXPECT_EQ(engine::drawn()[0].destinationBlend, 1);
}

TEST_F(ImageTest, showsNothingWithoutATexture) {
    const auto image = make<Image>();
    scenery->root()->addChild(image);
    // The calls must do no harm without a texture, and the blend mode must be kept for the texture
    // that arrives later.
    image->setBlendMode("add");
    image->setTexCoordsTo(3, 1, 1);
    image->readjustSize();
    const auto batch = make<QuadBatch>();
    batch->addImage(*image);
    EXPECT_EQ(batch->numQuads(), 0U);
    frame();
    image->initImage(region);
    EXPECT_EQ(engine::drawn()[0].destinationBlend, 1);
}

TEST_F(ImageTest, showsPartOfItsTexture) {
    const auto image = make<Image>(page);
    image->setTexCoordsTo(0, 0, 0);
    image->setTexCoordsTo(1, 0.5F, 0);
    image->setTexCoordsTo(2, 0, 0.5F);
    image->setTexCoordsTo(3, 0.5F, 0.5F);
    // Corners are set from the top with v pointing down, but listed from the bottom with v
    // pointing up. So corner 0 at (0, 0) appears third, as (0, 1).
    EXPECT_EQ(image->uv(), (QuadCorners{{{0, 0.5F}, {0.5F, 0.5F}, {0, 1}, {0.5F, 1}}}));

    // The same for a texture that is stored rotated: its left half is the upper one in the atlas.
    const auto turned = make<Image>(make<SubTexture>(page, std::nullopt, false, std::nullopt, true));
    // Corner 3 alone is enough to move the whole right edge: both of its corners get 0.5.
    turned->setTexCoordsTo(3, 0.5F, 1);
    EXPECT_EQ(turned->uv(), (QuadCorners{{{0, 1}, {0, 0.5F}, {1, 1}, {1, 0.5F}}}));
}

TEST_F(ImageTest, patternsMeasureTheirOwnSides) {
    const auto image = make<QImage>(region);
    image->setRotation(1);
    image->setWidth(40);
    // The region is 20 wide, so 40 means a scale of 2 along its own side, whatever the rotation.
    EXPECT_EQ(image->scaleX(), 2);
    EXPECT_EQ(image->width(), 40);
}

}  // namespace
}  // namespace game::display
