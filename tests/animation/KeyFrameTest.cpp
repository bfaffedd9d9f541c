/*
 * Checks the curves that turn even progress between two keys into eased progress.
 */
#include <gtest/gtest.h>

#include <numbers>

#include "animation/data/KeyFrame.h"

namespace game::animation {
namespace {

TEST(KeyFrame, easesTheWayToTheNext) {
    const float slowStart = (1 - std::cos(std::numbers::pi_v<float> / 4)) / 2;
    // An easing of 0.5 lies half way between 0 and 1: (0.5 + 0.75) / 2 = 0.625.
    const std::tuple<float, float, float> cases[] = {
        {0.5F, 0, 0.5F}, {0.5F, 1, 0.75F}, {0.5F, -1, 0.25F}, {0.25F, 2, slowStart}, {0.5F, 0.5F, 0.625F},
    };
    for (const auto& [progress, easing, eased] : cases) {
        EXPECT_FLOAT_EQ(getEaseValue(progress, easing), eased);
    }
}

TEST(CurveData, bendsBetweenItsEnds) {
    const CurveData even({0, 0}, {1, 1});
    for (const float progress : {0.0F, 0.01F, 0.33F, 0.5F, 0.99F, 1.0F}) {
        EXPECT_NEAR(even.getValueByProgress(progress), progress, 1e-6F);
    }
    // Both inner points lie far to the right and low, so nearly all the change comes at the end.
    const CurveData late({0.9F, 0}, {1, 0.1F});
    EXPECT_LT(late.getValueByProgress(0.5F), 0.1F);
    EXPECT_FLOAT_EQ(late.getValueByProgress(1), 1);
}

}  // namespace
}  // namespace game::animation
