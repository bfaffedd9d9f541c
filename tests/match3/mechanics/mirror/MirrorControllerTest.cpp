/*
 * Tests cells with a mirror, which make the stone on them count twice towards a goal.
 * setupSource() marks the stones that stand on a mirror at the start, and the mark is renewed as
 * stones fall on or off. The tests read it from the stone's mirrored field, or see its effect in
 * the counters after a hit.
 */
#include <gtest/gtest.h>

#include "match3/mechanics/mirror/MirrorController.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

TEST(MirrorController, mirrorsFreeStonesThatServeAGoal) {
    using Board = RunningBoard&;
    const struct {
        const char* stone;
        void (*prepare)(Board);
        bool isMirrored;
    } cases[] = {
        {"a goal", [](Board) {}, true},
        {"no goal", [](Board b) { b.stone(0, 0)->setStoneType(StoneType::RED); }, false},
        {"on ice", [](Board b) { b.cell(0, 0)->iceLevel = 1; }, false},
        {"in a net", [](Board b) { b.stone(0, 0)->netLevel = 1; }, false},
        {"a bomb", [](Board b) { b.stone(0, 0)->setEffect(StoneEffect::BOMB); }, true},
        {"an armed bomb", [](Board b) { b.stone(0, 0)->setEffect(StoneEffect::BOMB), b.stone(0, 0)->setLevel(1); },
         false},
        {"any key",
         [](Board b) { b.stone(0, 0)->setStoneType(StoneType::RED), b.stone(0, 0)->setEffect(StoneEffect::KEY); },
         true},
    };
    for (const auto& [stone, prepare, isMirrored] : cases) {
        // Each case changes the stone, so it needs a board of its own. The changes come before
        // setupSource(), which decides on the mark from what it finds.
        RunningBoard board({"KG"});
        board.cell(0, 0)->mirror = true;
        prepare(board);
        board.get<MirrorController>().setupSource();
        EXPECT_EQ(board.stone(0, 0)->mirrored, isMirrored) << stone;
    }
}

TEST(MirrorController, aStoneCountsTwiceWhileItStandsOnOne) {
    RunningBoard board({"KG", "KB", "RK"});
    board.cell(0, 1)->mirror = true;
    board.get<MirrorController>().setupSource();
    // The red stone goes and the column drops by one: the pink stone from the mirror cell lands
    // below it, and the top one lands on the mirror.
    board.hit(0, 2);
    EXPECT_FALSE(board.stone(0, 2)->mirrored) << "it fell off";
    EXPECT_TRUE(board.stone(0, 1)->mirrored) << "it fell on";
    // Hit on the mirror, the pink stone counts 2. The next one, hit beside it, adds 1 and makes 3.
    board.hit(0, 1);
    EXPECT_EQ(board.counter().getValue("pink"), 2);
    board.hit(0, 2);
    EXPECT_EQ(board.counter().getValue("pink"), 3);
}

TEST(MirrorController, theCopyOfABonusIsCountedButDoesNotGoOff) {
    RunningBoard board({"KGB"});
    board.cell(0, 0)->mirror = true;
    board.stone(0, 0)->setEffect(StoneEffect::HORIZONTAL);
    // The net of level 2 shows how often the bonus went off: one blast leaves level 1, and a
    // second would have removed it. The counter still gets 2.
    board.stone(2, 0)->netLevel = 2;
    board.get<MirrorController>().setupSource();
    board.hit(0, 0);
    EXPECT_EQ(board.counter().getValue("effect_horizontal"), 2);
    EXPECT_EQ(board.stone(2, 0)->netLevel, 1);
}

TEST(MirrorController, oneMirrorServesBothBonusesOfAPair) {
    RunningBoard board({"KK"});
    board.cell(1, 0)->mirror = true;
    board.get<MirrorController>().setupSource();
    // Only the second cell has a mirror, yet the first stone of the pair gets the mark as well.
    board.get<MirrorController>().superComboStones(board.stone(0, 0), board.stone(1, 0));
    EXPECT_TRUE(board.stone(0, 0)->mirrored);
}

}  // namespace game::match3
