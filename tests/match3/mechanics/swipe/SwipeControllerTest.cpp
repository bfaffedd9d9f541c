#include <gtest/gtest.h>

#include "match3/generation/stoneSelectors.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/statistics/CategoryLevels.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

class SwipeControllerTest : public testing::Test {
protected:
    SwipeControllerTest() { swipes.startSwipe(swipeStone); }

    void draw(std::initializer_list<Position> cells) {
        for (const Position cell : cells) {
            swipes.nextSwipe(board.stone(cell.x, cell.y));
        }
    }
    /// The cells of the path, as "10 20".
    std::string path() const {
        std::string text;
        for (const GameStone* stone : swipes.path()) {
            text += (text.empty() ? "" : " ") + std::to_string(stone->posX()) + std::to_string(stone->posY());
        }
        return text;
    }

    ConfiguredBoard board{{"?RRYO",  //
                           "GBYRO",  //
                           "GYOYB"}};
    GameStone* swipeStone = board.configure(0, 0, R"({"effect_swipe": 1})");
    SwipeController& swipes = board.get<SwipeController>();
};

}  // namespace

TEST_F(SwipeControllerTest, thePathGrowsInOneColourAndIsCutBack) {
    const std::pair<Position, const char*> steps[] = {
        {{1, 1}, ""},          // from here, no second blue stone could follow
        {{2, 0}, ""},          // not beside the swipe stone
        {{1, 0}, "10"},        //
        {{0, 0}, ""},          // back on the swipe stone
        {{1, 0}, "10"},        //
        {{2, 0}, "10 20"},     //
        {{3, 0}, "10 20"},     // another colour
        {{3, 1}, "10 20 31"},  //
        {{1, 0}, "10"},
    };
    for (const auto& [cell, expected] : steps) {
        draw({cell});
        EXPECT_EQ(path(), expected) << cell.toString();
        EXPECT_EQ(board.count(selectors::BONUS), 1 + (swipes.path().size() > 1)) << "a bomb is shown at the end only";
    }
}

TEST_F(SwipeControllerTest, followsTheFingerOnceItIsFarEnoughFromTheLastStone) {
    const std::pair<Point, const char*> steps[] = {
        {{80, 32}, ""},        // 48 pixels from the last stone
        {{200, 32}, ""},       // too far from the last stone
        {{90, 62}, "10"},      // 27 degrees off, but the diagonal neighbour can't be added
        {{150, 32}, "10 20"},  //
        {{105, 32}, "10 20"},  // the finger goes back, but by less than a cell
        {{90, 32}, "10"},
    };
    for (const auto& [finger, expected] : steps) {
        swipes.followFinger(finger);
        EXPECT_EQ(path(), expected) << finger.x;
    }
}

TEST_F(SwipeControllerTest, aPlainPathExplodesAsOneMoveWithABombAtItsEnd) {
    draw({{1, 0}, {2, 0}, {3, 1}});
    swipes.endSwipe();
    board.settle();
    EXPECT_EQ(board.counter().getValue("move_count"), 1);
    EXPECT_EQ(board.counter().getValue("swipe"), 1);
    EXPECT_EQ(board.counter().getValue("effect_swipe"), 1) << "which a goal of swipes counts";
    EXPECT_EQ(board.counter().getValue("red"), 3);
    EXPECT_EQ(board.counter().getValue("orange"), 3) << "all around the last stone";
    EXPECT_EQ(board.counter().getValue("green"), 0);
    EXPECT_EQ(board.get<CategoryLevels>().swipedSwipesCount, 3);
    EXPECT_TRUE(board.field().active);
}

TEST_F(SwipeControllerTest, aPathThatBeginsWithABonusSpreadsItAndLeavesNoBomb) {
    board.stone(1, 0)->setEffect(StoneEffect::VERTICAL);
    draw({{1, 0}, {2, 0}, {3, 1}});
    swipes.endSwipe();
    board.settle();
    EXPECT_EQ(board.counter().getValue("effect_vertical"), 3);
    EXPECT_EQ(board.count(selectors::ALL), 5) << "the outer columns stay";
}

TEST_F(SwipeControllerTest, oneStoneBehindASecondSwipeStoneEndsInOneBomb) {
    board.configure(1, 0, R"({"effect_swipe": 1})");
    draw({{1, 0}, {2, 0}});
    swipes.endSwipe();
    board.settle();
    EXPECT_EQ(board.counter().getValue("yellow"), 2) << "beside the stone";
    EXPECT_EQ(board.counter().getValue("orange"), 0) << "only another bomb would reach these";
}

TEST_F(SwipeControllerTest, aPathThatBeginsWithAnIceCreamKeepsToOneColour) {
    board.configure(1, 0, R"({"effect_ice_cream": 1})");
    const GameStone* super = board.configure(3, 1, R"({"effect_super": 1})");
    draw({{1, 0}, {2, 0}, {2, 1}, {3, 1}, {2, 2}, {3, 0}});
    EXPECT_EQ(path(), "10 20 31") << "two other colours can be touched in between";
    swipes.endSwipe();
    EXPECT_EQ(super->ownKind(), StoneType::RED);
}

TEST_F(SwipeControllerTest, aSuperStoneJoinsAnyColourAndTakesIt) {
    const GameStone* super = board.configure(1, 1, R"({"effect_super": 1})");
    draw({{0, 1}, {1, 1}, {0, 2}});
    EXPECT_EQ(path(), "01 11 02");
    swipes.endSwipe();
    EXPECT_EQ(super->ownKind(), StoneType::GREEN);
}

TEST_F(SwipeControllerTest, aShortOrInterruptedSwipeChangesNothing) {
    draw({{1, 0}, {2, 0}});
    swipes.startSwipe(swipeStone);
    draw({{1, 0}});
    swipes.endSwipe();
    EXPECT_FALSE(board.timeline().cycleStarted());
    EXPECT_EQ(board.count(selectors::BONUS), 1);
    EXPECT_TRUE(swipeStone->allowedMove);

    swipeStone->netLevel = 1;
    swipes.startSwipe(swipeStone);
    EXPECT_FALSE(swipes.swipeStarted());
}

}  // namespace game::match3
