/*
 * Draws real pictures offscreen and compares single pixels, so that stacking, alpha and masks are
 * checked in the result and not just in the draw calls. The red quad covers 0 to 60 on both axes
 * and the blue one 30 to 90, so they overlap around (45, 45). colorAt() runs the player before it
 * reads, and changes made before the call are therefore in the picture.
 */
#include <gmock/gmock.h>

#include "display/drawing/Color.h"
#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"
#include "tests/support/Player.h"

namespace game::display {
namespace {

using testing::ElementsAre;

constexpr int SIDE = 100;

/// A real picture, 100 pixels wide and high.
struct PictureTest : testing::Test {
    // Half of 100 is seen on each side of the centre (50, -50), so one unit is one pixel and the
    // display's origin falls on the top-left corner.
    PictureTest() { player.game().mainCamera = {.position = {SIDE / 2, -SIDE / 2}, .halfHeight = SIDE / 2}; }

    Ref<Quad> addQuad(DisplayObjectContainer& parent, float place, uint32_t color) {
        const Ref<Quad> quad = make<Quad>(60, 60, color);
        quad->setX(place);
        quad->setY(place);
        parent.addChild(quad);
        return quad;
    }

    /// Red, green and blue of a pixel, counted from the top-left corner.
    std::array<int, 3> colorAt(int x, int y) {
        player.frames();
        const engine::Picture picture = player.picture();
        // The picture's rows run from the bottom up with four bytes a pixel: (0, 0) starts at (99
        // × 100 + 0) × 4 = 39600.
        const size_t first = (static_cast<size_t>(SIDE - 1 - y) * SIDE + static_cast<size_t>(x)) * 4;
        return {std::to_integer<int>(picture.pixels[first]), std::to_integer<int>(picture.pixels[first + 1]),
                std::to_integer<int>(picture.pixels[first + 2])};
    }

    // Declared first, so that the scenery and its quads are built after the player and destroyed
    // before it.
    test::Player player{{.width = SIDE, .height = SIDE, .offscreen = true}};
    Ref<Scenery> scenery = make<Scenery>(make<Sprite>());
    Ref<Quad> red = addQuad(*scenery->root(), 0, Color::RED);
    Ref<Quad> blue = addQuad(*scenery->root(), 30, Color::BLUE);
};

TEST_F(PictureTest, theLastChildLiesOnTop) {
    EXPECT_THAT(colorAt(45, 45), ElementsAre(0, 0, 255));
    blue->setAlpha(0.5F);
    // At half alpha red keeps 128 and blue adds 127, which together make 255.
    EXPECT_THAT(colorAt(45, 45), ElementsAre(128, 0, 127));
    EXPECT_THAT(colorAt(10, 10), ElementsAre(255, 0, 0));
    blue->setAlpha(1);
    scenery->root()->swapChildren(red.get(), blue.get());
    EXPECT_THAT(colorAt(45, 45), ElementsAre(255, 0, 0));
}

TEST_F(PictureTest, masksCutAndTheirNeighboursStayWhole) {
    const Ref<Sprite> window = make<Sprite>();
    // Index 1 puts the window between red and blue.
    scenery->root()->addChildAt(window, 1);
    addQuad(*window, 0, Color::LIME);
    window->setClipRect(Rectangle{0, 0, 20, 20});
    EXPECT_THAT(colorAt(10, 10), ElementsAre(0, 255, 0));
    // The lime quad reaches to 60 but its window ends at 20, so red shows here.
    EXPECT_THAT(colorAt(25, 10), ElementsAre(255, 0, 0));

    const Ref<Quad> hole = addQuad(*scenery->root(), 80, Color::WHITE);
    scenery->root()->setChildIndex(hole.get(), 0);
    blue->setMask(hole.get());
    // The mask begins at 80 and blue ends at 90, so blue is left only between these. At (45, 45)
    // red shows through, and (95, 95) is black because a mask's own white isn't painted.
    EXPECT_THAT(colorAt(85, 85), ElementsAre(0, 0, 255));
    EXPECT_THAT(colorAt(45, 45), ElementsAre(255, 0, 0));
    EXPECT_THAT(colorAt(95, 95), ElementsAre(0, 0, 0));
}

}  // namespace
}  // namespace game::display
