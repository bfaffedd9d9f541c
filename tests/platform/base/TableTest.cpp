/*
 * Checks that a table reads as 0 outside its grid and ignores what is put there, and that its
 * cells lie row by row.
 */
#include <gmock/gmock.h>

#include "platform/base/Table.h"

namespace game {
namespace {

using testing::ElementsAre;

TEST(Table, holdsNothingOutsideItsGrid) {
    Table<int> table(3, 2);
    EXPECT_EQ(table.putItem(2, 1, 7), 0);
    EXPECT_EQ(table.putItem(2, 1, 8), 7);
    EXPECT_EQ(table.putItem(3, 0, 9), 0);
    // Column 2 of row 1 is cell 1 * 3 + 2 = 5, the last one.
    EXPECT_THAT(table.cells(), ElementsAre(0, 0, 0, 0, 0, 8));
    for (const auto& [x, y] : {std::pair{3, 0}, {-1, 0}, {0, 2}, {0, -1}}) {
        EXPECT_EQ(table.getItem(x, y), 0);
    }
    EXPECT_THAT(table.getColumn(2), ElementsAre(0, 8));
    EXPECT_THAT(table.getRow(1), ElementsAre(0, 0, 8));

    table.swap(2, 1, 0, 0);
    EXPECT_THAT(table.cells(), ElementsAre(8, 0, 0, 0, 0, 0));
    // The cell outside counts as 0, so the 8 is swapped away.
    table.swap(0, 0, 5, 5);
    EXPECT_EQ(table.getItem(0, 0), 0);
}

}  // namespace
}  // namespace game
