/*
 * Tests how many ghosts stand on the board, where they appear and when they move. The order of
 * calls matters: ghosts put down with putGhost() before start() play the part of those in the
 * level file, and start() then adds or removes some to reach the wanted number. Later changes
 * happen at the end of a cycle, which the tests reach either by playing a move or by calling the
 * cycle end themselves. levels() sums up the result as a sorted list of ghost levels.
 */
#include <gmock/gmock.h>

#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/mechanics/ghost/ghostPriorities.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

class GhostControllerTest : public testing::Test {
protected:
    void start(int onField, int levelCount, int period) {
        GhostDataSource& settings = board.get<FieldBuilderDO>().ghostData;
        settings.onFieldCount = onField;
        settings.levelCount = levelCount;
        settings.period = period;
        // Makes the whole top row spawn cells. This must come before startLevelPlaceGhosts(),
        // which looks for places among them.
        for (int x = 0; x < 6; ++x) {
            board.cell(x, 0)->ghostSpawn = 1;
        }
        ghosts.startLevelPlaceGhosts();
    }
    void putGhost(int x, int y, int level) { ghosts.spawnGhostAt(x, y)->setLevel(level); }
    std::vector<int> levels() const {
        std::vector<int> found;
        for (const GameStone* ghost : board.table().selectStones(selectors::GHOST_STONES(0))) {
            found.push_back(ghost->level());
        }
        // Sorted, so that the expectations don't depend on where the ghosts stand.
        std::ranges::sort(found);
        return found;
    }

    RunningBoard board{{"RGBYRG", "BYRGBY"}};
    GhostController& ghosts = board.get<GhostController>();
};

}  // namespace

TEST_F(GhostControllerTest, surplusGhostsOfTheLevelFileGoTheWeakFirst) {
    for (const auto& [x, level] : {std::pair{0, 2}, {1, 1}, {2, 1}, {3, 2}, {4, 1}}) {
        putGhost(x, 1, level);
    }
    // Five ghosts of levels 2, 1, 1, 2, 1 stand there and three are wanted. Two of level 1 go,
    // which leaves 1, 2, 2, and their cells get stones of random type.
    start(3, 0, 0);
    EXPECT_THAT(levels(), ElementsAre(1, 2, 2));
    EXPECT_EQ(board.table().selectStones(selectors::RANDOM_TYPE_STONES).size(), 2u);
}

TEST_F(GhostControllerTest, missingGhostsArePlacedOnFreeSpawnCellsOnly) {
    // Nets make columns 0 to 3 unfit, so only columns 4 and 5 can take a ghost: two appear
    // although three are wanted. The bomb in column 4 doesn't protect its stone from being
    // replaced.
    for (int x = 0; x < 4; ++x) {
        board.stone(x, 0)->netLevel = 1;
    }
    board.stone(4, 0)->setEffect(StoneEffect::BOMB);
    start(3, 0, 0);
    EXPECT_EQ(board.rows(), Rows({"RGBY**", "BYRGBY"}));
    EXPECT_THAT(levels(), ElementsAre(1, 1)) << "a ghost keeps nothing of the stone that it replaces";
}

TEST_F(GhostControllerTest, destroyedGhostsAreReplacedUpToTheLevelsCap) {
    start(2, 5, 0);
    // The level allows 5 ghosts in total, so with 3 destroyed 2 may still stand, with 4 only 1,
    // and with 5 none, whatever the wanted number of 2 says.
    for (const auto& [destroyed, expected] : {std::pair{3, 2u}, {4, 1u}, {5, 0u}}) {
        for (GameStone* ghost : board.table().selectStones(selectors::GHOST_STONES(0))) {
            // Recolouring takes the ghosts off the board without counting them as destroyed, so
            // the test sets the counter itself.
            ghost->setStoneType(StoneType::ORANGE);
        }
        board.counter().setCounterValue("ghosts_level_count", destroyed);
        board.timeline().startCycle(CycleMode::BOOSTER);
        board.settle();
        EXPECT_EQ(levels().size(), expected) << destroyed << " destroyed";
    }
}

TEST_F(GhostControllerTest, weakGhostsMoveToSpawnCellsAfterEachPeriod) {
    putGhost(0, 1, 1);
    putGhost(5, 1, 2);
    start(2, 0, 3);
    // The period is 3, so after two moves both ghosts still stand where they were put. The third
    // move hides the one of level 1.
    board.passMove();
    board.passMove();
    EXPECT_EQ(board.rows()[1], "*YRGB*");
    board.passMove();
    EXPECT_THAT(levels(), ElementsAre(1, 2));
    EXPECT_EQ(board.stone(5, 1)->level(), 2) << "a strong ghost stays";
    EXPECT_EQ(board.stone(0, 0)->ownKind(), StoneType::EMPTY) << "what stood above the hidden one has fallen";
    // A stone left locked after the ghosts have moved could no longer take part in a match.
    EXPECT_TRUE(std::ranges::none_of(board.table().selectStones(selectors::ALL), &GameStone::lockCombination));
}

