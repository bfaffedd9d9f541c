/*
 * Fixes which matches the finder reports and in what order, both for the stones inside a match and
 * for the matches themselves. Boards are drawn as letters and results compared as texts, with the
 * centre before the colon and the other stones after it. find() looks from one stone,
 * findEverywhere() from all stones of the board. Where chance decides, the tests repeat the call
 * and collect what they see.
 */
#include <gtest/gtest.h>

#include <set>

#include "match3/matching/CombinationFinder.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

CombinationFinder& finderOf(const TestBoard& board) {
    return board.get<CombinationFinder>();
}

// No match gives an empty list. The direction in invert is the one that is not searched.
Texts find(const TestBoard& board, int x, int y, const Direction* invert = nullptr, bool isSimple = false) {
    std::vector<Combination*> found;
    finderOf(board).find(board.stone(x, y), invert, RULE_EQUAL_TYPE, found, isSimple);
    return describe(found);
}

Texts findEverywhere(const TestBoard& board, bool filterSame) {
    return describe(finderOf(board).findAll(board.table().selectStones(nullptr), filterSame));
}

}  // namespace

TEST(CombinationFinder, aMatchHoldsTheRowThenTheColumnEachSideNearestFirst) {
    const TestBoard board({"GGRG", "GGRG", "RRRR", "GGRG"});
    // The order is left, right, up, down, and outwards from the centre on each side: 1,2 and 0,2,
    // then 3,2, then 2,1 and 2,0, then 2,3.
    EXPECT_EQ(find(board, 2, 2), Texts{"2,2: 1,2 0,2 3,2 2,1 2,0 2,3"});
}

TEST(CombinationFinder, aSquareTakesTheWholeLinesAlong) {
    const TestBoard board({"GRRR", "GGRR"});
    // The square consists of 2,0, 3,0, 2,1 and 3,1. The stone at 1,0 lies outside it but continues
    // the row, so a full search adds it and a simple one does not.
    EXPECT_EQ(find(board, 2, 0), Texts{"2,0: 1,0 3,0 2,1 3,1"});
    EXPECT_EQ(find(board, 2, 0, nullptr, true), Texts{"2,0: 3,0 2,1 3,1"});
}

TEST(CombinationFinder, doesNotLookTheWayItIsToldNotTo) {
    const TestBoard board({"RRRG"});
    // With the left side shut off, only the green stone on the right remains, so nothing matches.
    EXPECT_EQ(find(board, 2, 0, Direction::LEFT), Texts{});
    EXPECT_EQ(find(board, 2, 0, Direction::RIGHT), Texts{"2,0: 1,0 0,0"});
}

TEST(CombinationFinder, aSimpleMatchHasTwoStonesInALineThatChanceChooses) {
    EXPECT_EQ(find(TestBoard({"RRRRR"}), 2, 0, nullptr, true), Texts{"2,0: 1,0 0,0"});

    const TestBoard corner({"RGG", "RGG", "RRR"});
    std::set<Texts> seen;
    for (int time = 0; time < 20; ++time) {
        // Foretells the finder's choice by making the same draw from the current seed: above 0.5
        // the column is taken, otherwise the row. This has to happen before find(), as the seed
        // changes from one round to the next.
        const bool isColumn = MathRandomStone(corner.get<RandomGenerator>().seedRandom).nextDouble() > 0.5;
        const Texts found = find(corner, 0, 2, nullptr, true);
        EXPECT_EQ(found, Texts{isColumn ? "0,2: 0,1 0,0" : "0,2: 1,2 2,2"});
        seen.insert(found);
    }
    // Both lines must have turned up, otherwise the loop would have tested just one branch.
    EXPECT_EQ(seen.size(), 2u);
}

TEST(CombinationFinder, aGameMayLetShortLinesJoinLongOnes) {
    const std::vector<std::string_view> rows{"RGGGG", "RRRRR"};
    // The single stone at 0,0 is a column of one beside a row with four stones apart from the
    // centre. The engine's rules drop it, the others let it join.
    EXPECT_EQ(find(TestBoard(rows, mapEngineRules), 0, 1), Texts{"0,1: 1,1 2,1 3,1 4,1"});
    EXPECT_EQ(find(TestBoard(rows), 0, 1), Texts{"0,1: 1,1 2,1 3,1 4,1 0,0"});
}

