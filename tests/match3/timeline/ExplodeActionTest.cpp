/*
 * Sends explosions through a running timeline and checks when stones go, what falls after them and
 * which counters rise. `explode()` makes an `Explosion` and queues its action at offset 0, so the
 * hit happens before the call returns. `play()` then moves on by single frames to test exact
 * moments, while `settle()` runs until the cycle is over. Tests that need another layout build
 * their own `RunningBoard`.
 */
#include <gmock/gmock.h>

#include "match3/explosions/Exploder.h"
#include "match3/matching/BonusCollector.h"
#include "match3/mechanics/DelayedExploderController.h"
#include "match3/timeline/CreateBonusAction.h"
#include "match3/timeline/DelayedAddExplodeAction.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

class ExplodeActionTest : public testing::Test {
protected:
    Explosion* explode(int x, int y) {
        // A cycle is started only if none runs, so that several explosions in a row share one.
        if (!board.timeline().cycleStarted()) {
            board.timeline().startCycle(CycleMode::BOOSTER);
        }
        Explosion* explosion = board.get<Exploder>().createExplosion(board.stone(x, y));
        board.timeline().addAction(make<ExplodeAction>(explosion), 0);
        return explosion;
    }

    RunningBoard board{{"RGBY", "GBYR", "BYRG"}};
};

}  // namespace

TEST_F(ExplodeActionTest, keepsItsPlaceForAWhile) {
    struct Case {
        const StoneType* kind;
        // The last frame in which the destroyed stone still holds its place; one frame later it is
        // gone from the cell.
        int frames;
    };
    // Each kind gets a column of its own, because the stones above fall while the next kind is
    // being tested.
    int x = 0;
    for (const Case& test : {Case{StoneType::RED, 15}, {StoneType::WOLF, 70}, {StoneType::MILK, 30}}) {
        GameStone* stone = board.stone(x, 2);
        stone->setStoneType(test.kind);
        explode(x, 2);
        // The stone counts as destroyed at once, long before its cell becomes free.
        EXPECT_TRUE(stone->isDestroyed());
        board.play(test.frames);
        EXPECT_EQ(board.stone(x, 2), stone) << test.kind->name;
        board.play(1);
        EXPECT_NE(board.stone(x, 2), stone) << test.kind->name;
        ++x;
    }
}

TEST_F(ExplodeActionTest, peelsLayersOffAndHitsTheCellBelow) {
    GameStone* stone = board.stone(0, 0);
    board.cell(0, 0)->iceLevel = 2;
    stone->netLevel = 1;
    // The first hit takes only the net. The stone survives without locks, and the ice keeps both
    // layers.
    explode(0, 0);
    EXPECT_EQ(board.cell(0, 0)->iceLevel, 2) << "the net kept it off";
    EXPECT_FALSE(stone->isDestroyed() || stone->lockFall || stone->lockCombination);
    explode(0, 0);
    EXPECT_TRUE(stone->isDestroyed());
    EXPECT_EQ(board.cell(0, 0)->iceLevel, 1);
    // The second hit destroys the stone and takes the ice from 2 to 1. The counter rises only for
    // ice that is gone completely.
    EXPECT_EQ(board.counter().getValue("ice"), 0);
    board.settle();
    explode(0, 2);
    EXPECT_EQ(board.counter().getValue("destroyNet"), 1);
}

TEST_F(ExplodeActionTest, setsOffBonuses) {
    board.stone(1, 1)->setEffect(StoneEffect::HORIZONTAL);
    explode(1, 1);
    board.settle();
    // The line clears the middle row, and the top row falls into it.
    EXPECT_EQ(board.rows(), (Rows{"----", "RGBY", "BYRG"}));

    board.stone(0, 1)->setEffect(StoneEffect::BOMB);
    explode(0, 1);
    board.play(60);
    // The bomb clears its neighbours but survives and falls to the bottom left. The B of the third
    // column slides sideways into the emptied second one.
    EXPECT_EQ(board.rows(), (Rows{"----", "---Y", "RBRG"})) << "a bomb goes off, falls";
    board.settle();
    // The second blast takes the bomb and that B. The R and the two stones on the right are out of
    // its reach.
    EXPECT_EQ(board.rows(), (Rows{"----", "---Y", "--RG"})) << "and goes off again";
}