TEST_F(GhostControllerTest, noGhostHidesWhileThePlayerAlreadyMakesTheNextMove) {
    putGhost(0, 1, 1);
    start(1, 0, 1);
    // The period of 1 makes the ghost due at this cycle end. The new user move is started first
    // and not played out, so the cycle end finds the player busy and leaves the ghost in place.
    board.timeline().startCycle(CycleMode::USER_MOVE);
    board.get<CycleEndController>().cycleEnd(CycleEndMode::USER_MOVE);
    EXPECT_EQ(board.rows(), Rows({"RGBYRG", "*YRGBY"}));
}

TEST_F(GhostControllerTest, withoutAFixedNumberAsManyAppearAsHide) {
    // An onFieldCount of 0 sets no number to fill up to. The ghost that hides after the move is
    // replaced by one, so the total stays 1; an appearance without a hiding would make it 2.
    start(0, 0, 1);
    board.get<events::EventDispatcher>().dispatchEvent(events::Event(GhostController::CHEST_SPAWNING_GHOST));
    putGhost(0, 1, 1);
    board.passMove();
    EXPECT_EQ(levels().size(), 1u);
    board.timeline().startCycle(CycleMode::USER_MOVE);
    board.get<CycleEndController>().cycleEnd(CycleEndMode::USER_MOVE);
    EXPECT_EQ(levels().size(), 1u) << "none hid, because the player already makes the next move";
}

TEST_F(GhostControllerTest, ghostsLeftBehindByTheCameraAppearInTheNewView) {
    CameraController& cameras = board.get<CameraController>();
    // The view is three columns wide, so these two positions show columns 0 to 2 and 3 to 5.
    board.get<FieldBuilderDO>().cameras.list = {{.posX = 1, .posY = 1}, {.posX = 4, .posY = 1}};
    board.field().setActiveSize(3, 2);
    board.stone(5, 1)->setStoneType(StoneType::PINK);  // the goal, which draws the camera
    cameras.selectStartCamera();
    putGhost(0, 1, 1);
    putGhost(1, 1, 1);
    // The nets leave no free spawn cell in the first view, so start() can't add a third ghost
    // there.
    board.stone(0, 0)->netLevel = board.stone(1, 0)->netLevel = board.stone(2, 0)->netLevel = 1;
    start(3, 0, 0);

    // The camera has to move first, since the ghost controller then compares its ghosts with the
    // new view.
    cameras.executeCycleEndMechanic();
    ASSERT_EQ(cameras.getCurrentCameraIndex(), 1);
    ASSERT_TRUE(ghosts.doExecuteCycleEnd(CycleEndMode::CASCADE_END, LevelStatus::PLAYING));
    EXPECT_EQ(ghosts.executeCycleEndMechanic(), CycleEndMechanicResult::CONTINUE);
    EXPECT_EQ(board.table().selectStones(selectors::GHOST_STONES(0), SelectType::ACTIVE_FIELD).size(), 2u);
    // The two ghosts out of view stay on the board, and two more stand in the new view: 2 + 2 = 4.
    EXPECT_EQ(levels().size(), 4u);
}

TEST_F(GhostControllerTest, theRarerATargetTheHigherItsCellsRank) {
    board.cell(2, 0)->roadType = board.cell(3, 0)->roadType = 1;
    // Column 2 has a poster, which is a target too, but its road isn't ahead. The search stops at
    // the road, so the cell gets just 100.
    board.cell(2, 0)->activePoster = true;
    // With this stone there are three reds, in columns 0, 1 and 4, and they share the rank: 40000
    // / 3 = 13333 each. The single road ahead, in column 3, keeps the full 40000.
    board.stone(1, 0)->setStoneType(StoneType::RED);
    // A cell that already holds a ghost gets the lowest rank, 1.
    putGhost(5, 0, 1);
    const std::vector cells{board.cell(0, 0), board.cell(1, 0), board.cell(2, 0),
                            board.cell(3, 0), board.cell(4, 0), board.cell(5, 0)};
    const std::vector roadAhead{board.cell(3, 0)};
    // Red, road, poster. A road that isn't ahead ends the search for a target.
    EXPECT_THAT(ghostPriorities(cells, GhostDataSource::deserializeTargets("1,23,24"), roadAhead),
                ElementsAre(13333, 13333, 100, 40000, 13333, 1));
}

}  // namespace game::match3
