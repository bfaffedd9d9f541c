// What is recorded, and how it is read again.

#include <gmock/gmock.h>

#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/replay/PlayReplayParams.h"
#include "match3/replay/ReplayRecorder.h"
#include "tests/match3/RunningBoard.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

// Holds the text of the latest send. A later send overwrites it, so `kept` is compared with the
// whole record and not with a single entry.
class Keeper : public IReplayKeeper {
public:
    void sendReplayForSessionEnd(const std::string& replay) override { kept = replay; }

    std::string kept;
};

// The order of the fields matters. The board maps `IReplayKeeper` to the address of `keeper`, so
// the keeper must be built before it and outlive it, and `recorder` and `level` are references to
// objects that the board's injector hands out.
class ReplayTextTest : public testing::Test {
protected:
    /// What is recorded after the header.
    std::string entries() const { return recorder.record().substr(std::min(header.size(), recorder.record().size())); }

    test::LogLines log;
    Keeper keeper;
    TestBoard board{{"RGB", "GBR"},
                    [this](context::Injector& injector) { injector.map<IReplayKeeper>().toValue(&keeper); }};
    ReplayRecorder& recorder = board.get<ReplayRecorder>();
    FieldBuilderDO& level = board.get<FieldBuilderDO>();
    // The header for level 12, version 3, seed 777 and `indexByBoosters` -1. They are its first,
    // fifth, third and thirteenth numbers; all the others are 0.
    std::string header = "12,0,777,0,3,0,0,0,0,0,0,0,-1,0,0,0,0,0,0";
};

}  // namespace

TEST_F(ReplayTextTest, beginsWithWhatTheLevelDependsOn) {
    level.level = 12;
    level.levelVersion = 3;
    level.indexByBoosters = -1;
    recorder.initialize(777);
    EXPECT_EQ(recorder.record(), header);
    EXPECT_EQ(keeper.kept, header);

    level.loseStreak = 4;
    level.reload = true;
    level.loseAttempts = 5;
    level.freezeAttempts = 6;
    level.selectedStartBoosters = {"makeIceCream", "makeBomb_video"};
    // A second `initialize()` begins a new text instead of adding to the old one. The lose streak
    // 4 is now the fourth number, and the attempts 5 and 6 follow the -1. A chosen booster is
    // written as a 1 in a place of its own, not by name.
    recorder.initialize(-1);
    EXPECT_EQ(recorder.record(), "12,0,-1,4,3,0,1,0,0,0,0,1,-1,5,6,0,0,0,1");
}

TEST_F(ReplayTextTest, hasAnEntryForEachThingDone) {
    level.level = 12;
    level.levelVersion = 3;
    level.indexByBoosters = -1;
    recorder.initialize(777);
    const GameStone& first = *board.stone(0, 0);
    GameStone* const path[] = {board.stone(1, 0), board.stone(1, 1)};
    recorder.startSwipe();
    // 0.6 seconds are 60 frames. The swipe therefore ends with 60,0,0: the frame where it ended,
    // the frame where `startSwipe()` was called and the cycles before it.
    board.get<GameTimeline>().advanceTime(0.6f);
    recorder.swipe(true, first, path);
    recorder.swap({3, 5}, Direction::RIGHT, true);
    // RIGHT has a number, 4. A diagonal has none and is written by its name.
    recorder.swap({3, 5}, Direction::TOP_LEFT, false);
    recorder.boosterStart("bonusAskedMoves");
    recorder.boosterCustomMovesStart("bonusMoves", 5);
    // A booster without a number is likewise written by its name, while "bonusAskedMoves" becomes
    // 7.
    recorder.boosterStart("something new");
    recorder.boosterActivate(first);
    recorder.removeMoves();
    recorder.effectScore(1.1f);
    EXPECT_EQ(entries(),
              ";2,1,0,0,1,0,1,1,60,0,0;1,3,5,4,1,60,0;1,3,5,TOP_LEFT,0,60,0;3,7,60,0;3,5,5,60,0;3,something new,60,0"
              ";4,0,0,60,0;7,60,0;9,1.1,60,0");
    // The keeper has the last entry too, so the recorder passes on more than the header.
    EXPECT_EQ(keeper.kept, recorder.record());
}

