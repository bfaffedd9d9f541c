/*
 * Lays posters over the ice of a field table and checks their health, their size classes and their
 * overlap. A poster spans the cells between two corners, and updateHealthAreas() has to run first,
 * because the hits and additions that follow work on the cells it found.
 */
#include <gtest/gtest.h>

#include "match3/board/FieldTable.h"
#include "match3/board/Poster.h"

namespace game::match3 {

TEST(Poster, countsTheCoveredCells) {
    FieldTable table;
    table.getCell(0, 0)->iceLevel = 1;
    table.getCell(1, 2)->iceLevel = 2;
    table.getCell(1, 1)->iceLevel = 1;
    // This cell has ice but is no real cell of the field, so it must not count. The result is 2,
    // for (0, 0) and (1, 2); the double ice on the latter still counts once.
    table.getCell(1, 1)->isNull = true;
    Poster poster(table.getCell(0, 0), table.getCell(1, 2));
    poster.updateHealthAreas(table);
    EXPECT_EQ(poster.health(), 2);
    EXPECT_TRUE(table.getCell(1, 2)->activePoster);
    EXPECT_FALSE(table.getCell(1, 1)->activePoster);

    // A hit succeeds once for a covered cell. A cell that was not covered, or was already hit,
    // gives false and leaves the health alone.
    EXPECT_FALSE(poster.hit(table.getCell(0, 1)));
    EXPECT_TRUE(poster.hit(table.getCell(0, 0)));
    EXPECT_FALSE(poster.hit(table.getCell(0, 0)));
    EXPECT_EQ(poster.health(), 1);
    // The cell (0, 1) lies under the poster and raises the health from 1 to 2; (5, 5) lies outside
    // and changes nothing.
    poster.addHealth(table.getCell(0, 1));
    poster.addHealth(table.getCell(5, 5));
    EXPECT_EQ(poster.health(), 2);
}

TEST(Poster, knowsItsSizeInBothOrientations) {
    EXPECT_EQ(Poster::calculationIndexSize({3, 5}), 4);
    EXPECT_EQ(Poster::calculationIndexSize({5, 3}), 4);
    EXPECT_EQ(Poster::calculationIndexSize({2, 2}), 0);
    EXPECT_EQ(Poster::getScaleBySize({2, 1}), 0.33);
    EXPECT_EQ(Poster::getScaleBySize({2, 2}), 1.0);
}

TEST(Poster, overlapsWhereACellIsShared) {
    FieldTable table;
    const auto poster = [&](int left, int top, int right, int bottom) {
        return Poster(table.getCell(left, top), table.getCell(right, bottom));
    };
    // Both corners belong to the poster, so these two share the cell (2, 1). The pairs below
    // merely touch along an edge, at x 2 and 3 or at y 1 and 2.
    EXPECT_TRUE(poster(0, 0, 2, 1).hitTestPoster(poster(2, 1, 4, 2)));
    EXPECT_FALSE(poster(0, 0, 2, 1).hitTestPoster(poster(3, 0, 5, 1)));
    EXPECT_FALSE(poster(0, 0, 2, 1).hitTestPoster(poster(0, 2, 2, 3)));
}

}  // namespace game::match3
