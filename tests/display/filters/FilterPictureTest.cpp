/*
 * Tests filters by the pixels of a rendered picture. Each test puts a filter on the red square or
 * on something around it, calls look() to render, and reads single pixels with colorAt(). Red has
 * no green in it and white has all of it, so the green channel alone tells how much of the
 * background shows through.
 */
#include <gmock/gmock.h>

#include "display/filters/BlurFilter.h"
#include "display/filters/ColorMatrixFilter.h"
#include "display/filters/GrayscaleFilter.h"
#include "tests/display/PictureTest.h"

namespace game::display {
namespace {

constexpr uint32_t RED = 0xFF0000;

/// A red square from (50, 50) to (100, 100) on a white stage.
struct FilterPictureTest : PictureTest {
    FilterPictureTest() {
        engine.mainCamera.clearColor = {1, 1, 1, 1};
        square->setColor(RED);
    }

    static int green(uint32_t color) { return static_cast<int>(color >> 8 & 0xFF); }

    Ref<Quad> square = addQuad(50, 50, 50, 50);
};

TEST_F(FilterPictureTest, withoutPassesItLooksAsBefore) {
    look();
    const engine::Picture before = picture;
    for (DisplayObject* const target : std::initializer_list<DisplayObject*>{square.get(), scenery->stage().get()}) {
        // With no passes the filter only draws its target into a texture and shows that, which
        // must not change a single pixel, be it for one quad or for the whole stage.
        target->setFilter(make<FragmentFilter>(0, 1));
        look();
        EXPECT_EQ(picture.pixels, before.pixels) << target->name();
        target->setFilter(nullptr);
    }
}

TEST_F(FilterPictureTest, aBlurSoftensTheEdgesAlike) {
    square->setFilter(make<BlurFilter>(2, 2, 1));
    look();
    EXPECT_EQ(colorAt(75, 75), RED);
    EXPECT_EQ(colorAt(30, 75), 0xFFFFFFU);
    // Walks across the edges from four pixels inside to four outside. Pixel 49 is the first
    // outside at the left and 100 the first at the right, so 49 - distance and 100 + distance
    // mirror each other.
    for (int distance = -4; distance < 4; ++distance) {
        const int left = green(colorAt(49 - distance, 75));
        EXPECT_GT(left, green(colorAt(50 - distance, 75)));
        EXPECT_NEAR(left, green(colorAt(100 + distance, 75)), 1);
        EXPECT_NEAR(left, green(colorAt(75, 49 - distance)), 1);
        EXPECT_NEAR(left, green(colorAt(75, 100 + distance)), 1);
        // Points equally far from the edge on its two sides add up to full white: what one gains
        // the other loses.
        EXPECT_NEAR(left, 255 - green(colorAt(50 + distance, 75)), 2);
    }
}

TEST_F(FilterPictureTest, aGlowSurroundsItsTargetInItsColor) {
    square->setFilter(BlurFilter::createGlow(0x0000FF, 1.5F, 2, 0.25F));
    look();
    // The glow lies beneath the square, so even the corner pixels stay pure red.
    EXPECT_EQ(colorAt(50, 50), RED);
    EXPECT_EQ(colorAt(99, 99), RED);
    EXPECT_EQ(colorAt(20, 75), 0xFFFFFFU);
    const uint32_t glow = colorAt(47, 75);
    // Blue over white leaves the blue channel full and takes from green only, more so near the
    // square.
    EXPECT_EQ(glow & 0xFF, 0xFFU);
    EXPECT_LT(green(glow), 160);
    EXPECT_GT(green(colorAt(38, 75)), green(glow));
}

TEST_F(FilterPictureTest, aShadowLiesBesideItsTarget) {
    square->setFilter(BlurFilter::createDropShadow(10, 0, 0x000000, 1, 1, 1));
    look();
    EXPECT_EQ(colorAt(51, 75), RED);
    EXPECT_EQ(colorAt(45, 75), 0xFFFFFFU);
    // Moved by 10 to the right, the shadow spans 60 to 110, and 104 is in the part that the square
    // doesn't cover.
    EXPECT_LT(green(colorAt(104, 75)), 10);
}

TEST_F(FilterPictureTest, colorsAreMixedAnew) {
    const Ref<ColorMatrixFilter> filter = make<ColorMatrixFilter>();
    square->setFilter(filter);
    square->setAlpha(0.5F);
    filter->adjustHue(1);
    look();
    // Half a turn of the hue gives red a green of about 0x99, and the alpha of 0.5 mixes it evenly
    // with the white behind: (255 + 153) / 2 = 204.
    EXPECT_NEAR(green(colorAt(75, 75)), (0xFF + 0x99) / 2, 1);
    // The filter is changed while it is in use, and the next picture has to show it without
    // setting it again.
    filter->reset().adjustSaturation(-1);
    look();
    EXPECT_NEAR(green(colorAt(75, 75)), (0xFF + 0x4C) / 2, 1);
}

TEST_F(FilterPictureTest, greyIsForAllThatIsInTheTarget) {
    const Ref<GrayscaleFilter> grey = make<GrayscaleFilter>();
    scenery->root()->setShaderFilter(grey);
    look();
    // Set on the root, it reaches the square inside: 0.299 * 255 = 76 = 0x4C for pure red.
    EXPECT_EQ(colorAt(75, 75), 0x4C4C4CU);
    scenery->root()->setShaderFilter(nullptr);
    look();
    EXPECT_EQ(colorAt(75, 75), RED);
}

TEST_F(FilterPictureTest, isCutAsItsTargetIs) {
    const Ref<Sprite> window = make<Sprite>();
    scenery->root()->addChild(window);
    window->addChild(square);
    window->setClipRect(Rectangle{0, 0, 75, 200});
    // Filters first the content and then the window that cuts it. Both pixels lie five from the
    // cut at 75, too far for this small blur to reach.
    for (DisplayObject* const filtered :
         {static_cast<DisplayObject*>(square.get()), static_cast<DisplayObject*>(window.get())}) {
        filtered->setFilter(make<BlurFilter>(1, 1, 1));
        look();
        EXPECT_EQ(colorAt(70, 75), RED);
        EXPECT_EQ(colorAt(80, 75), 0xFFFFFFU);
        filtered->setFilter(nullptr);
    }
    const Ref<Quad> shape = addQuad(0, 0, 400, 60);
    scenery->root()->setChildIndex(shape.get(), 0);
    // The old cut at x = 75 must go first, as the pixels checked below lie at that x.
    window->setClipRect({});
    square->setMask(shape.get());
    square->setFilter(make<BlurFilter>(1, 1, 1));
    look();
    // The mask ends at y = 60. It cuts the blurred result and isn't blurred itself, so the pixel
    // just above the edge is still pure red.
    EXPECT_EQ(colorAt(75, 59), RED);
    EXPECT_EQ(colorAt(75, 61), 0xFFFFFFU);
}

}  // namespace
}  // namespace game::display
