/*
 * Checks how columns, which lie over several cells, wear down and fall. layColumn puts the data
 * into the cell of the head and lets the controller set the column up, which gives each cell a
 * level of 2 or throws if the column can't lie there. Hits then lower the levels, and the column
 * falls when all of them are at 0.
 */
#include <gmock/gmock.h>

#include "match3/board/ColumnData.h"
#include "match3/mechanics/column/ColumnController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

/// Its head is the first of the positions.
ColumnData& layColumn(RunningBoard& board, const std::vector<Position>& cells,
                      std::string_view type = ColumnData::DEFAUT) {
    ColumnData* column = board.field().arena().create<ColumnData>();
    column->type = type;
    // The head is left out of the area, as the cell that holds the data stands for it. The list
    // must therefore not be empty, and its first position must be on the board.
    column->area.assign(cells.begin() + 1, cells.end());
    board.cell(cells.front().x, cells.front().y)->columnData = column;
    board.get<ColumnController>().setupSource();
    return *column;
}

std::vector<int> levelsOf(const ColumnData& column) {
    std::vector<int> levels;
    for (const auto& [cell, level] : column.cells) {
        levels.push_back(level);
    }
    return levels;
}

}  // namespace

TEST(ColumnController, eachCellWearsDownByItselfUntilTheColumnFalls) {
    RunningBoard board({"RGB", "???"});
    const ColumnData& column = layColumn(board, {{0, 1}, {1, 1}, {2, 1}});
    for (int hits = 0; hits < 3; ++hits) {
        board.hit(1, 1);
    }
    // Two hits bring the middle cell from 2 to 0. The third has no effect and does not pass on to
    // the cells beside it.
    EXPECT_THAT(levelsOf(column), ElementsAre(2, 0, 2));
    EXPECT_EQ(board.rows(), Rows({"RGB", "***"}));
    // Two hits for each outer cell take the last levels, and the stones above drop into the freed
    // row.
    for (const int x : {0, 2, 0, 2}) {
        board.hit(x, 1);
    }
    EXPECT_EQ(board.counter().getValue("column_destroy"), 1);
    EXPECT_EQ(board.rows(), Rows({"---", "RGB"}));
}

TEST(ColumnController, aProgressColumnWearsDownFromItsFarEnd) {
    RunningBoard board({"???"});
    const ColumnData& column = layColumn(board, {{0, 0}, {1, 0}, {2, 0}}, ColumnData::PROGRESS);
    for (int hits = 0; hits < 3; ++hits) {
        board.hit(0, 0);
    }
    // All three hits are on the head, but they count from the other end: two take the last cell to
    // 0 and the third takes the middle one to 1.
    EXPECT_THAT(levelsOf(column), ElementsAre(2, 1, 0));
}

TEST(ColumnController, aMatchAlongItHitsItOnce) {
    RunningBoard board({"RRGR", "????"});
    const ColumnData& column = layColumn(board, {{0, 1}, {1, 1}, {2, 1}, {3, 1}});
    board.swap(3, 0, Direction::LEFT);
    board.settle();
    // The swap gives three R beside three of the column's cells. Four cells make a health of 8,
    // and the whole match takes 1 from it, not 3.
    EXPECT_EQ(column.health(), 7);
}

TEST(ColumnController, shieldsWhatIsBehindItWhileItStands) {
    RunningBoard board({"RG?BY"});
    ColumnData& column = layColumn(board, {{2, 0}});
    board.stone(0, 0)->setEffect(StoneEffect::HORIZONTAL);
    board.hit(0, 0);
    // The explosion runs along the row and ends at the column, which loses one level, so B and Y
    // behind it stay.
    EXPECT_EQ(board.rows(), Rows({"--*BY"}));
    EXPECT_EQ(column.health(), 1);
    // A stone that the explosion did not reach must not stay locked, or it could never be matched.
    EXPECT_FALSE(board.stone(3, 0)->lockCombination);

    // Takes the column's last level. The same explosion is then set up again in the first cell and
    // now clears the whole row.
    board.hit(2, 0);
    board.stone(0, 0)->setStoneType(StoneType::RED);
    board.stone(0, 0)->setEffect(StoneEffect::HORIZONTAL);
    board.hit(0, 0);
    EXPECT_EQ(board.rows(), Rows({"-----"}));
}

TEST(ColumnController, aStoneOnItTakesTheHitsFirst) {
    RunningBoard board({"R?"});
    const ColumnData& column = layColumn(board, {{0, 0}, {1, 0}});
    board.hit(0, 0);
    // The stone takes the hit for the cell it lies on, which keeps its 2. The free cell beside it
    // has nothing to shield it and falls to 1.
    EXPECT_THAT(levelsOf(column), ElementsAre(2, 1)) << "only the cell beside the explosion was hit";
    EXPECT_EQ(board.stone(0, 0)->ownKind(), StoneType::EMPTY_COLUMN);
}

TEST(ColumnController, refusesColumnsThatCannotLie) {
    // On this board of three by two cells, column 3 is outside and the cell at 2, 1 is a hole. The
    // other two lists turn a corner and name a cell twice.
    const std::vector<Position> offTheBoard{{2, 0}, {3, 0}}, bent{{0, 0}, {1, 0}, {1, 1}},
        twice{{0, 0}, {1, 0}, {1, 0}}, overAHole{{1, 1}, {2, 1}};
    for (const auto& cells : {offTheBoard, bent, twice, overAHole}) {
        RunningBoard board({"???", "??#"});
        EXPECT_THROW(layColumn(board, cells), std::invalid_argument) << cells.back().toString();
    }
}

}  // namespace game::match3
