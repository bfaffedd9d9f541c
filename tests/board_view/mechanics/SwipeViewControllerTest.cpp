/*
 * Covers swipes made by a finger and demonstrations shown by a helping hand, which both draw a
 * path of lines from the lasso in the top left corner. Finger tests press on the lasso, move and
 * release, and their events reach the rules through commands. Demonstrations are started directly
 * with a ready combination and watched by frames. In both cases the number of lines tells how many
 * stones the path has taken, and the dimmed stones must become bright again at the end.
 */
#include <fmt/format.h>

#include "board_view/field/FieldWrapper.h"
#include "board_view/hints/HelpersHand.h"
#include "board_view/mechanics/swipe/SwipeAutoAnimation.h"
#include "board_view/mechanics/swipe/SwipeGfx.h"
#include "board_view/mechanics/swipe/SwipeViewController.h"
#include "match3/board/InputEvents.h"
#include "match3/commands/SwipeCommand.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "platform/context/EventCommandMap.h"
#include "tests/board_view/mechanics/PiecesTest.h"

namespace game::board_view {

using testing::ElementsAre;

namespace {

class SwipeViewControllerTest : public PiecesTest {
protected:
    SwipeViewControllerTest() {
        deal({"?RRYO", "GBYRO", "GYOYB"}, {{0, 0, R"({"effect_swipe": 1})"}});
        using match3::SwipeCommand;
        context::EventCommandMap& commands = board->get<context::EventCommandMap>();
        // The three events of a swipe are tied to their commands here, so that a path made by the
        // finger is carried out by the rules and counted.
        commands.map<SwipeCommand>(match3::SwipeEvent::SWIPE_START, &SwipeCommand::swipeStart);
        commands.map<SwipeCommand>(match3::SwipeEvent::SWIPE_NEXT, &SwipeCommand::swipeNext);
        commands.map<SwipeCommand>(match3::SwipeEvent::SWIPE_END, &SwipeCommand::swipeEnd);
    }

    StoneWrapper& wrapperAt(int x, int y) { return *board->get<StoneLayer>().getWrapperFast(x, y); }
    /// Whether the hand is there, and the length of the path, each time that one of them changes.
    std::vector<std::string> demonstrate(double seconds) {
        std::vector<std::string> states;
        for (double passed = 0; passed < seconds; passed += 0.05) {
            player.game().runFrame(0.05);
            const std::string state = fmt::format("{} {}", hand.clip() ? "hand" : "none", lines());
            // A state is noted only when it differs from the last one, so the result doesn't
            // depend on how many frames a state lasts.
            if (states.empty() || states.back() != state) {
                states.push_back(state);
            }
        }
        return states;
    }
    SwipeAutoAnimation& start(bool repeat, int length = 0) {
        SwipeAutoAnimation& animator = board->get<SwipeAutoAnimation>();
        animator.setHelpersHand(hand);
        // These are the three red stones. The last step, from (2, 0) to (3, 1), is diagonal.
        const std::vector path{board->stone(1, 0), board->stone(2, 0), board->stone(3, 1)};
        // With the default length of 0 the whole path is drawn. A length of 1 ends it after the
        // first stone.
        animator.startAnimation(*board->get<match3::SwipeController>().createSwipeCombination(board->stone(0, 0), path),
                                Delegate<void()>::closure(&animator, [this] { ++completions; }), repeat, length);
        return animator;
    }
    int lines() { return board->get<SwipeViewController>().lines().numChildren(); }

    HelpersHand hand{*panels.layer};
    int completions = 0;
};

}  // namespace

TEST_F(SwipeViewControllerTest, takesTheStonesThatAQuickFingerPassesBetweenTwoFrames) {
    player.press({32, 32});
    // One movement jumps from column 0 to column 2. The stone at 96 is passed without an event of
    // its own and must be taken too, which gives two lines.
    player.moveMouse({160, 32});
    EXPECT_EQ(lines(), 2);
}

TEST_F(SwipeViewControllerTest, followsTheFingerAndLeavesTheBoardAsUsual) {
    const SwipeGfx& lasso = viewOf<SwipeGfx>(board->stone(0, 0));
    player.press({32, 32});
    for (const engine::Vec2 finger : {engine::Vec2{96, 32}, engine::Vec2{160, 32}, engine::Vec2{224, 96}}) {
        player.moveMouse(finger);
    }
    EXPECT_THAT(watch(lasso, 0.3), ElementsAre("swipe_effect_swipe_down"));
    picture("swipe");
    EXPECT_EQ(lines(), 3);
    // A stone on the path is enlarged, the third one shows the bomb that the swipe would make, and
    // a green stone, which can't join a red path, is dimmed.
    EXPECT_FLOAT_EQ(wrapperAt(2, 0).scaleX(), 1.2F);
    EXPECT_EQ(wrapperAt(3, 1).stoneEffect(), match3::StoneEffect::BOMB);
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 0.3F);

