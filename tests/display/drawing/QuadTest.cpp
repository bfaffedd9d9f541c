/*
 * Tests a single colored quad and the color conversions behind it. A quad writes its shape into
 * its mesh with pivot, scale, rotation and skew already applied, while its position stays apart.
 * Color and alpha go into the vertices too, so most checks read the mesh without drawing a frame.
 * The bounds and blend mode tests place quads in the scenery, as these depend on parents and
 * neighbors.
 */
#include "display/drawing/BlendMode.h"
#include "display/drawing/Quad.h"
#include "tests/display/SceneryTest.h"

namespace game::display {
namespace {

struct QuadTest : SceneryTest {
    static QuadCorners cornersOf(const Quad& quad) {
        QuadCorners corners{};
        std::ranges::copy(quad.renderer().mesh().positions(), corners.begin());
        return corners;
    }
    static engine::VertexColor colorOf(const Quad& quad) { return quad.renderer().mesh().colors()[0]; }
};

TEST_F(QuadTest, liesAroundItsPivot) {
    const Ref<Quad> quad = make<Quad>(100, 50, 0xFF0000);
    EXPECT_EQ(cornersOf(*quad), (QuadCorners{{{0, -50}, {100, -50}, {0, 0}, {100, 0}}}));
    quad->alignPivot();
    // The pivot is the mesh's origin: moving it to (50, 25) shifts the corners by as much the
    // other way.
    EXPECT_EQ(cornersOf(*quad), (QuadCorners{{{-50, -25}, {50, -25}, {-50, 25}, {50, 25}}}));
    quad->alignPivot("center", "bottom");
    EXPECT_EQ((Point{quad->pivotX(), quad->pivotY()}), (Point{50, 50}));
    // Words that name no alignment don't throw; they put the pivot at 0.
    quad->alignPivot("middle", "?");
    EXPECT_EQ((Point{quad->pivotX(), quad->pivotY()}), (Point{0, 0}));

    quad->setTransformationMatrix({2, 0, 1, 1, 5, 6});  // twice as wide, and skewed
    // A point (x, y) goes to (2x + y, y), so the bottom right corner (100, 50) lands at (250, 50).
    // The translation (5, 6) isn't in the mesh but in x() and y().
    EXPECT_EQ(cornersOf(*quad), (QuadCorners{{{50, -50}, {250, -50}, {0, 0}, {200, 0}}}));
    EXPECT_EQ((Point{quad->x(), quad->y()}), (Point{5, 6}));
    EXPECT_EQ(quad->globalToLocal({5 + 50, 6 + 50}), (Point{0, 50}));
}

TEST_F(QuadTest, hasItsColorAndAlphaInItsVertices) {
    const Ref<Quad> quad = make<Quad>(1, 1);
    quad->setColor(0x102030);
    scenery->root()->addChild(quad);
    EXPECT_EQ(colorOf(*quad), engine::VertexColor::fromBytes(0x10, 0x20, 0x30, 255));
    quad->setAlpha(0.5F);
    EXPECT_EQ(colorOf(*quad), engine::VertexColor::fromBytes(0x10, 0x20, 0x30, 127));
    // An alpha this close to zero switches the renderer off altogether, and it has to come back on
    // with the next visible alpha.
    quad->setAlpha(0.0005F);
    EXPECT_FALSE(quad->renderer().isEnabled());
    quad->setAlpha(1);
    EXPECT_TRUE(quad->renderer().isEnabled());
}

TEST_F(QuadTest, boundsFollowWhatIsAskedFor) {
    const Ref<Quad> quad = addQuad(10, 20, 100, 50);
    quad->setPivotX(10);
    // A quad's own space has its origin at the pivot, hence -10. In the parent's space that is 10
    // - 10 = 0.
    EXPECT_EQ(quad->getBounds(quad.get()), (Rectangle{-10, 0, 100, 50}));
    EXPECT_EQ(quad->bounds(), (Rectangle{0, 20, 100, 50}));
    quad->setPivotX(0);
    quad->setScaleX(-1);
    // Mirrored around x = 10, the quad reaches from 10 - 100 = -90 to 10.
    EXPECT_EQ(quad->bounds(), (Rectangle{-90, 20, 100, 50}));

    scenery->root()->setX(5);
    EXPECT_EQ(quad->getBounds(scenery->stage().get()), (Rectangle{-85, 20, 100, 50}));
    quad->setScaleX(1);
    quad->setRotation(1.5707964F);
    const Rectangle turned = quad->bounds();
    // The quarter turn lays the height of 50 to the left of x = 10. The root's shift of 5 doesn't
    // count here, since bounds() is in the parent's space.
    EXPECT_NEAR(turned.x, -40, 0.001);
    EXPECT_NEAR(turned.height, 100, 0.001);
}

TEST_F(QuadTest, drawsWithTheBlendModeItIsGiven) {
    const Ref<Quad> quad = addQuad();
    addQuad();
    // Neighbors with the same blend mode are drawn in one call; the different mode set below
    // splits them.
    EXPECT_EQ(engine::drawn().size(), 1U);
    quad->setBlendMode(std::string("add"));
    quad->setBlendMode("");
    frame();
    EXPECT_EQ(engine::drawn()[0].destinationBlend, 1);
    EXPECT_EQ(engine::drawn()[1].destinationBlend, 10);
    EXPECT_THROW(quad->setBlendMode("brighter"), std::invalid_argument);
    // The failed call leaves the earlier mode in force.
    EXPECT_EQ(quad->blendMode(), BlendMode::ADD);
}

TEST(Color, convertsToWhatIsDrawn) {
    EXPECT_EQ(Color::toTarnColor32(0xFF0000, 0.5F), engine::VertexColor::fromBytes(255, 0, 0, 127));
    // Alpha isn't limited to 1: 1.5 * 255 = 382.5 is cut to 382, whose low eight bits are 126.
    EXPECT_EQ(Color::toTarnColor32(0, 1.5F), engine::VertexColor::fromBytes(0, 0, 0, 126));
    EXPECT_EQ(Color::fromTarnColor(Color::toTarnColor(0x12AB34, 0)), 0x12AB34U);
}

}  // namespace
}  // namespace game::display
