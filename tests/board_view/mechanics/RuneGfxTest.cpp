/*
 * Plays a rune in a net through its idle effect and its exit, and compares the names of the
 * animations.
 */
#include "board_view/mechanics/rune/RuneGfx.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

using RuneGfxTest = PiecesTest;

TEST_F(RuneGfxTest, strugglesUnderItsNetLightsUpAndLeavesTheWayOfItsExit) {
    deal({"?"}, {{0, 0, R"({"rune_ball": 1, "netLevel": 1, "runeEscape": 1, "direction": "left"})"}});
    RuneGfx& rune = viewOf<RuneGfx>(board->stone(0, 0));
    rune.playEffect({});
    EXPECT_THAT(watch(rune, 1), ElementsAre("rune_ball_blocker_active", "rune_ball_blocker"));
    // One hit is enough for both steps: the net opens, then the rune leaves to the left within the
    // same move.
    startMove(board->stone(0, 0));
    EXPECT_THAT(watch(rune, 2), ElementsAre("rune_ball_blocker_out", "rune_ball_finish_left_effect", "gone"));
}

}  // namespace game::board_view