TEST_F(ExplodeActionTest, aSquareHitsWhatStandsAtItsTargetWhenItArrives) {
    board.stone(0, 0)->setEffect(StoneEffect::SQUARE);
    explode(0, 0);
    board.settle();
    int left = 0;
    for (const std::string& row : board.rows()) {
        left += 4 - static_cast<int>(std::ranges::count(row, '-'));
    }
    // Twelve stones at the start, so at least two must be gone. The exact number depends on where
    // the square flies.
    EXPECT_LT(left, 11) << "itself, its neighbours and where it flew";
    for (const GameStone* stone : board.table().selectStones(selectors::ALL)) {
        // No stone that survives may keep a mark from being chosen as a target, or it could no
        // longer be matched or hit.
        EXPECT_FALSE(stone->lockExplode || stone->lockCombination || stone->destroyFromSquare);
    }
}

TEST_F(ExplodeActionTest, leavesTheBonusThatAMatchEarned) {
    RunningBoard four({"RRGR", "GBRB"});
    // This test switches on the collecting of bonuses itself.
    four.get<BonusCollector>().enabled = true;
    four.swap(2, 1, Direction::TOP);
    four.settle();
    // The red that was swapped up completes four in a row, and the bonus stays in the cell it
    // moved to.
    const GameStone* bonus = four.stone(2, 0);
    EXPECT_TRUE(StoneEffect::isLine(bonus->effect()));
    EXPECT_FALSE(bonus->lockCombination || bonus->lockFall || bonus->skipInBonusSelector);
    EXPECT_EQ(four.counter().getValue("generate_effect_line"), 1);
    // The bonus is counted twice, once as a line in general and once under the name of its
    // direction.
    EXPECT_EQ(four.counter().getValue("generate_" + std::string(bonus->effect()->name)), 1);
}

TEST_F(ExplodeActionTest, aMatchOfThreeCanExplodeStoneByStone) {
    RunningBoard three({"RRGB"});
    // Makes three reds without a swap, so that the action can be queued by hand.
    three.stone(2, 0)->setStoneType(StoneType::RED);
    const std::vector<GameStone*> stones{three.stone(0, 0), three.stone(1, 0), three.stone(2, 0)};
    const auto action = make<ExplodeCombinationsAction>(three.field().findCombinations(std::vector{stones[0]}));
    action->addSimpleExplosionDelay(0.1f);
    three.timeline().startCycle(CycleMode::BOOSTER);
    three.timeline().addAction(action, 0);
    const auto destroyed = [&] { return std::ranges::count_if(stones, &GameStone::isDestroyed); };
    EXPECT_EQ(destroyed(), 1);
    // The first stone goes at once, the second after 0.1 seconds. That is 10 frames and one more,
    // because the action was queued from outside the timeline. The third follows 10 frames later.
    three.play(11);
    EXPECT_EQ(destroyed(), 2);
    three.play(10);
    EXPECT_EQ(destroyed(), 3);
}

