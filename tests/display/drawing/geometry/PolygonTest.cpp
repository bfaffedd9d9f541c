/*
 * Tests polygons: area, convexity, hit tests, triangulation, and the subclasses for rectangles and
 * ellipses. The direction of the corners matters throughout. Clockwise on a screen with y pointing
 * down gives a positive area and can be filled, while the other direction gives a negative one.
 * The constants below are shared by the shape and fill tests, and filledArea() links the two by
 * adding up the triangles that a polygon is split into.
 */
#include <gmock/gmock.h>

#include "display/drawing/geometry/Ellipse.h"
#include "display/drawing/geometry/Polygon.h"
#include "display/drawing/geometry/Rectangle.h"

namespace game::display::geometry {
namespace {

using testing::ElementsAre;

using Points = std::vector<Point>;

const Points SQUARE{{0, 0}, {10, 0}, {10, 10}, {0, 10}};
const Points SQUARE_BACKWARDS{{0, 10}, {10, 10}, {10, 0}, {0, 0}};
// The first and third edges cross at (5, 5), which leaves one triangle on the left and one on the
// right.
const Points BOW_TIE{{0, 0}, {10, 10}, {10, 0}, {0, 10}};
// The last corner is a notch that reaches in from the left up to x = 4.
const Points ARROW{{0, 0}, {10, 5}, {0, 10}, {4, 5}};
const Points COMB{{0, 0}, {50, 0}, {50, 20}, {40, 5}, {30, 20}, {20, 5}, {10, 20}};

// The triangles' areas are signed, so one with its corners in the wrong direction would lower the
// sum instead of hiding in it.
float filledArea(const Polygon& polygon) {
    float sum = 0;
    const Polygon::Triangles triangles = polygon.triangulate();
    for (size_t i = 0; i < triangles.size(); i += 3) {
        sum += Polygon({polygon.getVertex(triangles[i]), polygon.getVertex(triangles[i + 1]),
                        polygon.getVertex(triangles[i + 2])})
                   .area();
    }
    return sum;
}

TEST(Polygon, knowsItsShape) {
    // The backwards square isn't convex because only clockwise corners count as such, yet
    // contains() works in both directions. The bow tie's halves cancel out to an area of 0. The
    // outside points of arrow and comb lie in their notches.
    const struct {
        Points corners;
        float area;
        bool isConvex;
        bool isSimple;
        Point inside;
        Point outside;
    } cases[] = {
        {SQUARE, 100, true, true, {5, 5}, {15, 5}},   {SQUARE_BACKWARDS, -100, false, true, {5, 5}, {5, 15}},
        {BOW_TIE, 0, false, false, {2, 5}, {5, 2}},   {ARROW, 30, false, true, {5, 5}, {2, 5}},
        {COMB, 600, false, true, {10, 15}, {20, 15}},
    };
    for (const auto& each : cases) {
        const Polygon polygon(each.corners);
        SCOPED_TRACE(polygon.toString());
        EXPECT_EQ(polygon.area(), each.area);
        EXPECT_EQ(polygon.isConvex(), each.isConvex);
        EXPECT_EQ(polygon.isSimple(), each.isSimple);
        EXPECT_TRUE(polygon.contains(each.inside));
        EXPECT_FALSE(polygon.contains(each.outside));
    }
}

TEST(Polygon, isFilledWithTriangles) {
    EXPECT_THAT(Polygon(SQUARE).triangulate(), ElementsAre(0, 1, 2, 0, 2, 3));
    // Backwards corners aren't filled completely: one triangle comes out where the square needs
    // two.
    EXPECT_THAT(Polygon(SQUARE_BACKWARDS).triangulate(), ElementsAre(0, 1, 2));
    EXPECT_EQ(filledArea(Polygon(ARROW)), 30);
    EXPECT_EQ(filledArea(Polygon(COMB)), 600);
    EXPECT_THAT(Polygon({{0, 0}, {1, 1}}).triangulate(), ElementsAre());
    // What can't be filled still comes to an end.
    EXPECT_EQ(Polygon(BOW_TIE).triangulate().size() % 3, 0U);
    // All corners lie on one line and two are repeated, so there is no proper triangle to cut off.
    // Only the end of the loop and whole triples are checked.
    EXPECT_EQ(Polygon({{0, 0}, {1, 0}, {2, 0}, {3, 0}, {1, 0}, {0, 0}}).triangulate().size() % 3, 0U);
}

TEST(Polygon, takesOnlyCornersThatExist) {
    Polygon polygon(SQUARE);
    polygon.setVertex(3, {1, 9});
    polygon.reverse();
    // The last corner has become the first by reversing.
    EXPECT_EQ(polygon.getVertex(0), (Point{1, 9}));
    // Index 4 is one past the end; setVertex() replaces corners and doesn't append them.
    EXPECT_THROW(polygon.setVertex(4, {}), std::out_of_range);
    EXPECT_THROW(polygon.getVertex(-1), std::out_of_range);
    EXPECT_THROW(polygon.setVertex(0, {NAN, 0}), std::invalid_argument);
    EXPECT_THROW(Polygon({{0, INFINITY}}), std::invalid_argument);
    EXPECT_EQ(Polygon({{0.5F, 2}}).toString(), "[Polygon \n  [Vertex 0: x=0.5, y=2]\n]");
}

TEST(ImmutablePolygon, changesOnlyAsACopyOnceItIsFrozen) {
    const auto frozen = make<Rectangle>(0, 0, 2, 3);
    // Allowed, as nothing is frozen before the flag is set on the next line.
    frozen->setVertex(0, {});
    frozen->frozen = true;
    try {
        frozen->reverse();
        ADD_FAILURE();
    } catch (const std::logic_error& error) {
        EXPECT_STREQ(error.what(), "Rectangle cannot be modified. Call 'clone' to create a mutable copy.");
    }
    // Even adding no corners counts as a change.
    EXPECT_THROW(frozen->addVertices({}), std::logic_error);
    EXPECT_THROW(frozen->setVertex(0, {}), std::logic_error);
    // The copy must not take over the frozen state, or this call would throw and fail the test.
    frozen->clone()->setVertex(0, {1, 1});
}

TEST(Rectangle, hasItsEdgesInIt) {
    const auto rectangle = Polygon::createRectangle(0, 0, 2, 3);
    // The point is the lower right corner itself, so the far edges belong to the rectangle too.
    EXPECT_TRUE(rectangle->contains({2, 3}));
    EXPECT_FALSE(rectangle->contains({2, 3.1F}));
    EXPECT_EQ(rectangle->area(), 6);
    EXPECT_EQ(filledArea(*rectangle), 6);
}

TEST(Ellipse, hasAsManySidesAsItsSizeCallsFor) {
    EXPECT_EQ(Polygon::createCircle(0, 0, 1)->numVertices(), 6);
    // A circumference of 628.3 with 157 sides makes about 4 units a side. A radius of 1 would get
    // too few that way and has 6, and a huge one stops at 0xFFFF. An explicit number of sides is
    // taken as it is.
    EXPECT_EQ(Polygon::createCircle(0, 0, 100)->numVertices(), 157);
    EXPECT_EQ(Polygon::createCircle(0, 0, 1e12F)->numVertices(), 0xFFFF);
    EXPECT_EQ(Ellipse(0, 0, 1, 1, 8).numVertices(), 8);

    const auto ellipse = Polygon::createEllipse(10, 0, 20, 5);
    EXPECT_TRUE(ellipse->contains({29, 0}));
    EXPECT_FALSE(ellipse->contains({10, 6}));
    // This is the area of the true ellipse, pi * 20 * 5. The triangles fill slightly less, since
    // their outer edges are chords.
    EXPECT_NEAR(ellipse->area(), 314.159, 0.001);
    EXPECT_GT(filledArea(*ellipse), 300);
    EXPECT_THAT(Polygon::createCircle(0, 0, 1)->triangulate(), ElementsAre(0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 5));
}

}  // namespace
}  // namespace game::display::geometry
