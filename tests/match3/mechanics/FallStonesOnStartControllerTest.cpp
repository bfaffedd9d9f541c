/*
 * Starts a game on small boards and looks at them after ten seconds, to see whether stones fell or
 * were shuffled before the first move. start() fills in the goals, the flag and the moves before
 * startGame().
 */
#include <gmock/gmock.h>

#include "match3/levels/BoardShuffle.h"
#include "tests/match3/TestBoard.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// Plays the first ten seconds of a level.
void start(TestBoard& board, bool fallingStart = false) {
    const test::LogLines log;
    FieldBuilderDO& level = board.get<FieldBuilderDO>();
    // The boards hold no pink stones, so the goal stays open, and with ten moves left the level
    // goes on.
    level.requirements = parseRequirements({Value::map({{"type", "stone"}, {"stone", "pink"}, {"count", 9}})});
    level.balanceData.stones.fallingStart = fallingStart;
    board.field().getCounter()->setCounterValue("has_moves", 10);
    board.get<GameTimeline>().startGame();
    board.get<GameTimeline>().advanceTime(10);
}

}  // namespace

TEST(FallStonesOnStartController, letsStonesFallOnlyWhereTheLevelSaysSoOrHasAMatch) {
    struct Case {
        std::vector<std::string_view> rows;
        bool fallingStart;
        Rows after;
    };
    for (const Case& test : {
             Case{{"RGRB", "GRG-"}, false, {"RGRB", "GRG-"}},
             Case{{"RGRB", "GRG-"}, true, {"RGR-", "GRGB"}},
             Case{{"RGRB", "GRG-", "YYY-"}, false, {"----", "RGR-", "GRGB"}},
         }) {
        // In the third case the yellow row is a match and goes away even without the flag. The
        // rest drops by one row, and the blue stone by two, into the free corner.
        TestBoard board(test.rows);
        start(board, test.fallingStart);
        EXPECT_EQ(board.rows(), test.after);
        // What falls at the start must not cost the player a move.
        EXPECT_EQ(board.field().getCounter()->getValue("move_count"), 0);
    }
}

TEST(FallStonesOnStartController, hasABoardWithoutAMoveShuffled) {
    TestBoard board({"RGBY", "GBYR", "BYRG", "RGBY"});
    ASSERT_FALSE(BoardShuffle::havePossibleCombinations(board.field()));
    start(board);
    EXPECT_TRUE(BoardShuffle::havePossibleCombinations(board.field()));
}

}  // namespace game::match3
