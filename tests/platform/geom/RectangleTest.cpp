#include <gtest/gtest.h>

#include "platform/geom/RectangleTools.h"
#include "platform/geom/findWayOut.h"

namespace game {
namespace {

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
    for (const auto& [other, expected] : cases) {
        EXPECT_EQ(square.intersection(other), expected);
        EXPECT_EQ(other.intersection(square), expected);
        EXPECT_EQ(square.intersects(other), expected != Rectangle());
    }
}

TEST(Rectangle, unionLeavesOutEmptyOnes) {
    const Rectangle square{10, 10, 10, 10};
    EXPECT_EQ(square.unionWith({0, 12, 2, 20}), (Rectangle{0, 10, 20, 22}));
    EXPECT_EQ(square.unionWith({}), square);
    EXPECT_EQ(Rectangle().unionWith(square), square);
}

TEST(Rectangle, containsItsOwnAreaAndItsLeftAndTopEdges) {
    const Rectangle square{10, 10, 10, 10};
    EXPECT_TRUE(square.contains(square));
    EXPECT_FALSE(square.contains(square.inflated(1, 0)));
    EXPECT_TRUE(square.contains(Point{10, 10}));
    EXPECT_FALSE(square.contains(Point{20, 10}));
}

TEST(Rectangle, findsTheNearestWayOutFromUnderOthers) {
    const Rectangle area{0, 0, 200, 100};
    const Rectangle box{50, 40, 40, 20};
    const std::vector<Rectangle> under{{80, 0, 30, 50}};
    EXPECT_EQ(findWayOut(box, {}, area, Axis::X), 0);
    EXPECT_EQ(findWayOut(box, under, area, Axis::X), -14);
    EXPECT_EQ(findWayOut(box, under, area, Axis::Y), 14);
    EXPECT_EQ(findWayOut(box, std::vector<Rectangle>{under[0], {0, 0, 45, 100}}, area, Axis::X), 64);
    EXPECT_EQ(findWayOut(box, std::vector<Rectangle>{{80, 0, 30, 90}}, area, Axis::Y), std::nullopt);
}

TEST(RectangleTools, clampsPointsAndComparesEdges) {
    const Rectangle square{10, 10, 10, 10};
    EXPECT_EQ(RectangleTools::clampPoint(square, {25, 12}), (Point{20, 12}));
    EXPECT_TRUE(RectangleTools::edgeOverlaps(square, {0, 0, 20, 5}));
    EXPECT_FALSE(RectangleTools::edgeOverlaps(square, {20, 20, 10, 10}));
}

}  // namespace
}  // namespace game
