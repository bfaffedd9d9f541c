/*
 * Checks the curve that moves an object through given points: positions along it, its length,
 * degenerate input, rotation and a moving end. follow() sets a new curve on the shared object and
 * must come before missAt(), which moves the object and returns its distance from the expected
 * point.
 */
#include <gtest/gtest.h>

#include <cmath>
#include <numbers>

#include "board_view/panels/BezierAnimator.h"
#include "display/tree/Sprite.h"
#include "tests/support/Player.h"

namespace game::board_view {
namespace {

struct BezierAnimatorTest : testing::Test {
    void follow(const std::vector<Point>& points) { curve = make<BezierAnimator>(object, points); }
    float missAt(float progress, Point expected) {
        curve->setProgress(progress);
        return Point::distance({object->x(), object->y()}, expected);
    }

    test::Player player;
    Ref<display::Sprite> object = make<display::Sprite>();
    Ref<BezierAnimator> curve;
};

TEST_F(BezierAnimatorTest, goesSmoothlyThroughItsPoints) {
    // The control points are (30, 45) and (60, 90), then (120, 90) and (150, 45).
    follow({{0, 0}, {90, 90}, {180, 0}});
    EXPECT_LT(missAt(0, {0, 0}), 0.01);
    // A quarter of the way is the middle of the first of two segments: x is (0 + 3 * 30 + 3 * 60 +
    // 90) / 8 = 45, and y is 495 / 8 = 61.875.
    EXPECT_LT(missAt(0.25F, {45, 61.875F}), 0.01);
    EXPECT_LT(missAt(0.5F, {90, 90}), 0.01);
    EXPECT_LT(missAt(1, {180, 0}), 0.01);
    // This is not the arc length: for each half it is the root of the summed squares of its three
    // control legs, (30, 45), (30, 45) and (30, 0).
    EXPECT_NEAR(curve->totalLength(), 2 * std::sqrt(3 * 30 * 30 + 2 * 45 * 45), 0.01);

    follow({{0, 0}, {10, 0}, {20, 0}, {30, 0}, {40, 0}});
    // Over four segments 0.6 is 2.4, so 0.4 into the third gives 24. Beyond 1 the extra 0.1 counts
    // for the last segment alone, giving 41 and not 44.
    EXPECT_LT(missAt(0.6F, {24, 0}), 0.01);
    EXPECT_LT(missAt(1.1F, {41, 0}), 0.01) << "goes on along its last segment";
}

TEST_F(BezierAnimatorTest, twoPointsGiveALineAndEqualOnesStayWhereTheyAre) {
    follow({{0, 0}, {70, 140}});
    // Half the progress is not half the way, which would be (35, 70); only the path is straight.
    EXPECT_LT(missAt(0.5F, {27.5F, 55}), 0.01);
    for (const size_t count : {1U, 2U, 3U}) {
        follow(std::vector<Point>(count, {5, 7}));
        // Equal points give no length or direction. A division by zero would show up here, as NaN
        // never equals 0.
        EXPECT_EQ(missAt(0.4F, {5, 7}), 0);
    }
}

TEST_F(BezierAnimatorTest, looksAheadAndFollowsAnEndThatMoves) {
    follow({{0, 0}, {0, 50}, {0, 100}});
    curve->alignRotation(true, std::numbers::pi_v<float>);
    curve->setProgress(0.3F);
    EXPECT_NEAR(object->rotation(), std::numbers::pi / 2, 0.001);

    curve->updateLastPoint({0, 100});
    // Setting the end to where it already is must leave the curve as it was.
    EXPECT_LT(missAt(0.5F, {0, 50}), 0.01);
    curve->updateLastPoint({80, 100});
    EXPECT_LT(missAt(0, {0, 0}), 0.01);
    EXPECT_LT(missAt(1, {80, 100}), 0.01);
}

}  // namespace
}  // namespace game::board_view
