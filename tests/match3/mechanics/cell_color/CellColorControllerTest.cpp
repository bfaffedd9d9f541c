/*
 * Checks how a match spreads the colour of cells and how a continued level gets light cells again.
 * Most tests paint the top row, change one condition, and let match swap, settle and read the row
 * back as letters.
 */
#include <gtest/gtest.h>

#include "match3/board/CellColor.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/cell_color/CreateColorCellsAction.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

/// The top row is matched by swapping its middle stone with the one below.
class CellColorControllerTest : public testing::Test {
protected:
    /// L and D for the colours of the top row, a blank for none.
    void paint(std::string_view row) {
        for (int x = 0; x < 3; ++x) {
            board.cell(x, 0)->cellColor = row[x] == 'L'   ? CellColor::LIGHT
                                          : row[x] == 'D' ? CellColor::DARKNESS
                                                          : nullptr;
        }
        // The colours were written straight into the cells, so the controller has to take them in
        // before a match changes their counters.
        board.get<CellColorController>().setupSource();
    }
    std::string match() {
        // The R from the middle of the lower row comes between the two R above, which makes a
        // match of all three cells of the top row.
        board.swap(1, 1, Direction::TOP);
        board.settle();
        std::string row;
        for (int x = 0; x < 3; ++x) {
            const CellColor* color = board.cell(x, 0)->cellColor;
            row += !color ? ' ' : color == CellColor::LIGHT ? 'L' : 'D';
        }
        return row;
    }

    RunningBoard board{{"RGR", "BRY"}};
};

}  // namespace

TEST_F(CellColorControllerTest, aMatchSpreadsTheMoversColourOverBoth) {
    paint("L D");
    EXPECT_EQ(match(), "LLL");
    EXPECT_EQ(board.counter().getValue("colorCell1"), 3);
    // The cell on the right was dark and is painted over, so it has to leave the count of its old
    // colour as well as join that of the new one.
    EXPECT_EQ(board.counter().getValue("colorCell2"), 0);
    EXPECT_EQ(board.get<CellColorController>().getLastClolor(), CellColor::LIGHT);
}

TEST_F(CellColorControllerTest, inABossesMoveHisColourWins) {
    paint("L D");
    // The side that moves decides between two colours in one match, so this has to be set before
    // the swap.
    board.field().player = false;
    EXPECT_EQ(match(), "DDD");
}

TEST_F(CellColorControllerTest, aCellUnderIceNeitherGivesNorTakesAColour) {
    paint("L D");
    board.cell(0, 0)->iceLevel = 1;
    // The light cell is under ice and drops out of the match, so dark is the only colour left to
    // spread, even though the player moved.
    EXPECT_EQ(match(), "LDD");
}

TEST_F(CellColorControllerTest, aContinuedLevelWithoutLightCellsGetsSomeAlsoInARunningCycle) {
    paint("  D");
    // The goal asks for light cells, and its count of 99 is far out of reach on six cells, so the
    // level can't be won while the action runs.
    board.get<FieldBuilderDO>().requirements.push_back(
        parseRequirements({Value::map({{"type", "cell_color"}, {"subType", "colorCell1"}, {"count", 99}})}).front());
    // The cycle is started first, so that the action joins one that is already running.
    board.timeline().startCycle(CycleMode::BOOSTER);
    board.timeline().addAction(make<CreateColorCellsAction>(), 0);
    board.settle();
    EXPECT_GE(board.counter().getValue("colorCell1"), 5);
}

}  // namespace game::match3
