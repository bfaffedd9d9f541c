/*
 * Checks the comparisons that put stones in order by place, by priority, by depth and by the
 * strength of their effect. Comparisons return -1, 0 or 1 and feed quickSort, and some settle a
 * tie with a random draw. The draws come from a fixed list, so both the outcome and the number of
 * draws can be checked.
 */
#include <gmock/gmock.h>

#include "match3/board/gameStoneSorters.h"
#include "platform/base/quickSort.h"
#include "tests/support/Draws.h"

namespace game::match3 {

using testing::ElementsAre;

// Three red stones that differ only in place, so that a test controls each further difference
// itself. The draws are consumed in the order 0.5, 0.5, 0.6.
class GameStoneSortersTest : public testing::Test {
protected:
    static int rankOf(const StoneEffect* effect) {
        const GameStone stone(StoneType::RED, 0, 0, effect);
        return hornRank(&stone);
    }

    GameStone left{StoneType::RED, 1, 1};
    GameStone right{StoneType::RED, 3, 1};
    GameStone low{StoneType::RED, 2, 4};
    std::vector<GameStone*> stones = {&left, &low, &right};
    test::Draws draws{{0.5, 0.5, 0.6}};
};

TEST_F(GameStoneSortersTest, byPlace) {
    quickSort(stones, GameStoneZSorter);
    // The larger y comes first, then the larger x: low at y 4, right at x 3, left at x 1.
    EXPECT_THAT(stones, ElementsAre(&low, &right, &left));
    quickSort(stones, GameStoneDistanceSorter({0, 0}));
    EXPECT_THAT(stones, ElementsAre(&left, &right, &low));
}

TEST_F(GameStoneSortersTest, chanceDecidesBetweenEqualStones) {
    const auto compare = MotionStoneSorter(draws);
    low.antiPriority = 1;
    right.usedKeys = 1;
    // A 1 places the first argument later: more antiPriority moves a stone back, and so do more
    // used keys. Comparing a stone with itself must give 0, and none of the three may cost a draw.
    EXPECT_EQ(compare(&low, &left), 1);
    EXPECT_EQ(compare(&left, &right), -1);
    EXPECT_EQ(compare(&left, &left), 0);
    EXPECT_EQ(draws.drawn, 0u);
    // Now left and right are equal in priority and keys, so the first draw decides.
    right.usedKeys = 0;
    EXPECT_EQ(compare(&left, &right), -1);
    EXPECT_EQ(draws.drawn, 1u);

    // Right has the smaller depth and goes first. Left and low share depth 2, so the same pair is
    // settled by the remaining draws: 0.5 gives -1 and 0.6 gives 1.
    const std::map<const GameStone*, int> depths = {{&left, 2}, {&right, 1}, {&low, 2}};
    EXPECT_EQ(GameStoneGravitySorter(depths, draws)(&left, &right), 1);
    EXPECT_EQ(GameStoneGravitySorter(depths, draws)(&left, &low), -1);
    EXPECT_EQ(GameStoneGravitySorter(depths, draws)(&left, &low), 1);
}

TEST_F(GameStoneSortersTest, weakBonusesFirstForTheHorn) {
    const std::vector<const StoneEffect*> order = {StoneEffect::NONE,  StoneEffect::SQUARE,   StoneEffect::VERTICAL,
                                                   StoneEffect::SWIPE, StoneEffect::DIAGONAL, StoneEffect::BOMB,
                                                   StoneEffect::SUPER, StoneEffect::ICE_CREAM};
    // The rank must fall strictly from each effect to the next, which fixes the whole order.
    // Vertical and horizontal lines are equally strong and share one rank.
    for (size_t i = 1; i < order.size(); ++i) {
        EXPECT_GT(rankOf(order[i - 1]), rankOf(order[i])) << order[i]->name;
    }
    EXPECT_EQ(rankOf(StoneEffect::HORIZONTAL), rankOf(StoneEffect::VERTICAL));
}

}  // namespace game::match3
