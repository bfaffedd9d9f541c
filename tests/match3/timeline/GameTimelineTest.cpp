/*
 * Pins down how the timeline turns seconds into frames of a hundredth of a second, in which order
 * it runs actions, and when cycles may begin and end. `Call` wraps a lambda as an action, so a
 * test can see exactly when it runs. An action queued from outside waits one frame longer than its
 * offset, which is why expected frame numbers here are often one higher than the sum. Later tests
 * cover what views get to see, actions that throw, and a destroyed timeline.
 */
#include <gmock/gmock.h>

#include <functional>

#include "match3/mechanics/start_boosters/StartBoostersFinishAction.h"
#include "match3/timeline/FallStonesSetLockAction.h"
#include "match3/timeline/ViewActions.h"
#include "tests/match3/RunningBoard.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

class Call : public BaseAction {
public:
    explicit Call(std::function<void()> function, bool immediately = false)
        : _function(std::move(function)), _immediately(immediately) {}

    // If true, the action may run inside `addAction()` even while another action is being
    // executed, instead of waiting for its turn.
    bool allowExecuteImmidiately() const override { return _immediately; }
    void execute() override { _function(); }

private:
    std::function<void()> _function;
    bool _immediately;
};

struct Sign {
    std::string text;
};

class GameTimelineTest : public testing::Test {
protected:
    void say(std::string text, float offset) {
        // The text is captured by value, since the action may run long after `say()` has returned.
        timeline.addAction(make<Call>([this, text] { said.push_back(text); }), offset);
    }
    /// The number of frames after which an action runs that was queued with this offset. `fromInside`: another action
    /// queues it.
    int framesUntil(float offset, bool fromInside) {
        bool hasRun = false;
        const auto queue = [&, offset] { timeline.addAction(make<Call>([&] { hasRun = true; }), offset); };
        fromInside ? timeline.addAction(make<Call>(queue), 0.01f) : queue();
        // An outer action with offset 0.01 runs in the second frame. Counting starts after it, so
        // the result is the time from the inner `addAction()` on.
        board.play(fromInside ? 2 : 0);
        int frames = 0;
        while (!hasRun) {
            board.play(1);
            ++frames;
        }
        return frames;
    }

    RunningBoard board{{"RGB"}};
    // Refers into `board`, which must therefore be declared first.
    GameTimeline& timeline = board.timeline();
    std::vector<std::string> said;
};

}  // namespace

TEST_F(GameTimelineTest, playsTheSameFramesHoweverTimeIsCut) {
    for (int call = 0; call < 10; ++call) {
        timeline.advanceTime(0.016f);
    }
    // Time that does not fill a frame is carried over: 0.16 seconds make 16 frames, 0.165 still 16
    // and 0.17 make 17.
    EXPECT_EQ(timeline.currentFrame(), 16);
    timeline.advanceTime(0.005f);
    EXPECT_EQ(timeline.currentFrame(), 16);
    timeline.advanceTime(0.005f);
    EXPECT_EQ(timeline.currentFrame(), 17);
    timeline.timeScale = 2;
    timeline.advanceTime(0.5f);
    // At double speed half a second is 100 frames.
    EXPECT_EQ(timeline.currentFrame(), 117);
    EXPECT_FLOAT_EQ(timeline.getTime(), 1.17f);
}

TEST_F(GameTimelineTest, countsSecondsInFrames) {
    // Offset 0 from outside runs before `addAction()` returns.
    EXPECT_EQ(framesUntil(0, false), 0);
    // Part of a frame counts as a whole one, and then comes the extra frame for queueing from
    // outside.
    EXPECT_EQ(framesUntil(0.004f, false), 2) << "never in the frame that comes next";
    EXPECT_EQ(framesUntil(0.01f, false), 2);
    EXPECT_EQ(framesUntil(0.07f, false), 8) << "although the product falls short of 7";
    EXPECT_EQ(framesUntil(0, true), 0) << "still in the same frame";
    EXPECT_EQ(framesUntil(0.07f, true), 7);
    EXPECT_EQ(framesUntil(0.35f, true), 35);
}

TEST_F(GameTimelineTest, runsAFramesActionsInTheirOrder) {
    timeline.addAction(make<Call>([this] {
                           said.push_back("first");
                           say("added", 0);
                           timeline.addAction(make<Call>([this] { said.push_back("at once"); }, true), 0);
                           said.push_back("end of first");
                       }),
                       0.01f);
    say("second", 0.01f);
    board.play(2);
    // "added" was queued for the same frame but goes behind "second", which was there before. "at
    // once" interrupts the action that queued it.
    EXPECT_THAT(said, ElementsAre("first", "at once", "end of first", "second", "added"));
}

TEST_F(GameTimelineTest, holdsACycleWhileSomethingWaits) {
    timeline.startCycle(CycleMode::BOOSTER);
    timeline.addAction(make<EmptyAction>(), 2);
    EXPECT_FALSE(timeline.isTimelineEmpty());
    // 2 seconds are 200 frames, plus the one for queueing from outside. Even an action that does
    // nothing keeps the cycle open until then.
    EXPECT_EQ(board.settle(), 201);
    EXPECT_TRUE(timeline.isTimelineEmpty());
    EXPECT_EQ(timeline.cycleEndedCount(), 1);
}