TEST_F(ExplodeActionTest, aMatchThatFellTogetherExplodesOnlyIfItIsStillThere) {
    const auto cascade = [](bool disturb) {
        RunningBoard falling({"BRB", "YGY", "RYR", "GBG"});
        const auto explosion = falling.get<Exploder>().createExplosion(falling.stone(1, 2));
        falling.timeline().startCycle(CycleMode::BOOSTER);
        // This red stands above the stone that explodes. It falls into the gap between two other
        // reds and completes a row.
        falling.stone(1, 1)->setStoneType(StoneType::RED);
        falling.timeline().addAction(make<ExplodeAction>(explosion), 0);
        // The gap opens after 15 frames, as in the first test; the rest is time for the red to
        // land.
        falling.play(15 + 17 + 5);
        EXPECT_EQ(falling.rows()[2], "RRR");
        if (disturb) {
            // Breaks the match while it waits to explode. It is looked at again when its time
            // comes, so no red is counted.
            falling.stone(0, 2)->setStoneType(StoneType::PURPLE);
        }
        falling.play(25);
        EXPECT_EQ(falling.rows()[2], disturb ? "PRR" : "RRR") << "not at once";
        falling.settle();
        return falling.counter().getValue("red");
    };
    EXPECT_EQ(cascade(false), 3);
    EXPECT_EQ(cascade(true), 0);
}

TEST_F(ExplodeActionTest, aBombThatWaitsIsNotHurtAndGoesOffByTheLevelsOwnClock) {
    struct Case {
        // The frames between the hits and the call that sets the bomb off.
        int waited;
        int frames;
    };
    for (const Case& test : {Case{10, 35}, Case{100, 5}}) {
        RunningBoard level({"RGB"});
        GameStone* bomb = level.stone(1, 0);
        bomb->setEffect(StoneEffect::BOMB);
        level.play(500);
        // The second hit on a waiting bomb must neither destroy it nor set it off.
        for (int hit = 0; hit < 2; ++hit) {
            level.timeline().addAction(make<ExplodeAction>(level.get<Exploder>().createExplosion(bomb)), 0);
        }
        EXPECT_TRUE(bomb->isDelayedExplosion());
        // While it waits, the bomb and its cell are not locked, so it could still fall.
        EXPECT_FALSE(bomb->lockFall || level.cell(1, 0)->lockFall);

        level.play(test.waited);
        EXPECT_TRUE(level.get<DelayedExploderController>().explodeDelayed());
        level.play(test.frames);
        EXPECT_FALSE(bomb->isDestroyed()) << test.waited;
        // Counted from the start, the bombs go off after 546 and 606 frames. That is 60 apart
        // although the waits differ by 90, so the delay is not a fixed time after
        // `explodeDelayed()`.
        level.play(1);
        EXPECT_TRUE(bomb->isDestroyed()) << test.waited;
    }
}

TEST_F(ExplodeActionTest, oneThatIsAddedLaterLeavesItsStoneFreeUntilThen) {
    GameStone* stone = board.stone(0, 2);
    Explosion* explosion = board.get<Exploder>().createExplosion(stone);
    explosion->addDelaySec(0.2f);
    // The delays add up: 0.1 seconds until the explosion is added and 0.2 until it happens, 30
    // frames and one more. The stone is locked only from the moment of adding.
    board.timeline().addAction(make<DelayedAddExplodeAction>(explosion), 0.1f);
    board.play(10);
    EXPECT_FALSE(stone->lockFall);
    board.play(20);
    EXPECT_TRUE(stone->lockFall && !stone->isDestroyed());
    board.play(1);
    EXPECT_TRUE(stone->isDestroyed());
}

TEST_F(ExplodeActionTest, aCraftStoneGathersItsMatchUntilItsLastLevel) {
    for (const int level : {2, 1}) {
        RunningBoard crafts({"RGR", "BRB"});
        for (GameStone* stone : {crafts.stone(0, 0), crafts.stone(2, 0), crafts.stone(1, 1)}) {
            stone->setStoneType(StoneType::CRAFT);
            stone->setLevel(level);
        }
        // Lifts the lower craft stone between the other two, and the G takes its place below.
        crafts.swap(1, 1, Direction::TOP);
        crafts.settle();
        // At level 2 the three merge into one stone in the middle and none is counted. At level 1
        // all three vanish and count.
        EXPECT_EQ(crafts.rows(), (Rows{level == 2 ? "-*-" : "---", "BGB"}));
        EXPECT_EQ(crafts.counter().getValue("craft"), level == 2 ? 0 : 3);
    }
}

}  // namespace game::match3
