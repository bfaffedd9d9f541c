/*
 * Checks the arithmetic under the display tree without a scenery: matrices taken apart into scale,
 * rotation and translation, rectangles intersected and normalized, and scale factors rounded to
 * usable steps. One test uses two bare engine nodes to see when a node's place in the world has
 * changed.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "display/tree/MatrixHelper.h"
#include "display/tree/RectangleUtil.h"
#include "display/tree/SpriteHelper.h"
#include "display/tree/TransformExtension.h"

namespace game::display {
namespace {

TEST(MatrixHelper, takesRotationsApart) {
    for (const float angle : {0.F, 0.5F, -0.7F, 1.5F}) {
        Matrix matrix;
        matrix.scale(2, 3);
        matrix.rotate(angle);
        matrix.translate(10, 20);
        MatrixHelper parts;
        parts.setMatrix(matrix);
        EXPECT_NEAR(parts.rotation, angle, 0.0001);
        EXPECT_NEAR(parts.scale.x, 2, 0.0001);
        EXPECT_NEAR(parts.scale.y, 3, 0.0001);
        // The translation is given with the engine's y, hence -20, while the rotation above keeps
        // the sign it has in the matrix.
        EXPECT_EQ(parts.translate, (engine::Vec2{10, -20}));
    }
}

TEST(MatrixHelper, aScaleOfZeroStaysANumber) {
    MatrixHelper parts;
    // With all four factors zero there is no direction to measure and nothing to divide by. The
    // parts must come out as zeros, because a NaN would spread to the node.
    parts.setMatrix({0, 0, 0, 0, 1, 2});
    EXPECT_EQ(parts.scale, (engine::Vec2{0, 0}));
    EXPECT_EQ(parts.rotation, 0);
}

TEST(SpriteHelper, tellsWhenItsNodeOrAnAncestorHasMoved) {
    engine::Node parent;
    engine::Node node;
    node.setParent(&parent);
    const auto helper = make<SpriteHelper>(node);
    int changes = 0;
    helper->onTransformChanged = Delegate<void()>::closure(helper.get(), [&] { ++changes; });
    // Nothing has moved since the helper was made, so the first update reports nothing.
    helper->update();
    EXPECT_EQ(changes, 0);
    node.setPosition({1, 2});
    helper->update();
    // A change is reported once; a second update without a new move stays silent.
    helper->update();
    EXPECT_EQ(changes, 1);
    // The node itself isn't touched, but its place in the world changes with its parent's scale.
    parent.setScale({2, 2});
    helper->update();
    EXPECT_EQ(changes, 2);
    EXPECT_EQ(TransformExtension::LocalTransformPoint(node, {5, 5}), (engine::Vec2{12 + 10, 14 + 10}));
    EXPECT_EQ(TransformExtension::LocalTransformPoint(parent, {5, 5}), (engine::Vec2{10, 10}));
}

TEST(RectangleUtil, overlapsOfNextToNothingDontCount) {
    const Rectangle square{0, 0, 10, 10};
    struct Case {
        Rectangle other;
        Rectangle common;
    };
    // The second square only touches at x = 10, and the third overlaps by 0.001 on each axis; both
    // count as no overlap, and the common rectangle is empty. An overlap of 0.05, checked below,
    // does count.
    for (const Case& each : {Case{{5, 5, 10, 10}, {5, 5, 5, 5}}, Case{{10, 0, 10, 10}, {}},
                             Case{{9.999F, 9.999F, 5, 5}, {}}, Case{{20, 0, 10, 10}, {}}}) {
        EXPECT_EQ(RectangleUtil::intersect(square, each.other), each.common);
        EXPECT_EQ(RectangleUtil::haveIntersect(square, each.other), each.common != Rectangle{});
    }
    EXPECT_NEAR(RectangleUtil::intersect(square, {9.95F, 0, 10, 10}).width, 0.05, 0.0001);
    // A negative size moves the origin: 10 - 4 = 6 and 10 - 6 = 4, with the size made positive.
    EXPECT_EQ(RectangleUtil::normalize({10, 10, -4, -6}), (Rectangle{6, 4, 4, 6}));
}

TEST(RectangleUtil, suitableScaleFactors) {
    struct Case {
        float factor;
        bool up;
        float suitable;
    };
    // Below 1 the steps are fractions 1/n, so 0.3 goes up to 1/3 and down to 1/4. A factor that is
    // already a step moves on to the next, as 0.5 does to 1. Zero stays zero, and NaN gives 1.
    for (const Case& each :
         {Case{0.3F, true, 1 / 3.F}, Case{0.3F, false, 0.25F}, Case{1.5F, true, 2}, Case{1.5F, false, 1},
          Case{0.5F, true, 1}, Case{0.7F, false, 0.5F}, Case{0, true, 0}, Case{NAN, false, 1}}) {
        EXPECT_FLOAT_EQ(RectangleUtil::nextSuitableScaleFactor(each.factor, each.up), each.suitable) << each.factor;
    }
}

}  // namespace
}  // namespace game::display
