/*
 * Checks the table of cells under the board: its size and view, the selections made from it, swaps
 * and shuffles. Selections walk column by column, from top to bottom, and take a filter, an
 * optional limit and an area; the priority selector builds on several such filters and adds
 * chance. Areas are given as left, top, right and bottom, with the last two exclusive. Many
 * expected lists depend on that order of walking, so a change to it shows up in several tests at
 * once.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>

#include "match3/board/ColumnData.h"
#include "match3/board/FieldTable.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

using testing::ElementsAre;
using testing::UnorderedElementsAre;

// The camera stands at half the board's size, rounded down, and the view reaches half its own size
// to each side. For a board 10 wide and a view of 8 that is 5 - 4 = 1 up to 9. A width of 0 still
// shows one column, and a height of 20 is cut to the 9 rows there are.
TEST(FieldTable, theViewIsCutAroundTheCamera) {
    struct Case {
        Size board, view;
        Position camera;
        Area active;
    };
    for (const Case& test : {Case{{9, 9}, {9, 9}, {4, 4}, {0, 0, 9, 9}}, Case{{10, 8}, {8, 8}, {5, 4}, {1, 0, 9, 8}},
                             Case{{9, 9}, {0, 20}, {4, 4}, {4, 0, 5, 9}}}) {
        FieldTable table;
        table.resize(test.board.width, test.board.height);
        table.setActiveSize(test.view.width, test.view.height);
        EXPECT_EQ((Position{table.currentCamera()->posX, table.currentCamera()->posY}), test.camera);
        EXPECT_EQ(table.activeArea(), test.active) << table.activeArea().toString();
    }
}

TEST(FieldTable, refusesSizesThatAreNoBoard) {
    FieldTable table;
    for (const Size size : {Size{0, 5}, Size{5, -1}, Size{100000, 2}}) {
        EXPECT_THROW(table.resize(size.width, size.height), std::invalid_argument);
    }
    // A refused size must leave the table as it was, here with the 9 columns it starts with.
    EXPECT_EQ(table.width(), 9);
}

// Width and height are independent: the table gets taller and narrower at once. The cell that fits
// both sizes stays the same object, new cells come without a stone, and what lies beyond the new
// width is null.
TEST(FieldTable, growingKeepsTheCells) {
    FieldTable table;
    GameCell* kept = table.getCell(1, 1);
    table.resize(2, 12, false);
    EXPECT_EQ(table.getCell(1, 1), kept);
    EXPECT_EQ(table.getCell(1, 11)->getStone(), nullptr);
    EXPECT_EQ(table.getCell(5, 5), nullptr);
}

TEST(FieldTable, selectsColumnByColumn) {
    TestBoard board({"RG#", "BYO"});
    // A stone at level 0 counts as destroyed, so the selection passes over it as it does over the
    // hole at 2:0.
    board.stone(0, 1)->setLevel(0);
    EXPECT_THAT(board.table().selectStones(nullptr),
                ElementsAre(board.stone(0, 0), board.stone(1, 0), board.stone(1, 1), board.stone(2, 1)));

    // The limit of 2 covers the whole list and not just what is added: one stone is there already,
    // so one more is taken.
    std::vector<GameStone*> found = {board.stone(2, 1)};
    board.table().selectStones({[](GameCell*, GameStone*) { return true; }, 2}, SelectType::ALL_FIELD, nullptr, found);
    EXPECT_THAT(found, ElementsAre(board.stone(2, 1), board.stone(0, 0)));
}

// The ring around the corner leaves out its centre and everything off the board, so three cells
// remain. With a view of one cell, the camera's cell at 1:1 is the only one left.
TEST(FieldTable, areasAreClippedAndMayHaveAHole) {
    TestBoard board({"RRR", "RRR", "RRR"});
    const Area ring = Area::radial(0, 0, 2, 1);
    EXPECT_THAT(board.table().selectCells(nullptr, SelectType::ALL_FIELD, &ring),
                ElementsAre(board.cell(0, 1), board.cell(1, 0), board.cell(1, 1)));
    board.table().setActiveSize(1, 1);
    EXPECT_THAT(board.table().selectCells(nullptr, SelectType::ACTIVE_FIELD, &ring), ElementsAre(board.cell(1, 1)));
}

TEST(FieldTable, takesSoManyCellsOfEachColumn) {
    TestBoard board({"RRRR"});
    ColumnData left;
    ColumnData right;
    // The limit of 1 holds for each column object, not for each x: the first two cells share one
    // and the last two the other, so cells 0 and 2 are taken.
    for (const int x : {0, 1, 2, 3}) {
        board.cell(x, 0)->columnData = x < 2 ? &left : &right;
    }
    std::vector<GameCell*> cells;
    board.table().selectColumn({[](GameCell*) { return true; }, 1}, SelectType::ALL_FIELD, nullptr, cells);
    EXPECT_THAT(cells, ElementsAre(board.cell(0, 0), board.cell(2, 0)));
}

class PrioritySelector : public testing::Test {
protected:
    // The order of the selectors is the priority: reds are 0, inked cells 1, and all other stones
    // 2. A target keeps the number of its selector in antiPriority.
    std::vector<GameStone*> select(int count, std::span<GameStone* const> skip = {}) {
        const auto any = [](GameCell*, GameStone*) { return true; };
        const auto red = [](GameCell*, GameStone* stone) { return stone->countsAs() == StoneType::RED; };
        const auto inked = [](GameCell* cell) { return cell->hasInk(); };
        const std::vector<AnySelector> selectors = {StoneSelector(red), CellSelector(inked), StoneSelector(any)};
        return board.table().prioritySelector(selectors, any, count, skip);
    }

    TestBoard board{{"RGB", "YRG"}};
};

// Both reds must come first, in either order, and the third is drawn from the rest. The test
// therefore checks its priority and not which stone it is.
TEST_F(PrioritySelector, chanceDecidesOnlyWithinOnePriority) {
    const auto targets = select(3);
    ASSERT_EQ(targets.size(), 3u);
    EXPECT_THAT(std::span(targets).first(2), UnorderedElementsAre(board.stone(0, 0), board.stone(1, 1)));
    EXPECT_EQ(targets[2]->antiPriority, 2);
}

// With nothing to choose between, the stones come by priority and then column by column. Two are
// skipped by the caller and one is already marked for destruction, which leaves three of six.
TEST_F(PrioritySelector, fewerThanAskedForComeInOrder) {
    const std::vector<GameStone*> skip = {board.stone(0, 0), board.stone(1, 0)};
    board.stone(2, 0)->destroyFromSquare = true;
    EXPECT_THAT(select(9, skip), ElementsAre(board.stone(1, 1), board.stone(0, 1), board.stone(2, 1)));
}

// An inked cell is a target itself, so it comes as a separate stone of kind RANDOM with the effect
// SQUARE, at the cell's position, and not as the blue stone lying there.
TEST_F(PrioritySelector, cellsAreGivenAsStonesOfTheirOwn) {
    board.cell(2, 0)->inkLevel = 1;
    const auto targets = select(3);
    EXPECT_EQ(targets[2]->ownKind(), StoneType::RANDOM);
    EXPECT_EQ(targets[2]->effect(), StoneEffect::SQUARE);
    EXPECT_EQ(targets[2]->posX(), 2);
    // Two reds, the inked cell and the three other stones make 6; the blue one isn't given a
    // second time.
    EXPECT_EQ(select(9).size(), 6u);  // the blue stone's cell is taken by its ink
}

TEST_F(PrioritySelector, noneAskedForNoneGiven) {
    EXPECT_TRUE(select(0).empty());
}

TEST(FieldTable, swapsStonesWithTheirPositions) {
    TestBoard board({"RG"});
    GameStone* red = board.stone(0, 0);
    GameStone* green = board.stone(1, 0);
    board.table().swapStones(red, green);
    EXPECT_EQ(board.rows(), Rows({"GR"}));
    EXPECT_EQ(red->posX(), 1);
    // lastMove points back to where the stone came from: red went from 0 to 1 and has LEFT.
    EXPECT_EQ(red->lastMove, Direction::LEFT);
    EXPECT_EQ(green->lastMove, Direction::RIGHT);
}

// GLASS is listed among the types to shuffle and CRAFT is not, so the craft stone must stay at
// 4:0. Marks and bonus effects have to survive along with the kinds.
TEST(FieldTable, aShuffleLosesAndDoublesNothing) {
    TestBoard board({"RGBYO", "RGBYO"});
    board.table().shuffleTypes = {StoneType::GLASS};
    board.stone(0, 0)->mark = true;
    board.stone(1, 0)->setEffect(StoneEffect::BOMB);
    board.stone(2, 0)->setStoneType(StoneType::GLASS);
    board.stone(3, 0)->setStoneType(StoneType::GLASS);
    board.stone(4, 0)->setStoneType(StoneType::CRAFT);  // takes no part

    // Positions are left out on purpose, since the shuffle changes them. A multiset keeps equal
    // stones apart, so a lost or doubled one shows.
    const auto content = [&] {
        std::multiset<std::string> stones;
        for (const GameStone* stone : board.table().selectStones(nullptr)) {
            stones.insert(
                fmt::format("{} {} {} {}", stone->ownKind()->name, stone->effect()->name, stone->mark, stone->level()));
        }
        return stones;
    };
    const auto before = content();
    for (int times = 0; times < 50; ++times) {
        board.table().shuffle(board.table().selectStones(nullptr));
        ASSERT_EQ(content(), before);
        ASSERT_EQ(board.stone(4, 0)->ownKind(), StoneType::CRAFT);
    }
}

// Both glass stones start in column 0. Over 50 shuffles in a row each of the five columns must
// have held one, which fails if they stay near their old places.
TEST(FieldTable, aShuffleSpreadsTheStonesWithoutAColourOverTheBoard) {
    TestBoard board({"RGBYO", "RGBYO"});
    board.table().shuffleTypes = {StoneType::GLASS};
    board.stone(0, 0)->setStoneType(StoneType::GLASS);
    board.stone(0, 1)->setStoneType(StoneType::GLASS);
    std::set<int> columns;
    for (int times = 0; times < 50; ++times) {
        board.table().shuffle(board.table().selectStones(nullptr));
        for (const GameStone* stone : board.table().selectStones(nullptr)) {
            if (stone->ownKind() == StoneType::GLASS) {
                columns.insert(stone->posX());
            }
        }
    }
    EXPECT_EQ(columns, (std::set{0, 1, 2, 3, 4}));
}

// The empty first column is cut off, but the hole at 2:0 stays inside, because the bounds are one
// rectangle. Unlike an Area, this Rectangle holds width and height.
TEST(FieldTable, theViewsBoundsLeaveOutHoles) {
    TestBoard board({"#R#", "#RG"});
    EXPECT_EQ(board.table().getAreaRect(), (Rectangle{1, 0, 2, 2}));
}

// The cell at 7:7 lies off the 4 by 2 board and 1:0 is listed twice; neither changes the result.
// The cells 1:0 and 2:1 span columns 1 to 2 and rows 0 to 1, so the exclusive ends are 3 and 2. An
// empty list keeps the former area.
TEST(FieldTable, setsALevelsCells) {
    TestBoard board({"RRRR", "RRRR"});
    const std::vector<FieldCellDataSource> cells = {{1, 0, Value()}, {2, 1, Value()}, {7, 7, Value()}, {1, 0, Value()}};
    board.table().setLevel(cells, &board.get<GeneratorContainer>(), true);
    EXPECT_EQ(board.table().playableArea(), (Area{1, 0, 3, 2}));
    board.table().setLevel({}, &board.get<GeneratorContainer>(), true);
    EXPECT_EQ(board.table().playableArea(), (Area{1, 0, 3, 2}));
}

}  // namespace game::match3
