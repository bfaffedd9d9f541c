/*
 * Checks points, rectangles and matrices against values worked out by hand. Rectangles are given
 * as x, y, width and height, and the cases keep to edges, empty areas and extreme scales, where
 * such arithmetic tends to go wrong. Matrix results are compared with a small tolerance.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "platform/geom/Matrix.h"
#include "platform/geom/Rectangle.h"

namespace game {
namespace {

void expectNear(Point actual, Point expected) {
    EXPECT_NEAR(actual.x, expected.x, 1e-4);
    EXPECT_NEAR(actual.y, expected.y, 1e-4);
}

TEST(Point, interpolatesFromTheSecondToTheFirst) {
    // The factor is the weight of the first point: 0.25 of (10, 20) is (2.5, 5).
    EXPECT_EQ(Point::interpolate({10, 20}, {0, 0}, 0.25f), (Point{2.5f, 5}));
    EXPECT_EQ(Point::distance({1, 1}, {4, 5}), 5);
}

TEST(Rectangle, intersectionIsAllZerosUnlessAreasOverlap) {
    const Rectangle square{10, 10, 10, 10};
    const struct {
        Rectangle other, expected;
    } cases[] = {
        {{15, 5, 20, 10}, {15, 10, 5, 5}},  // over a corner
        {{12, 12, 2, 2}, {12, 12, 2, 2}},   // inside
        {{20, 10, 5, 5}, {}},               // touching
        {{30, 12, 5, 5}, {}},               // apart in one direction only
        {{15, 15, 0, 5}, {}},               // without an area
    };
    // Each pair is tried both ways round, and `intersects` must agree with whether the
    // intersection is all zeros.
    for (const auto& [other, expected] : cases) {
        EXPECT_EQ(square.intersection(other), expected);
        EXPECT_EQ(other.intersection(square), expected);
        EXPECT_EQ(square.intersects(other), expected != Rectangle());
    }
}

TEST(Rectangle, unionLeavesOutEmptyOnes) {
    const Rectangle square{10, 10, 10, 10};
    EXPECT_EQ(square.unionWith({0, 12, 2, 20}), (Rectangle{0, 10, 20, 22}));
    // Counted as a point at the origin, the empty one would stretch the result to {0, 0, 20, 20}.
    EXPECT_EQ(square.unionWith({}), square);
    EXPECT_EQ(Rectangle().unionWith(square), square);
}

TEST(Rectangle, containsItsOwnAreaAndItsLeftAndTopEdges) {
    const Rectangle square{10, 10, 10, 10};
    EXPECT_TRUE(square.contains(square));
    EXPECT_FALSE(square.contains(square.inflated(1, 0)));
    EXPECT_TRUE(square.contains(Point{10, 10}));
    // The right edge, x = 10 + 10, is outside, yet the square contains itself.
    EXPECT_FALSE(square.contains(Point{20, 10}));
}

TEST(Matrix, stepsApplyInTheOrderTheyWereAdded) {
    Matrix matrix;
    matrix.scale(2, 3);
    matrix.rotate(std::numbers::pi_v<float> / 2);
    matrix.translate(10, 0);
    // (1, 1) is scaled to (2, 3), turned to (-3, 2) and moved to (7, 2). The delta below leaves
    // out the move.
    expectNear(matrix.transform({1, 1}), {7, 2});
    expectNear(matrix.deltaTransform({1, 1}), {-3, 2});
}

TEST(Matrix, inverseUndoesItHoweverSmallTheScale) {
    const Matrix matrix{2, 1, -1, 3, 5, -7};
    expectNear(matrix.inverted().transform(matrix.transform({3, 4})), {3, 4});
    // The determinant, 7e-48, is too small for a float and would become 0, making this look like a
    // matrix without an inverse.
    const Matrix tiny{2e-24f, 1e-24f, -1e-24f, 3e-24f, 0, 0};
    expectNear(tiny.inverted().transform(tiny.transform({3, 4})), {3, 4});
    // With a determinant of 0 there is nothing to undo but the move, so the result is zeros and
    // the negated offset.
    EXPECT_EQ((Matrix{1, 1, 1, 1, 5, 6}.inverted()), (Matrix{0, 0, 0, 0, -5, -6}));
}

}  // namespace
}  // namespace game
