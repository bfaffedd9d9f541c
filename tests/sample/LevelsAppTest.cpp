/*
 * These tests run the whole application from loading to the next level, including a failed load,
 * restarts and a changed window. Old screens are followed through weak references, which shows
 * that they are freed and not just replaced. The later tests use LevelScreenTest, which begins
 * only when the first level has a move, and reach wins and losses by setting counters.
 */
#include <gtest/gtest.h>

#include "assets/libraries/AssetManager.h"
#include "display/tree/Scenery.h"
#include "match3/board/LevelCounter.h"
#include "match3/goals/LevelRequirement.h"
#include "platform/engine/Screen.h"
#include "services/storage/LocalData.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "tests/sample/LevelsPlayer.h"

namespace game::sample {
namespace {

struct LevelsAppTest : testing::Test, LevelsPlayer {};

TEST_F(LevelsAppTest, aPlayerComesFromOneLevelToTheNext) {
    ASSERT_TRUE(player().waitFor([] { return screen() != nullptr; }));
    const Weak<Object> first = refTo(screen());
    // The limit of 40 moves keeps a level that never ends from hanging the test. Each wait also
    // accepts the end of the level, since no further move may come.
    for (int moves = 0; !screen()->isOver() && moves < 40; ++moves) {
        ASSERT_TRUE(player().waitFor([] { return hasMove() || screen()->isOver(); }, 60));
        if (!screen()->isOver()) {
            ASSERT_TRUE(move());
            player().seconds(0.5);
        }
    }
    ASSERT_TRUE(player().waitFor([] { return screen()->isOver(); }, 60));
    tap("LevelEndCard");
    player().frames(2);
    EXPECT_FALSE(screen()->isOver());
    EXPECT_TRUE(first.expired());
}

TEST_F(LevelsAppTest, graphicsThatNeverComeAreReported) {
    const auto isReported = [this] {
        // The library is removed again at every look, so loading can't finish while this condition
        // is being asked. Once the waiting stops, the button can load the game normally.
        assets::AssetManager::removeAssetLibrary("GFX");
        return find("ErrorTemplate") != nullptr;
    };
    // The report must not come within the first limit of 50 but must come within the 30 after it.
    EXPECT_FALSE(player().waitFor(isReported, 50));
    EXPECT_TRUE(player().waitFor(isReported, 30));
    EXPECT_EQ(screen(), nullptr);
    EXPECT_NE(log.takeErrors(), "");
    player().seconds(0.5);
    picture("error-while-loading");
    tap("ErrorTemplate.ButtonUpdate");  // the preloader's picture must not cover it
    waitFor("LevelInfoPanel");
}

TEST_F(LevelsAppTest, aRestartInTheMiddleOfAMoveDoesNoHarm) {
    // The three delays stop the move at different points of its animation. Something still running
    // could keep the old screen alive, and then the weak reference would not expire.
    for (const double secondsIntoTheMove : {0.1, 0.4, 0.8}) {
        ASSERT_TRUE(player().waitFor([] { return screen() && hasMove(); }));
        const Weak<Object> left = refTo(screen());
        ASSERT_TRUE(move());
        player().seconds(secondsIntoTheMove);
        shell::Repository::getInstance()->reloadPage();
        ASSERT_TRUE(player().waitFor([&] { return left.expired(); }));
    }
}

TEST_F(LevelsAppTest, preferencesOutliveTheProgram) {
    waitFor("LevelInfoPanel");
    services::LocalData::getInstance().setString("language", "ru");
    quitAndStartAgain();
    // The missing panel shows that loading has begun anew, so the wait that follows can't be
    // satisfied by the old screen.
    EXPECT_EQ(find("LevelInfoPanel"), nullptr);
    waitFor("LevelInfoPanel");
    EXPECT_EQ(services::T::currentLang(), "ru");
    picture("first-level-in-russian");
}

struct LevelScreenTest : LevelsAppTest {
    void SetUp() override {
        ASSERT_TRUE(player().waitFor([] { return screen() && hasMove(); }));
    }

    static match3::LevelCounter& counter() { return *screen()->field().getCounter(); }
    static const GoalItem& goal() { return *screen()->panel().goals().front(); }

    void endAndGoOn() {
        // With one move left, the next drag ends the level, and the counters set before it decide
        // whether it is won or lost.
        counter().setCounterValue("has_moves", 1);
        ASSERT_TRUE(move());
        ASSERT_TRUE(player().waitFor([] { return screen()->isOver(); }, 60));
        tap("LevelEndCard");
        ASSERT_TRUE(player().waitFor([] { return !screen()->isOver() && hasMove(); }));
    }
};

TEST_F(LevelScreenTest, aLostLevelIsTriedAgainAndAWonOneLeadsOn) {
    // A count this low can't reach the goal with one move, so red is asked again. With 1000 the
    // level is won and the next one asks for blue.
    counter().setCounterValue("red", -1000);
    endAndGoOn();
    EXPECT_EQ(goal().requirement().getKey(), "red");
    counter().setCounterValue("red", 1000);
    endAndGoOn();
    EXPECT_EQ(goal().requirement().getKey(), "blue");
}

TEST_F(LevelScreenTest, theGoalCountsDownAsPiecesArriveAndEndsWhereTheRulesAre) {
    const int wanted = goal().left();
    while (counter().getValue("red") == 0) {
        ASSERT_TRUE(move());
        player().frames(2);
        ASSERT_TRUE(player().waitFor([] { return counter().getValue("red") > 0 || hasMove(); }));
    }
    // The rules have counted the stones, but the pieces are still flying, so the panel must show
    // the old number.
    EXPECT_EQ(goal().left(), wanted);
    counter().addCounterValue("red", 2);  // for which nothing flies
    player().seconds(15);
    // Nothing flew for the two added stones, so the panel must have caught up with the rules by
    // itself. With 10 wanted and 6 counted it shows 4, and it stops at 0.
    EXPECT_EQ(goal().left(), std::max(wanted - counter().getValue("red"), 0));
    EXPECT_EQ(screen()->panel().shownScore(), counter().getValue("scores"));
}

TEST_F(LevelScreenTest, thePanelStandsBesideTheBoardOrOverIt) {
    const auto panel = [] { return screen()->panel().getBounds(screen()->stage()); };
    EXPECT_LT(panel().right(), screen()->board().cellToGlobal(0, 3).x - 32);
    // In a tall window the panel moves from the left of the board to above it and must still fit
    // the width.
    player().game().screen().setSize(450, 900);
    player().seconds(1);
    EXPECT_LT(panel().bottom(), screen()->board().cellToGlobal(3, 0).y - 28);
    EXPECT_GT(panel().x, 0);
    EXPECT_LT(panel().right(), 450);
}

}  // namespace
}  // namespace game::sample
