/*
 * Checks the friend inside a milk stone: its face stays while the bubble has levels left, and it
 * calls for help when the player hesitates. The fixture turns one stone into milk before the view
 * begins. The help tests then drive the timers through actions and count the children of the help
 * layer.
 */
#include <gmock/gmock.h>

#include "board_view/mechanics/milk/FriendHelpLayer.h"
#include "board_view/mechanics/milk/MilkGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {

namespace {

class MilkViewsTest : public EffectsTest {
protected:
    MilkViewsTest() : EffectsTest({"RGB", "BYR"}) {
        board.stone(1, 1)->setEffect(match3::StoneEffect::MILK_2);
        board.stone(1, 1)->setStoneType(match3::StoneType::MILK);
        begin();
    }
    void wait(double seconds) {
        // The 0.01 absorbs rounding. Ten steps of 0.1 add up to slightly less than 1, so wait(1)
        // would run an eleventh frame without it.
        for (double waited = 0; waited < seconds - 0.01; waited += 0.1) {
            player.game().runFrame(0.1);
        }
    }
    int bubbles() { return board.get<FriendHelpLayer>().numChildren(); }
};

}  // namespace

TEST_F(MilkViewsTest, theFriendStaysBehindTheBubbleUntilItsLastLevelBursts) {
    StoneLayer& stones = board.get<StoneLayer>();
    match3::GameStone& milk = *board.stone(1, 1);
    const BaseStoneGfx& gfx = *stones.getStoneWrapper(&milk)->view();
    // The face is looked up afresh at each call, because a burst changes the children. The pointer
    // cast gives null when the first child is not an image.
    const auto face = [&] { return dynamic_cast<display::Image*>(gfx.getChildAt(0)); };
    ASSERT_TRUE(face());
    EXPECT_EQ(face()->texture(), assets->friends().faceOf(milk));

    // The level is lowered before the explosion is shown: 1 keeps the face even after a second, 0
    // removes it at once.
    milk.setLevel(1);
    stones.explodeStone(milk, true, {});
    wait(1);
    EXPECT_TRUE(face());
    milk.setLevel(0);
    stones.explodeStone(milk, true, {});
    EXPECT_FALSE(face());
}

TEST_F(MilkViewsTest, theFriendCallsForHelpWhileThePlayerHesitates) {
    tell(match3::HelpTimersAction{true});
    // The waits add up: no bubble at 6.8 seconds, one at 8.2, and none again at 9.7.
    wait(6.8);
    EXPECT_EQ(bubbles(), 0);
    wait(1.4);
    EXPECT_EQ(bubbles(), 1);
    picture("friend-help");
    wait(1.5);
    EXPECT_EQ(bubbles(), 0);

    tell(match3::LockHintsAction{});
    tell(match3::UnlockHintsAction{2, false});
    tell(match3::HelpTimersAction{true});
    wait(8);
    EXPECT_EQ(bubbles(), 0) << "only the hints were unlocked";
    // The timers are not started again here. Unlocking with true is enough for the bubble to come
    // within the next eight seconds.
    tell(match3::UnlockHintsAction{5, true});
    wait(8);
    EXPECT_EQ(bubbles(), 1);
}

}  // namespace game::board_view
