/*
 * Checks the hints that the board gives to a waiting player: a nudged stone, two bonuses that
 * meet, a hand, pulsing goal stones and arrows for the direction of falling. Each test builds a
 * small board, and begin shows it, enters the play state and starts the hints. After that only
 * time passes, and the tests read the position and scale of the views at given moments. These
 * times depend on each other, as every wait continues from where the one before it ended.
 */
#include <gtest/gtest.h>

#include "board_view/effects/EffectMultipointAnimation.h"
#include "board_view/hints/GravityHintLayaer.h"
#include "board_view/hints/HintsLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/states/FieldStates.h"
#include "platform/tween/Tweens.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/ai/AiBoard.h"

namespace game::board_view {

using match3::AiBoard;
using match3::Direction;
using match3::StoneEffect;

namespace {

class HintsLayerTest : public BoardViewTest {
protected:
    /// Shows the board and gives the player the turn.
    void begin(AiBoard& board) {
        // wrapperAt reads this pointer, so begin has to run before any measuring, and the board
        // must live as long as the test measures.
        _board = &board;
        show(board);
        board.get<match3::FieldStates>().setState("playState");
        board.get<match3::HintsManager>().showHints();
    }

    StoneWrapper& wrapperAt(int x, int y) { return *_board->get<StoneLayer>().getWrapperFast(x, y); }

    /// The largest value that something reaches within this time.
    template <class Measure>
    float peakOf(double seconds, Measure measure) {
        // Starts from the present value and samples once a frame, so a short peak is found without
        // knowing its exact moment.
        float peak = measure();
        for (const double end = tween::Tweens::time() + seconds; tween::Tweens::time() < end;) {
            player.frames(1);
            peak = std::max(peak, measure());
        }
        return peak;
    }

    float nudgeLeft(int x, int y, double seconds) {
        // Movement to the left makes x negative; the sign is turned so that a stone at -13 counts
        // as 13.
        return peakOf(seconds, [&] { return -wrapperAt(x, y).view()->x(); });
    }

