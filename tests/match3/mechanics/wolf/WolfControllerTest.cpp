#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/mechanics/wolf/WolfController.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

constexpr std::string_view HUNTS_BLUE = R"("requirements": [{"type": "stone", "stone": "blue", "count": 99}])";

GameStone* putWolf(ConfiguredBoard& board, int x, int y, std::string_view data = HUNTS_BLUE, int level = 1) {
    GameStone* wolf =
        board.configure(x, y, fmt::format(R"({{"wolf": {}, "wolfData": {{"direction": "LEFT", {}}}}})", level, data));
    board.get<WolfController>().setupSource();
    return wolf;
}

}  // namespace

TEST(WolfControllerTest, turnsWalksAndEatsWithoutServingTheGoal) {
    ConfiguredBoard board({"?RB"});
    const GameStone* wolf = putWolf(board, 0, 0);
    board.timeline().startCycle(CycleMode::USER_MOVE);
    board.play(75);
    EXPECT_EQ(board.rows(), Rows{"*RB"}) << "it turns first";
    board.settle();
    EXPECT_EQ(board.rows(), Rows{"R*B"});
    EXPECT_EQ(wolf->getInfo().wolf()->direction, Direction::RIGHT);

    board.passMove(CycleMode::BOOSTER);
    EXPECT_EQ(board.rows(), Rows{"R*B"});
    board.passMove();
    EXPECT_EQ(board.rows(), Rows{"R-*"});
    EXPECT_EQ(board.counter().getValue("blue"), 0);
    EXPECT_EQ(board.get<StoneCounter>().stoneNumById(StoneType::BLUE, StoneEffect::NONE, 1, false), 0);
    EXPECT_FALSE(wolf->lockCombination);
}

TEST(WolfControllerTest, prefersItsFirstPriorityToAShorterWayAndKeepsToItsArea) {
    constexpr std::string_view BOTH = R"("requirements": [{"type": "stone", "stone": "blue", "count": 9, "priority": 2},
                                                          {"type": "stone", "stone": "green", "count": 9, "priority": 1}])";
    ConfiguredBoard free({"B?RG"});
    putWolf(free, 1, 0, BOTH);
    free.passMove();
    EXPECT_EQ(free.rows(), Rows{"BR*G"});

    ConfiguredBoard fenced({"B?RG"});
    putWolf(fenced, 1, 0, fmt::format(R"({}, "area": {{"x": 0, "y": 0, "w": 3, "h": 1}})", BOTH));
    fenced.passMove();
    EXPECT_EQ(fenced.rows(), Rows{"*-RG"});
}

TEST(WolfControllerTest, ofTwoWolvesTheNearerGetsTheStone) {
    ConfiguredBoard board({"?RGBR?"});
    putWolf(board, 0, 0);
    putWolf(board, 5, 0);
    board.passMove();
    EXPECT_EQ(board.rows(), Rows{"*RGB*R"});
}

TEST(WolfControllerTest, aHitStunsItForTwoMovesInWhichOnlyBoostersHurtIt) {
    ConfiguredBoard board({"BRG?"});
    const GameStone* wolf = putWolf(board, 3, 0, HUNTS_BLUE, 4);
    board.hit(3, 0);
    board.hit(3, 0, true);
    board.hit(3, 0);
    EXPECT_EQ(wolf->level(), 2);
    EXPECT_EQ(wolf->posX(), 3);
    board.passMove();
    EXPECT_EQ(wolf->posX(), 2);
}

TEST(WolfControllerTest, aCoveredWolfNeitherWalksNorIsStunned) {
    ConfiguredBoard board({"BRG?"});
    GameStone* wolf = putWolf(board, 3, 0);
    wolf->netLevel = 2;
    board.hit(3, 0);
    EXPECT_EQ(wolf->posX(), 3);
    board.hit(3, 0);
    EXPECT_EQ(wolf->posX(), 2) << "freed in this move";
}

TEST(PathfinderTest, findsTheRoadRoundAWallOrNone) {
    const std::vector<Position> ring{{0, 0}, {1, 0}, {2, 0}, {0, 1}, {0, 2}, {1, 2}, {2, 2}};
    const Pathfinder finder(5, 3, ring);
    EXPECT_EQ(finder.getPath({0, 1}, {2, 1}), (Pathfinder::Path{{0, 0}, {1, 0}, {2, 0}, {2, 1}}))
        << "top before bottom";
    EXPECT_EQ(finder.getPath({0, 1}, {1, 1}), (Pathfinder::Path{{1, 1}}));
    EXPECT_FALSE(finder.getPath({0, 1}, {4, 1}));
    EXPECT_FALSE(finder.getPath({0, 1}, {0, 1}));
    EXPECT_FALSE(finder.getPath({1, 1}, {0, 1}));
}

}  // namespace game::match3