TEST_F(ReplayTextTest, aSwapIsWrittenWithItsFrameAndTheCyclesBeforeIt) {
    RunningBoard running({"YBYBYB", "BYBYBY", "YBYBYB", "BYBYRY", "YBYBRB", "BYBRGY"});
    // These cycles contain no move, yet they count: they are the 4 at the end of the expected
    // entry. The cycle of the swap itself is not in that number.
    for (int cycle = 0; cycle < 4; ++cycle) {
        running.timeline().startCycle(CycleMode::BOOSTER);
        running.settle();
    }
    // `play()` takes a number of frames, so those that the four cycles used up are subtracted to
    // land on frame 812.
    running.play(812 - running.timeline().currentFrame());
    running.swap(3, 5, Direction::RIGHT);
    EXPECT_THAT(running.get<ReplayRecorder>().record(), testing::EndsWith(";1,3,5,4,1,812,4"));
}

TEST_F(ReplayTextTest, isReadAsItWasWritten) {
    const PlayReplayParams replay(
        "12,1,-777,4,3,0,0,1,1,0,0,1,-1,5,6,0,0,0,1;1,3,5,4,1,812,4;2,1,2,2,3,2,4,2,160,100,2;9,1.1,900,0");
    FieldBuilderDO built;
    replay.applyTo(built);
    EXPECT_EQ(built.replaySeed, -777);
    EXPECT_EQ(built.loseStreak, 4);
    EXPECT_EQ(built.loseAttempts, 5);
    EXPECT_EQ(built.freezeAttempts, 6);
    EXPECT_EQ(built.indexByBoosters, -1);
    EXPECT_TRUE(built.reload);
    EXPECT_THAT(built.selectedStartBoosters,
                testing::ElementsAre("explodeSquare", "makeSuper_video", "makeBomb_video"));

    ASSERT_EQ(replay.replaySteps.size(), 3u);
    // The swipe is second in the text but first here, because the steps are sorted by frame: it
    // began at 100, the swap came at 812.
    const ReplayStep& swipe = replay.replaySteps[0];
    EXPECT_EQ(swipe.code, ReplayCode::SWIPE);
    EXPECT_EQ(swipe.frame, 100);
    EXPECT_EQ(swipe.endFrame, 160);
    // The code, the frames and the cycle count are taken off, which leaves the flag 1 and the
    // three cells (2,2), (3,2) and (4,2).
    EXPECT_THAT(swipe.arguments, testing::ElementsAre(1, 2, 2, 3, 2, 4, 2));
    EXPECT_THAT(replay.replaySteps[1].arguments, testing::ElementsAre(3, 5, 4, 1));
    EXPECT_EQ(static_cast<float>(replay.replaySteps[2].arguments[0]), 1.1f);
}

TEST_F(ReplayTextTest, whatCantBeAnEntryIsLeftOut) {
    // An empty text leaves `indexByBoosters` at -1. Once there is a header, numbers missing from
    // it are read as 0.
    EXPECT_EQ(PlayReplayParams("").indexByBoosters, -1);
    EXPECT_EQ(PlayReplayParams("7").indexByBoosters, 0);
    // Among these are codes out of range (0 and 10), a negative frame, a number too big to hold,
    // an unknown direction 9 and an unknown booster 77. A diagonal swap can be written by the
    // recorder, but it is not read back as a step.
    for (const char* entry :
         {"", "1", "1,2,3,4", "0,1,2,3,4,5", "10,1,2,3,4,5", "nonsense", "3,1,2", "1,3,5,4,1,-5,4",
          "1,3,5,4,1,99999999999999,4", "2,1,2,2,100,160,2", "1,0,0,9,1,20,0", "1,0,0,TOP_LEFT,1,20,0", "3,77,40,0"}) {
        EXPECT_TRUE(PlayReplayParams(std::string("7;") + entry).replaySteps.empty()) << entry;
    }
    // Empty entries are skipped and do not cost the good one between them.
    EXPECT_EQ(PlayReplayParams("7;;1,3,5,4,1,10,4;;").replaySteps.size(), 1u);
}

}  // namespace game::match3