    static constexpr const char* REDS = R"([{"type": "stone", "stone": "red", "count": 30}])";

private:
    AiBoard* _board = nullptr;
};

}  // namespace

TEST_F(HintsLayerTest, nudgesTheStoneAfterFiveSecondsUntilThePlayerMoves) {
    // The red stone at column 3 of the lower row can move left, past the P, and complete three
    // reds with columns 0 and 1.
    AiBoard board({"GBYOG", "RRPRY"}, REDS);
    begin(board);
    player.seconds(4.8);
    // At 4.8 seconds all is still at rest. The next window, up to 5.9, holds the nudge, and the
    // one up to 6.3 the pause after it.
    EXPECT_EQ(wrapperAt(3, 1).view()->x(), 0);
    EXPECT_NEAR(nudgeLeft(3, 1, 1.1), 13, 0.5);
    EXPECT_EQ(nudgeLeft(3, 1, 0.4), 0) << "it rests for a second";
    player.seconds(0.3);
    // The stones that wait for the moving one take part too: the red at column 0 swells to 1.1
    // without changing its place.
    EXPECT_NEAR(peakOf(0.6, [&] { return wrapperAt(0, 1).view()->scaleX(); }), 1.1, 0.01);

    const HintsLayer& hints = board.get<HintsLayer>();
    EXPECT_TRUE(hints.hasHintAnimation(board.stone(3, 1)));
    EXPECT_FALSE(hints.isShowed(board.stone(2, 1)));
    // The stone and its view are held directly, since after the swap the cell at column 3 no
    // longer leads to them.
    const match3::GameStone* const hinted = board.stone(3, 1);
    EXPECT_TRUE(hints.isShowed(hinted));
    BaseStoneGfx& moved = *wrapperAt(3, 1).view();
    // Waits for the middle of a nudge, so that the swap really interrupts a movement and has an
    // offset to put back to 0.
    ASSERT_TRUE(player.waitFor([&] { return moved.x() < -5; }));
    board.swap(3, 1, Direction::LEFT);
    EXPECT_EQ(moved.x(), 0);
    EXPECT_FALSE(hints.hasHintAnimation(board.stone(2, 1)));
    EXPECT_FALSE(hints.isShowed(hinted)) << "it plays its idle animation again";
}

TEST_F(HintsLayerTest, waitsForTheUnlockAndForTheAnalysis) {
    AiBoard board({"GBYOG", "RRPRY"}, REDS);
    begin(board);
    match3::BoardViews& views = board.get<match3::BoardViews>();
    board.get<HintsLayer>().stopTimer();
    views.show(match3::LockHintsAction{});
    // With the results of the analysis gone, the hint must not appear even though the timer has
    // run out and the lock is lifted. It comes as soon as the analysis has run again.
    board.get<match3::HintsManager>().resetAnalizeCombinations();
    board.get<HintsLayer>().startTimer(0);
    views.show(match3::UnlockHintsAction{2, false});
    player.seconds(3);
    EXPECT_FALSE(board.get<HintsLayer>().hasHintAnimation(board.stone(3, 1)));
    board.get<match3::HintsManager>().startAnalyzeCombinations();
    EXPECT_GT(nudgeLeft(3, 1, 0.5), 10);
}

TEST_F(HintsLayerTest, showsTwoBonusesMeetAndAnIceCreamWithTheHand) {
    {
        AiBoard board({"GBYOG"}, REDS);
        board.stone(1, 0)->setEffect(StoneEffect::HORIZONTAL);
        board.stone(2, 0)->setEffect(StoneEffect::BOMB);
        begin(board);
        player.seconds(5.2);
        // The left bonus moves to the right and the right one to the left, so they approach each
        // other.
        EXPECT_GT(wrapperAt(1, 0).view()->x(), 10);
        EXPECT_LT(wrapperAt(2, 0).view()->x(), -10);
    }
    AiBoard board({"GBYOG"}, REDS, match3::mapGameRules);
    board.stone(0, 0)->setEffect(StoneEffect::ICE_CREAM);
    begin(board);
    player.seconds(5.6);
    picture("hint-roll");
    const HintsLayer& hints = board.get<HintsLayer>();
    EXPECT_TRUE(hints.hasHintAnimation(board.stone(0, 0)));
    ASSERT_EQ(hints.numChildren(), 1);
    // The ice cream stands in the first column with its only neighbour on the right, hence a swipe
    // in that direction.
    EXPECT_EQ(static_cast<EffectAnimation*>(hints.getChildAt(0))->armature()->animation().lastAnimationName(),
              "swipe_right");
}

TEST_F(HintsLayerTest, pulsesWhatTheGoalsNeedWhenFewMovesAreLeftAndLittleIsMissing) {
    // The rows lie on both sides of each limit. Five moves left will do, six won't. Of 30 stones 5
    // may be missing but not 6, of 100 stones 10 but not 11. A goal already reached, a replay and
    // a stopped timer each prevent the pulse.
    const struct {
        int movesLeft, target, done;
        bool replay, stopped, pulses;
    } cases[] = {
        {5, 30, 25, false, false, true},  {6, 30, 25, false, false, false},  {5, 30, 24, false, false, false},
        {5, 100, 90, false, false, true}, {5, 100, 89, false, false, false}, {5, 30, 30, false, false, false},
        {5, 30, 25, true, false, false},  {5, 30, 25, false, true, false},
    };
    for (const auto& each : cases) {
        // The difference of the addresses is the index of the row, which works because the loop
        // takes each row by reference.
        SCOPED_TRACE(&each - cases);
        AiBoard board({"RG"}, REDS);
        board.get<match3::FieldBuilderDO>().requirements.front()->count = each.target;
        board.counter().setCounterValue("red", each.done);
        // The counter holds the moves already made: with 5 left of 10 it is set to 5.
        board.counter().setCounterValue("move_count", 10 - each.movesLeft);
        board.field().replay = each.replay;
        begin(board);
        wrapperAt(0, 0).setScaleY(0.5F);  // as posters are stretched
        player.seconds(0.9);
        if (each.stopped) {
            board.get<HintsLayer>().stopTimer();
        }
        player.seconds(0.3);
        // The pulse multiplies the scale that the wrapper has: 1 becomes 1.2, and the stretched
        // 0.5 becomes 0.6.
        EXPECT_NEAR(wrapperAt(0, 0).scaleX(), each.pulses ? 1.2 : 1, 0.02);
        EXPECT_NEAR(wrapperAt(0, 0).scaleY(), each.pulses ? 0.6 : 0.5, 0.01);
        EXPECT_EQ(wrapperAt(1, 0).scaleX(), 1);
        // Stopping in the middle of the pulse must restore the scale from before, so the height
        // returns to 0.5 and not to 1.
        board.get<HintsLayer>().stopTimer();
        EXPECT_EQ(wrapperAt(0, 0).scaleX(), 1);
        EXPECT_EQ(wrapperAt(0, 0).scaleY(), 0.5F);
    }
}

TEST_F(HintsLayerTest, aGoalWhoseTargetSpreadsIsNearWhenLittleIsLeftOfIt) {
    // In both cases 8 of 10 are destroyed, which would leave 2 to go. What decides is the sand
    // still on the board: 2 pieces are near the goal, 15 are not.
    for (const auto& [left, pulses] : {std::pair(2, true), std::pair(15, false)}) {
        AiBoard board({"RG"}, R"([{"type": "blocker", "subType": "destroySand", "count": 10}])");
        board.stone(0, 0)->sandLevel = 1;
        board.counter().setCounterValue("destroySand", left);
        board.counter().setCounterValue("destroySand_destroy", 8);
        board.counter().setCounterValue("move_count", 5);
        begin(board);
        player.seconds(1.2);
        EXPECT_NEAR(wrapperAt(0, 0).scaleX(), pulses ? 1.2 : 1, 0.02) << left;
    }
}

TEST_F(HintsLayerTest, showsWhereStonesFallEveryTenSeconds) {
    AiBoard board({"RG#"}, REDS);
    // One cell gets another direction than its neighbour, so the two arrows must differ in
    // rotation. The third cell, \"#\", gets no arrow.
    board.cell(1, 0)->setDirection(Direction::LEFT);
    begin(board);
    const GravityHintLayaer& layer = board.get<GravityHintLayaer>();
    player.seconds(5.2);
    ASSERT_EQ(layer.numChildren(), 1);
    const auto& arrows = static_cast<EffectMultipointAnimation&>(*layer.getChildAt(0));
    ASSERT_EQ(arrows.numRenderPoints(), 2);
    EXPECT_NE(arrows.getRenderPoint(0).rotation(), arrows.getRenderPoint(1).rotation());
    // This brings the time to 14.2 seconds, when the first arrows are gone; one second later, ten
    // after they were first seen, they are back.
    player.seconds(9);
    EXPECT_EQ(layer.numChildren(), 0);
    player.seconds(1);
    EXPECT_EQ(layer.numChildren(), 1);
}

}  // namespace game::board_view
