#include <gtest/gtest.h>

#include <numbers>

#include "platform/geom/Matrix.h"

namespace game {
namespace {

void expectNear(Point actual, Point expected) {
    EXPECT_NEAR(actual.x, expected.x, 1e-4);
    EXPECT_NEAR(actual.y, expected.y, 1e-4);
}

TEST(Matrix, stepsApplyInTheOrderTheyWereAdded) {
    Matrix matrix;
    matrix.scale(2, 3);
    matrix.rotate(std::numbers::pi_v<float> / 2);
    matrix.translate(10, 0);
    expectNear(matrix.transform({1, 1}), {7, 2});
    expectNear(matrix.deltaTransform({1, 1}), {-3, 2});
}

TEST(Matrix, inverseUndoesItHoweverSmallTheScale) {
    const Matrix matrix{2, 1, -1, 3, 5, -7};
    expectNear(matrix.inverted().transform(matrix.transform({3, 4})), {3, 4});
    const Matrix tiny{2e-24f, 1e-24f, -1e-24f, 3e-24f, 0, 0};
    expectNear(tiny.inverted().transform(tiny.transform({3, 4})), {3, 4});
    EXPECT_EQ((Matrix{1, 1, 1, 1, 5, 6}.inverted()), (Matrix{0, 0, 0, 0, -5, -6}));
}

}  // namespace
}  // namespace game
