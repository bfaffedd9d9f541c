/*
 * Checks which moves the field offers, from plain swaps to joined bonuses and rolling ice creams.
 * A move is written as the place of its stone before the move, the direction, and the stones it
 * meets. Whole lists are compared, so a move too many, a missing one or another order fails as
 * well.
 */
#include <gtest/gtest.h>

#include "match3/matching/CombinationHintFinder.h"
#include "tests/match3/TestBoard.h"
#include "tests/match3/matching/describe.h"

namespace game::match3 {

namespace {

/// "0,1 RIGHT: 1,0 1,2", with the effect where it is a special one and an exclamation mark for a super move.
std::string describeMove(const Combination* move) {
    std::string text = describe(std::vector{move->stone()}) + " " + std::string(move->direction()->name) + ": " +
                       describe(move->stones());
    if (move->effect() != ExplosionEffect::NONE) {
        text += " " + std::string(move->effect()->name);
    }
    return text + (move->isSuper ? "!" : "");
}

Texts describeMoves(const std::vector<Combination*>& moves) {
    Texts texts;
    std::ranges::transform(moves, std::back_inserter(texts), describeMove);
    return texts;
}

// With the default rule stones line up only with their own type.
Texts movesOf(const TestBoard& board, DirectionRule rule = RULE_EQUAL_TYPE) {
    return describeMoves(board.field().findPossibleCombination(rule));
}

}  // namespace

TEST(CombinationHintFinder, findsEachSwapThatMakesAMatchAndLeavesTheBoardAsItWas) {
    const TestBoard board({"RGR", "GRB", "BGP"});
    // The green stone at 0,1 changes places with the red one at 1,1 and then stands between 1,0
    // and 1,2. The red stone at 1,1 can also go up, between 0,0 and 2,0.
    EXPECT_EQ(movesOf(board), (Texts{"0,1 RIGHT: 1,0 1,2", "1,1 TOP: 0,0 2,0"}));
    EXPECT_EQ(board.rows(), (Rows{"RGR", "GRB", "BGP"}));
    EXPECT_EQ(movesOf(TestBoard({"RGB", "BRG", "GBR"})), Texts{});
}

TEST(CombinationHintFinder, leavesOutWhatCannotBeSwapped) {
    const struct {
        const char* obstacle;
        void (*put)(const TestBoard& board);
    } cases[] = {
        {"a net on the stone", [](const TestBoard& board) { board.stone(2, 1)->netLevel = 1; }},
        {"a net on the neighbour", [](const TestBoard& board) { board.stone(2, 0)->netLevel = 1; }},
        {"a hole", [](const TestBoard& board) { board.cell(2, 0)->isNull = true; }},
        {"no stone", [](const TestBoard& board) { board.cell(2, 0)->putStone(nullptr); }},
        {"the edge of what is active", [](const TestBoard& board) { board.field().setActiveSize(4, 1); }},
    };
    // Shows that the board has exactly one move without an obstacle: the red stone at 2,1 goes up
    // beside 1,0 and 0,0. Without this the empty lists below would prove nothing.
    EXPECT_EQ(movesOf(TestBoard({"RRGB", "BGRY"})), Texts{"2,1 TOP: 1,0 0,0"});
    for (const auto& [obstacle, put] : cases) {
        // Each obstacle gets a fresh board, because put() changes it for good. Active size 4 by 1
        // leaves only the upper row, so the stone at 2,1 drops out.
        const TestBoard board({"RRGB", "BGRY"});
        put(board);
        EXPECT_EQ(movesOf(board), Texts{}) << obstacle;
    }
}

TEST(CombinationHintFinder, twoBonusesMakeAMoveFromEachSide) {
    const TestBoard board({"RGB"});
    board.stone(0, 0)->setEffect(StoneEffect::BOMB);
    board.stone(1, 0)->setEffect(StoneEffect::SQUARE);
    // No colours match here; being neighbours is enough for two bonuses, and the pair is listed
    // once from each stone.
    EXPECT_EQ(movesOf(board), (Texts{"0,0 RIGHT: 1,0!", "1,0 LEFT: 0,0!"}));

    // A super stone can be moved onto any colour, but a plain stone can't be moved onto it.
    board.stone(0, 0)->setEffect(StoneEffect::SUPER);
    board.stone(1, 0)->setEffect(StoneEffect::NONE);
    EXPECT_EQ(movesOf(board), Texts{"0,0 RIGHT: 1,0!"});
    // A swirl is no colour, so the super stone loses its only move.
    board.stone(1, 0)->setStoneType(StoneType::SWIRL);
    EXPECT_EQ(movesOf(board), Texts{});
}

TEST(CombinationHintFinder, iceCreamsRollAndJoin) {
    const auto moves = [](const StoneEffect* partner, int netLevel) {
        const TestBoard board({"RGB"});
        board.stone(0, 0)->setEffect(StoneEffect::ICE_CREAM);
        board.stone(1, 0)->setEffect(partner);
        board.stone(1, 0)->netLevel = netLevel;
        return movesOf(board);
    };
    EXPECT_EQ(moves(StoneEffect::NONE, 0), Texts{"0,0 RIGHT: 1,0 ICE_CREAM_ROLL!"});
    // The third move belongs to the super stone alone, which can also go onto the plain blue one.
    // A bomb has no such move, so its list ends after two.
    EXPECT_EQ(moves(StoneEffect::SUPER, 0),
              (Texts{"0,0 RIGHT: 1,0 ICE_CREAM_SUPER!", "1,0 LEFT: 0,0 ICE_CREAM_SUPER!", "1,0 RIGHT: 2,0!"}));
    EXPECT_EQ(moves(StoneEffect::BOMB, 0),
              (Texts{"0,0 RIGHT: 1,0 ICE_CREAM_ROLL_BONUS!", "1,0 LEFT: 0,0 ICE_CREAM_ROLL_BONUS!"}));
    // The net keeps the bomb from moving and from joining. The ice cream still rolls over it, as
    // over a plain stone, whereas a net on a neighbour rules out an ordinary swap.
    EXPECT_EQ(moves(StoneEffect::BOMB, 1), Texts{"0,0 RIGHT: 1,0 ICE_CREAM_ROLL!"});
}

TEST(CombinationHintFinder, stonesLeftToChanceLineUpOnlyWithTheirLike) {
    const TestBoard board({"??G?", "RRBR"});
    // Each search sees only its own kind: here the "?" at 3,0 reaches the two at the left, and the
    // ordinary search below finds just the red line.
    EXPECT_EQ(describeMoves(board.field().findPossibleCombinationForRandomStones()), Texts{"3,0 LEFT: 1,0 0,0"});
    EXPECT_EQ(movesOf(board), Texts{"3,1 LEFT: 1,1 0,1"});
}

TEST(CombinationHintFinder, anyColoursLineUpWhenTheyAreToBeChosenYet) {
    const TestBoard board({"RG-B"});
    board.stone(2, 0)->setStoneType(StoneType::SWIRL);
    // Red, green and blue count as a line under this rule once the blue stone has taken the place
    // of the swirl.
    EXPECT_EQ(movesOf(board, RULE_ANY_TYPE), Texts{"3,0 LEFT: 1,0 0,0"});
}

}  // namespace game::match3