    player.release();
    EXPECT_EQ(watch(lasso, 3).back(), "gone");
    EXPECT_EQ(lines(), 0);
    // The three stones of the path count as red, and the dimmed stone is back to full brightness.
    EXPECT_EQ(board->counter().getValue("red"), 3);
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 1);
}

TEST_F(SwipeViewControllerTest, aSwipeThatEndsOverALockedBoardExplodesNothingLater) {
    player.press({32, 32});
    player.moveMouse({96, 32});
    player.moveMouse({160, 32});
    EXPECT_EQ(lines(), 2);
    board->get<match3::InteractionController>().lock("LESSON");
    // The finger is lifted while the board is locked, so the swipe has to be dropped and not kept
    // for the unlock.
    player.release();
    board->get<match3::InteractionController>().unlock("LESSON");
    EXPECT_EQ(wrapperAt(2, 0).stoneEffect(), match3::StoneEffect::NONE);

    // A new click elsewhere would carry out a swipe that was still pending. No line may remain and
    // no move may be counted.
    player.click({288, 32});
    player.seconds(1);
    EXPECT_EQ(lines(), 0);
    EXPECT_EQ(board->counter().getValue("move_count"), 0);
}

TEST_F(SwipeViewControllerTest, aDemonstrationDrawsThePathBehindTheHandAndCompletesInTime) {
    start(false);
    // One line is added for each stone. At 3.5 seconds the path is complete but the end hasn't
    // been reported yet.
    EXPECT_THAT(demonstrate(3.5), ElementsAre("hand 0", "hand 1", "hand 2", "hand 3"));
    picture("swipe-shown");
    EXPECT_EQ(completions, 0);
    // The rest fits into 0.6 seconds: the hand and the lines go together, and the callback runs
    // once.
    EXPECT_THAT(demonstrate(0.6), ElementsAre("hand 3", "none 0"));
    EXPECT_EQ(completions, 1);
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 1);
    // A demonstration explodes nothing, so the counter of the rules stays at zero.
    EXPECT_EQ(board->counter().getValue("red"), 0);
}

TEST_F(SwipeViewControllerTest, theHandFollowsItsStoneToAnotherLayout) {
    start(false);
    const float x = hand.clip()->x();
    display::DisplayObject& stones = *board->get<StoneLayer>().bottomLayer;
    // Moving the layer stands for a new layout. The hand lies in another layer and has to be told
    // to follow by updatePosition().
    stones.setX(stones.x() + 50);
    hand.updatePosition();
    EXPECT_FLOAT_EQ(hand.clip()->x(), x + 50);
}

TEST_F(SwipeViewControllerTest, aShortenedDemonstrationRepeatsUntilItIsStopped) {
    SwipeAutoAnimation& animator = start(true, 1);
    // 7.2 seconds hold one full round and the beginning of the next, each with a single line.
    EXPECT_THAT(demonstrate(7.2), ElementsAre("hand 0", "hand 1", "none 0", "hand 0", "hand 1"));
    // This stone isn't reached by the shortened path but belongs to the combination, so it stays
    // bright, unlike the stone below.
    EXPECT_FLOAT_EQ(wrapperAt(3, 1).alpha(), 1) << "the rest of the combination";
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 0.3F);

    animator.stop();
    EXPECT_THAT(demonstrate(5), ElementsAre("none 0"));
    EXPECT_FLOAT_EQ(wrapperAt(0, 2).alpha(), 1);
    // Neither the end of a round nor stop() counts as a completion when the demonstration repeats.
    EXPECT_EQ(completions, 0);
}

}  // namespace game::board_view