TEST_F(GameTimelineTest, letsOnlySomeCyclesBeginInsideOthers) {
    using enum CycleMode;
    timeline.startCycle(BOOSTER);
    EXPECT_THROW(timeline.startCycle(END_BONUS), std::logic_error);
    // A move of the player may begin inside a booster's cycle and replaces its mode; the bonuses
    // of the end may not.
    timeline.startCycle(USER_MOVE);
    EXPECT_EQ(timeline.currrentMode(), USER_MOVE);
    board.settle();
    timeline.startCycle(CHEST);
    EXPECT_NO_THROW(timeline.startCycle(BOOSTER));
    // A `RunningBoard` has already started its game, and a second start is refused. A plain
    // `TestBoard` has not, so it refuses a cycle.
    EXPECT_THROW(timeline.startGame(), std::logic_error);
    EXPECT_THROW(TestBoard({"R"}).get<GameTimeline>().startCycle(USER_MOVE), std::logic_error) << "not started";
}

TEST_F(GameTimelineTest, showsNothingWhereNobodyLooks) {
    class Viewer : public Object {
    public:
        void read(const Sign& sign) { text += sign.text; }
        std::string text;
    };
    const auto viewer = make<Viewer>();
    // Registers a method for one type of action, here `Sign`. Without an offset it is called at
    // once.
    board.get<BoardViews>().add(viewer.get(), &Viewer::read);
    timeline.show(Sign{"a"});
    timeline.show(Sign{"b"}, 0.05f);
    board.play(10);
    EXPECT_EQ(viewer->text, "ab");

    // From here on nothing reaches the viewer, but what is shown still takes its time: 0.5 seconds
    // hold the cycle for 50 frames and one more. A game without a picture thus plays the same
    // frames.
    board.field().unitTest = true;
    timeline.show(Sign{"c"});
    timeline.startCycle(CycleMode::BOOSTER);
    timeline.show(Sign{"d"}, 0.5f);
    EXPECT_EQ(board.settle(), 51) << "the time is the same";
    EXPECT_EQ(viewer->text, "ab");
}

TEST_F(GameTimelineTest, goesOnAfterAnActionThatFails) {
    const test::LogLines log;
    timeline.startCycle(CycleMode::BOOSTER);
    timeline.addAction(make<Call>([] { throw std::runtime_error("broken stone"); }), 0.01f);
    say("next", 0.01f);
    // Both actions are due in frame 2. The exception is logged, the next action still runs and the
    // cycle ends normally.
    EXPECT_EQ(board.settle(), 2);
    EXPECT_THAT(said, ElementsAre("next"));
    EXPECT_THAT(log.lines, testing::Contains(testing::HasSubstr("broken stone")));
}

TEST_F(GameTimelineTest, standsStillOnceItIsDestroyed) {
    timeline.startCycle(CycleMode::BOOSTER);
    timeline.addAction(make<Call>([this] { timeline.destroy(); }), 0.05f);
    say("too late", 0.05f);
    timeline.advanceTime(1);
    say("never", 0);
    // 0.05 seconds and the extra frame make 6. The rest of the second that `advanceTime()` was
    // given is dropped, and so is "too late", although it was due in the same frame.
    EXPECT_EQ(timeline.currentFrame(), 6);
    EXPECT_TRUE(said.empty());
    // The cycle is not ended by `destroy()`; it just stays open.
    EXPECT_TRUE(timeline.cycleStarted()) << "nothing was told either";
}

TEST(StartBoostersFinishAction, givesTheBoardToThePlayerAndLetsStonesFallALittleLater) {
    RunningBoard board({"R", "-"});
    board.get<InteractionController>().lock("BOOSTER");
    // Holds the stone above the empty cell, so that the check after 30 frames can tell a late
    // release from an immediate one.
    board.timeline().addAction(make<FallStonesSetLockAction>(true), 0);
    board.timeline().addAction(make<StartBoostersFinishAction>(), 0);
    EXPECT_TRUE(board.field().active);
    // The finishing action opens a cycle of its own, and the stone falls before that cycle is
    // over.
    EXPECT_EQ(board.timeline().currrentMode(), CycleMode::GAME_START);
    board.play(30);
    EXPECT_EQ(board.rows(), (Rows{"R", "-"}));
    board.settle();
    EXPECT_EQ(board.rows(), (Rows{"-", "R"}));
}

/// In the old mode, stones only fall when no action locks the cycle.
TEST(GameTimeline, levelsInTheOldModeDoNotWaitForAStoneToBeShownAgain) {
    // Shows an action that is due in 5 seconds and looks at the board after one, while it still
    // waits.
    const auto rowsWhileWaitingFor = [](auto shown) {
        RunningBoard board({"R", "-"},
                           [](context::Injector& injector) { injector.get<FieldBuilderDO>()->mechanicsMode = "old"; });
        board.timeline().startCycle(CycleMode::BOOSTER);
        board.timeline().show(shown, 5);
        board.play(100);
        return board.rows();
    };
    // Waiting to make a stone visible does not lock the cycle, so the stone falls. Waiting to
    // update stones does, and it stays up.
    EXPECT_EQ(rowsWhileWaitingFor(SetVisibleStoneAction{}), (Rows{"-", "R"}));
    EXPECT_EQ(rowsWhileWaitingFor(UpdateStonesAction{}), (Rows{"R", "-"}));
}

}  // namespace game::match3
