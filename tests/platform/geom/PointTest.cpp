#include <gtest/gtest.h>

#include "platform/geom/Point.h"

namespace game {
namespace {

TEST(Point, interpolatesFromTheSecondToTheFirst) {
    EXPECT_EQ(Point::interpolate({10, 20}, {0, 0}, 0.25f), (Point{2.5f, 5}));
    EXPECT_EQ(Point::distance({1, 1}, {4, 5}), 5);
}

}  // namespace
}  // namespace game
