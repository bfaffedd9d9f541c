/*
 * Follows the wrappers of two stones frame by frame while they are swapped, turned back, merged or
 * stopped by a wall. Cells are 64 pixels wide, so the first two centres are at 32 and 96, and a
 * normal swap takes 18 frames each way. A moving stone is lifted to the top layer and has to
 * return to the middle layer, and the field has to become active again, or later moves would start
 * from a wrong state.
 */
#include "match3/timeline/BonusSwapAction.h"
#include "match3/timeline/ViewActions.h"
#include "tests/board_view/stones/StonesTest.h"

namespace game::board_view {
namespace {

using match3::Direction;
using testing::ElementsAre;
using testing::IsEmpty;

struct SwapViewsTest : StonesTest {
    void dealPair(const std::vector<std::string_view>& rows) {
        deal(rows);
        one = wrapperAt(0, 0);
        two = wrapperAt(1, 0);
    }

    Ref<StoneWrapper> one;
    Ref<StoneWrapper> two;
};

TEST_F(SwapViewsTest, aSwapThatMatchesNothingGoesThereAndBack) {
    dealPair({"RGB", "GBR"});
    board->swap(0, 0, Direction::RIGHT);
    EXPECT_THAT(one->position(), isAt(32, 32));
    // One frame short of the 18, so the sound is checked before the stones arrive. Asking for the
    // sounds also clears them, which is why the next list has just the swap back.
    player.frames(17);
    EXPECT_THAT(heard(), ElementsAre("12_swap"));
    player.frames();
    EXPECT_THAT(one->position(), isAt(96, 32));
    EXPECT_THAT(two->position(), isAt(32, 32));
    player.frames(17);
    EXPECT_THAT(heard(), ElementsAre("13_swap_back"));
    EXPECT_EQ(one->parent(), stones->topLayer.get());
    EXPECT_FALSE(board->field().active);
    player.frames();
    EXPECT_THAT(one->position(), isAt(32, 32));
    EXPECT_THAT(two->position(), isAt(96, 32));
    // The stones are home one frame before they change layer and the field takes input again.
    player.frames();
    EXPECT_EQ(one->parent(), stones->middleLayer.get());
    EXPECT_TRUE(board->field().active);
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(SwapViewsTest, aStoneTriesAnEmptyCellInSilence) {
    dealPair({"R-B"});
    board->swap(0, 0, Direction::RIGHT);
    player.frames(18);
    EXPECT_THAT(one->position(), isAt(96, 32));
    player.frames(18);
    EXPECT_THAT(one->position(), isAt(32, 32));
    EXPECT_THAT(heard(), IsEmpty());
}

TEST_F(SwapViewsTest, theStoneThatIsMovedPassesOverTheOtherAndArrivesBeforeItExplodes) {
    dealPair({"RGRR"});
    board->swap(0, 0, Direction::RIGHT);
    player.frames(3);
    // After 3 of 18 frames the time is t = 1/6. Easing with 2t² gives 1/18 of the 64 pixels, which
    // is 32/9.
    EXPECT_THAT(one->position(), isAt(32 + 32.0F / 9, 32)) << "slowly at first";
    EXPECT_EQ(one->parent(), stones->topLayer.get());
    player.frames(14);
    // At frame 17 the same curve leaves about 0.4 pixels to go, hence the wider tolerance.
    EXPECT_THAT(one->position(), isAt(96, 32, 0.5F));
    EXPECT_FALSE(one->disposed());
    player.seconds(1);
    EXPECT_TRUE(one->disposed());
    EXPECT_THAT(two->position(), isAt(32, 32));
}

TEST_F(SwapViewsTest, bonusesThatMergeChangePlacesAndMeetInTheMiddle) {
    dealPair({"RG"});
    // The field is swapped first, so stone(1, 0) is now the one that the wrapper one shows.
    board->field().swap(&stone(0, 0), &stone(1, 0));
    board->timeline().show(match3::MergeSwapViewAction{&stone(1, 0), &stone(0, 0)});
    player.frames(18);
    EXPECT_THAT(one->position(), isAt(96, 32));
    EXPECT_EQ(one->parent(), stones->topLayer.get());
    // After changing places, both need 15 more frames to meet at 64, halfway between 32 and 96.
    player.frames(15);
    EXPECT_THAT(one->position(), isAt(64, 32));
    EXPECT_THAT(two->position(), isAt(64, 32));
}

TEST_F(SwapViewsTest, theBoosterSwapsAnyTwoStonesSlowlyAndOnlyThenDoTheyMatch) {
    // Exchanging the two ends gives GRRBY, which has no match, or GGGBY, whose three green stones
    // vanish.
    for (const auto& [before, after] : {std::pair("YRRBG", "GRRBY"), {"YGGBG", "---BY"}}) {
        deal({before});
        const Ref<StoneWrapper> moved = wrapperAt(0, 0);
        // Sets up what the action has to clear away: a mark on the stone, its place in the top
        // layer and the lock on input.
        moved->addChild(make<display::Sprite>())->setName("boosterMark");
        stones->wrapperToTop(*moved);
        board->get<match3::InteractionController>().lock("BOOSTER");
        board->timeline().addAction(make<match3::BonusSwapAction>(&stone(0, 0), &stone(4, 0)), 0);
        player.seconds(0.9);
        // Cell 4 is centred at 288, so 160 is halfway. Neither stone may have been destroyed by
        // then.
        EXPECT_THAT(moved->position(), isAt(160, 32, 3));
        EXPECT_FALSE(board->field().active || stone(0, 0).isDestroyed());

        ASSERT_TRUE(player.waitFor([&] { return !board->timeline().cycleStarted(); }, 5));
        EXPECT_EQ(board->rows(), match3::Rows{after});
        EXPECT_TRUE(board->field().active);
        EXPECT_FALSE(moved->getChildByName("boosterMark"));
        EXPECT_EQ(moved->parent(), stones->middleLayer.get());
    }
}

TEST_F(SwapViewsTest, aStoneBumpsAgainstAWall) {
    dealPair({"RG"});
    board->timeline().show(match3::BlockedSwapViewAction{&stone(0, 0), Direction::TOP});
    // The stone goes 10 pixels towards the wall in 9 frames and takes as many to return.
    player.frames(9);
    EXPECT_THAT(one->position(), isAt(32, 22));
    player.frames(9);
    EXPECT_THAT(one->position(), isAt(32, 32));
}

TEST_F(SwapViewsTest, aFallTakesOverFromASwapThatIsLate) {
    dealPair({"RG", "BY"});
    board->timeline().show(match3::PlayerSwapViewAction{&stone(0, 0), &stone(1, 0)});
    player.frames(2);
    const match3::PathItem below{.posX = 0, .posY = 1, .gravity = Direction::BOTTOM};
    // Starts while the swap has moved the stone sideways. The fall must put it back on column 0
    // and into the middle layer, or both movements would pull at it.
    stones->fallStone(stone(0, 0), std::array{below}, 0);
    player.frames(6);
    EXPECT_EQ(one->x(), 32);
    EXPECT_GT(one->y(), 60);
    EXPECT_EQ(one->parent(), stones->middleLayer.get());
}

}  // namespace
}  // namespace game::board_view
