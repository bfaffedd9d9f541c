/*
 * Checks that a glass of level 2 leaves its cell dry at the first hit, and that the second removes
 * it and leaves a puddle of level 1.
 */
#include <gtest/gtest.h>

#include "tests/match3/RunningBoard.h"

namespace game::match3 {

TEST(GlassController, aGlassLeavesAPuddleAtItsLastHit) {
    RunningBoard board({"RG"});
    board.stone(0, 0)->setStoneType(StoneType::GLASS);
    board.stone(0, 0)->setLevel(2);
    board.hit(0, 0);
    EXPECT_EQ(board.cell(0, 0)->puddleLevel, 0);
    board.hit(0, 0);
    EXPECT_EQ(board.rows(), Rows({"-G"}));
    EXPECT_EQ(board.cell(0, 0)->puddleLevel, 1) << "the hit that broke the glass doesn't dry it";
}

}  // namespace game::match3