TEST(CombinationFinder, ofMatchesThatShareStonesTheOneThatSortsFirstStays) {
    // The order of equal matches follows from quickSort(). It must not change, because the course of a level depends on
    // it.
    const TestBoard three({"RRR"});
    EXPECT_EQ(findEverywhere(three, false), (Texts{"2,0: 1,0 0,0", "1,0: 0,0 2,0", "0,0: 1,0 2,0"}));
    // All three matches share stones, so only the first of the list above is left.
    EXPECT_EQ(findEverywhere(three, true), Texts{"2,0: 1,0 0,0"});

    const TestBoard four({"RRRR"});
    EXPECT_EQ(findEverywhere(four, false),
              (Texts{"2,0: 1,0 0,0 3,0", "3,0: 2,0 1,0 0,0", "0,0: 1,0 2,0 3,0", "1,0: 0,0 2,0 3,0"}));

    // The match with the better bonus stays.
    EXPECT_EQ(findEverywhere(TestBoard({"RRR", "GRB", "BRG"}), true), Texts{"1,0: 0,0 2,0 1,1 1,2"});
}

TEST(CombinationFinder, earlierResultsTakePartAndLockedStonesDoNot) {
    const TestBoard board({"RRR", "GGG"});
    // Created in the arena of the field like the finder's own results, so the test does not delete
    // it.
    auto* earlier =
        board.field().arena().create<Combination>(board.stone(0, 0), nullptr, Combination::Stones{board.stone(1, 0)});
    GameStone* const stones[] = {board.stone(0, 1), board.stone(1, 0)};
    // The locked stone is among those asked about but yields no match, though it lies in a row of
    // three. The earlier match still holds it and is returned after the new one.
    board.stone(1, 0)->lockCombination = true;
    EXPECT_EQ(describe(finderOf(board).findAll(stones, true, {earlier})), (Texts{"0,1: 1,1 2,1", "0,0: 1,0"}));
    EXPECT_EQ(earlier->effectTemp, StoneEffect::NONE);
}

TEST(CombinationFinder, aMatchEntirelyUnderNetsIsNone) {
    const TestBoard board({"RRR"});
    // Two nets out of three stones still leave a match; the third net ends it.
    board.stone(0, 0)->netLevel = board.stone(1, 0)->netLevel = 1;
    EXPECT_EQ(findEverywhere(board, true).size(), 1u);
    board.stone(2, 0)->netLevel = 1;
    EXPECT_EQ(findEverywhere(board, false), Texts{});
}

TEST(CombinationFinder, anIceCreamRollsIntoItsNeighbourOrAStandIn) {
    const TestBoard board({"_RB", "_?G", "_YG", "__G"});
    // The stone has no ICE_CREAM effect here. The lookup works from its place and the direction.
    const GameStone* iceCream = board.stone(1, 1);
    const auto merge = [&](const Direction* direction) {
        return finderOf(board).getIceCreamMergeStoneByDirection(iceCream, direction);
    };
    EXPECT_EQ(merge(Direction::TOP), board.stone(1, 0));
    EXPECT_EQ(merge(Direction::LEFT), nullptr);

    // A neighbour locked this way is not returned itself. A duplicate of random kind takes its
    // place at the same position.
    board.stone(2, 1)->lockExplode = true;
    const GameStone* standIn = merge(Direction::RIGHT);
    EXPECT_TRUE(standIn->duplicate);
    EXPECT_EQ(standIn->ownKind(), StoneType::RANDOM);
    EXPECT_EQ(describe({const_cast<GameStone*>(standIn)}), "2,1");

    // The stone is found behind an empty place, but its stand-in is created beside the ice cream.
    iceCream = board.stone(2, 3);
    // To the left of 2,3 the place 1,3 is empty, and the red stone at 0,3 is the one found. Where
    // nothing at all lies on that side, as for 1,1 above, the result is nullptr.
    board.cell(0, 3)->putStone(board.table().createStone(StoneType::RED, 0, 3));
    EXPECT_EQ(describe({merge(Direction::LEFT)}), "1,3");
}

TEST(CombinationFinder, aRandomRollGoesAcrossTheParentsDirection) {
    const TestBoard board({"GRG", "B?Y", "GPG"});
    const auto seen = [&](const Direction* parentDirection) {
        std::set<const GameStone*> stones;
        // Repeated so that each neighbour in question can turn up; the set drops the repeats.
        for (int time = 0; time < 40; ++time) {
            stones.insert(finderOf(board).findRandomIceCreamMergeStone(board.stone(1, 1), parentDirection));
        }
        return stones;
    };
    const std::set<const GameStone*> sides{board.stone(0, 1), board.stone(2, 1)};
    EXPECT_EQ(seen(Direction::TOP), sides);
    // A diagonal such as TOP_LEFT is treated like TOP, so the roll goes sideways. Only without a
    // parent direction are all four neighbours open.
    EXPECT_EQ(seen(Direction::TOP_LEFT), sides);
    EXPECT_EQ(seen(Direction::LEFT), (std::set<const GameStone*>{board.stone(1, 0), board.stone(1, 2)}));
    EXPECT_EQ(seen(nullptr).size(), 4u);
}

}  // namespace game::match3
