/*
 * Tests the two halves of the ink mechanic: ink that lies on a cell and climbs onto the stone
 * above it, and inkwells that pour new ink onto cells. Both count moves, so most tests set up the
 * state, refresh the matching count with updateInkElementsCount() or addInkwell(), and then pass
 * moves. The counter "ink_element" follows the ink through both stages.
 */
#include <gmock/gmock.h>

#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

class InkTest : public testing::Test {
protected:
    void addInkwell(int x, int y, int move, int count) {
        board.stone(x, y)->setStoneType(StoneType::INKWELL);
        // The period in moves and the number of drops are set for the whole board, not for one
        // inkwell, and must be in place before the count is updated.
        board.get<FieldBuilderDO>().inkwellData = {move, count};
        board.get<InkwellController>().updateInkwellCount(true);
    }
    size_t inkedCells() const { return board.table().selectCells(selectors::INK_CELLS).size(); }

    RunningBoard board{{"RGBY", "BYRG"}};
    InkController& ink = board.get<InkController>();
};

}  // namespace

TEST_F(InkTest, climbsOntoAnUntouchedStoneAndThickens) {
    board.cell(0, 1)->inkLevel = 1;
    ink.updateInkElementsCount(true);
    std::vector<int> levels;
    // The ink needs three moves of waiting: it climbs in move 4, leaving the cell, and thickens to
    // level 2 in move 7. The counter stays 1 throughout, because climbing moves the ink and
    // thickening adds no new element.
    for (int move = 1; move <= 9; ++move) {
        board.passMove();
        levels.push_back(board.stone(0, 1)->inkElementLevel);
        EXPECT_EQ(board.cell(0, 1)->hasInk(), move < 4);
        EXPECT_EQ(board.counter().getValue("ink_element"), 1);
    }
    EXPECT_THAT(levels, ElementsAre(0, 0, 0, 1, 1, 1, 2, 2, 2));
}

TEST_F(InkTest, coversKeepItDownButANetDoesNotStopAnInkElement) {
    for (int x = 0; x < 4; ++x) {
        board.cell(x, 1)->inkLevel = x < 3;
        // A counter of 3 makes the ink due in the very next move.
        board.cell(x, 1)->inkCounter = 3;
    }
    board.stone(0, 1)->amberLevel = 1;
    board.stone(1, 1)->setStoneType(StoneType::GHOST);
    // Column 2 has ink under a netted stone, which can't climb. In column 3 the netted stone
    // already carries ink, and that still thickens from 1 to 2. The counters restart at 0 in
    // either case.
    board.stone(2, 1)->netLevel = board.stone(3, 1)->netLevel = board.stone(3, 1)->inkElementLevel = 1;
    ink.updateInkElementsCount(true);
    board.passMove();
    for (int x = 0; x < 4; ++x) {
        EXPECT_EQ(board.stone(x, 1)->inkElementLevel, x < 3 ? 0 : 2) << x;
        EXPECT_EQ(board.cell(x, 1)->inkCounter, 0) << x;
    }
}

TEST_F(InkTest, inkwellsPourEveryFewMovesFirstUnderKeysAndMarks) {
    addInkwell(0, 0, 2, 3);
    // The marked stone and the key are served first, so two of the three drops are certain and the
    // third may land elsewhere.
    board.stone(3, 0)->mark = true;
    board.stone(2, 1)->setEffect(StoneEffect::KEY);
    board.passMove();
    EXPECT_EQ(inkedCells(), 0u);

    board.timeline().startCycle(CycleMode::USER_MOVE);
    // Stops partway through the second move, while the drops still fall, to see that the field is
    // locked; settle() then finishes it.
    board.play(20);
    EXPECT_FALSE(board.field().active) << "the player waits for the drops";
    board.settle();
    EXPECT_TRUE(board.field().active);
    EXPECT_EQ(inkedCells(), 3u);
    EXPECT_TRUE(board.cell(3, 0)->hasInk() && board.cell(2, 1)->hasInk());
    EXPECT_EQ(board.cell(3, 0)->inkCounter, 0) << "the first ink of a level has a move more";
    EXPECT_EQ(board.counter().getValue("ink_element"), 3);
}

TEST_F(InkTest, noRandomNumberIsDrawnWhenEveryTargetIsNeeded) {
    // The board has 8 cells and the inkwell takes one, so 7 drops need all the others and there is
    // nothing to choose.
    addInkwell(0, 0, 1, 7);
    // A copy of the generator's state. If the move drew even one number, the next values of the
    // two would differ.
    MathRandomStone before = board.get<RandomGenerator>().seedRandom;
    board.passMove();
    EXPECT_EQ(inkedCells(), 7u);
    EXPECT_EQ(board.get<RandomGenerator>().nextDouble(), before.nextDouble());
}

TEST_F(InkTest, aCoveredInkwellRestsAndABrokenOneSpills) {
    addInkwell(0, 0, 1, 1);
    board.stone(0, 0)->amberLevel = 1;
    board.passMove();
    EXPECT_EQ(inkedCells(), 0u);
    // Without the amber the hit reaches the inkwell itself, and the ink is spilled on its own
    // cell.
    board.stone(0, 0)->amberLevel = 0;
    board.hit(0, 0);
    EXPECT_TRUE(board.cell(0, 0)->hasInk());
    EXPECT_EQ(board.counter().getValue("ink_element"), 1);
}

}  // namespace game::match3
