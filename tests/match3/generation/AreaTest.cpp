/*
 * Pins down that the far bounds of an Area are exclusive, and how rings, intersections and parsed
 * values follow from that.
 */
#include <gtest/gtest.h>

#include "match3/generation/Area.h"

namespace game::match3 {

TEST(Area, ringsLeaveTheirMiddleOut) {
    const Area ring = Area::radial(4, 4, 2, 1);
    // Radius 2 covers 3 to 5, and the inner radius 1 cuts out cell 4,4 alone.
    EXPECT_EQ(ring, (Area{3, 3, 6, 6, 4, 4, 5, 5}));
    EXPECT_TRUE(ring.leavesOut(4, 4));
    EXPECT_FALSE(Area::radial(4, 4, 1, 0).leavesOut(4, 4));
}

TEST(Area, sharesWhatBothCover) {
    EXPECT_EQ(Area::intercect({0, 0, 5, 5}, {3, 3, 9, 9}), (Area{3, 3, 5, 5}));
    EXPECT_EQ(Area::intercect({0, 0, 2, 2}, {5, 5, 7, 7}), Area());
    // They touch at x = 2 but share no cell.
    EXPECT_EQ(Area::intercect({0, 0, 2, 2}, {2, 0, 4, 2}), Area());
}

TEST(Area, itsBoundsAreOutside) {
    EXPECT_FALSE((Area{0, 0, 5, 5}).contains(5, 5));
    EXPECT_EQ(Area::horizontal(5, 1, 0, 9), (Area{0, 5, 9, 6}));
    EXPECT_EQ(Area::fromObj(Value::map({{"x", 1}, {"y", 2}, {"boundsX", "7"}})), (Area{1, 2, 7, 0}));
}

}  // namespace game::match3
