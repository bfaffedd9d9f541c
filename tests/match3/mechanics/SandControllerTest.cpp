/*
 * Checks when sand spreads to a neighbouring stone and which neighbours it can cover. Sand is laid
 * by setting levels directly, then updateSandCount brings the counter in line before a move is
 * passed. A move that hits sand stops the spreading for that move, so the tests tell hitting from
 * passing.
 */
#include <gtest/gtest.h>

#include "match3/mechanics/SandController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

TEST(SandController, spreadsOnlyAfterMovesThatHitNoSand) {
    RunningBoard board({"RGB"});
    board.stone(0, 0)->sandLevel = 2;
    board.get<SandController>().updateSandCount(true, true);
    EXPECT_EQ(board.counter().getValue("destroySand"), 1);

    board.hit(0, 0, CycleMode::USER_MOVE);
    EXPECT_EQ(board.stone(1, 0)->sandLevel, 0);
    // The hit has worn the sand, so its level is restored to make the next check exact.
    board.stone(0, 0)->sandLevel = 2;
    board.passMove();
    EXPECT_EQ(board.stone(1, 0)->sandLevel, 2) << "as thick as where it came from";
    // Sand advances by one stone in a move, so the far end stays clear.
    EXPECT_EQ(board.stone(2, 0)->sandLevel, 0);
    EXPECT_EQ(board.counter().getValue("destroySand"), 2);
}

TEST(SandController, coversOnlyWhatMayBeCovered) {
    using Board = RunningBoard&;
    // Each case changes a fresh board of two stones, where column 1 is the one place sand could
    // go, so the outcome doesn't depend on a choice among neighbours.
    const struct {
        const char* neighbour;
        void (*prepare)(Board);
        bool isCovered;
    } cases[] = {
        {"a glass", [](Board b) { b.stone(1, 0)->setStoneType(StoneType::GLASS); }, true},
        {"a horn", [](Board b) { b.stone(1, 0)->setStoneType(StoneType::HORN); }, false},
        {"a rune", [](Board b) { b.stone(1, 0)->setStoneType(StoneType::RUNE_EYE); }, false},
        {"a swipe", [](Board b) { b.stone(1, 0)->setEffect(StoneEffect::SWIPE); }, true},
        {"in a net", [](Board b) { b.stone(1, 0)->netLevel = 1; }, false},
        {"beside sand in a net", [](Board b) { b.stone(0, 0)->netLevel = 1; }, false},
        {"on a bare mirror", [](Board b) { b.cell(1, 0)->mirror = true; }, false},
        {"on a wet mirror", [](Board b) { b.cell(1, 0)->puddleLevel = b.cell(1, 0)->mirror = true; }, true},
    };
    for (const auto& [neighbour, prepare, isCovered] : cases) {
        RunningBoard board({"RG"});
        board.stone(0, 0)->sandLevel = 1;
        prepare(board);
        // Called after prepare, so the count is taken from the finished setup.
        board.get<SandController>().updateSandCount(true, true);
        board.passMove();
        EXPECT_EQ(board.stone(1, 0)->isSand(), isCovered) << neighbour;
    }
}

}  // namespace game::match3
