/*
 * Checks which move the hints manager picks, how it rates it, and when its analysis stops and
 * starts again. Most tests lay out a board whose possible moves are known, change a stone or a
 * goal, and ask for the hint. The rating shows in the move's behaviour type and priority, and
 * further calls give the remaining moves from best to worst. The last test plays real frames,
 * because there the analysis has to run alongside swaps.
 */
#include <gmock/gmock.h>

#include "match3/ai/HintsManager.h"
#include "match3/board/DropData.h"
#include "match3/matching/Combination.h"
#include "tests/match3/ai/AiBoard.h"

namespace game::match3 {

namespace {

// With 99 to collect, the goal stays open throughout a test unless the counter is set by hand.
constexpr const char* PINK_GOAL = R"([{"type": "stone", "stone": "pink", "count": 99}])";
constexpr const char* RED_GOAL = R"([{"type": "stone", "stone": "red", "count": 99}])";

/// The only move is the red stone at 3:7, to the left.
const std::vector<std::string_view> ONE_MOVE = {"GBYOG", "YOGBY", "GBYOG", "YOGBY", "GBYOG", "YOGBY", "GBYOG", "RRPRY"};

// The combination holds its type as a plain value; the cast makes failures and comparisons speak
// of the enumeration.
BehaviorType typeOf(const Combination& move) {
    return static_cast<BehaviorType>(move.checkerType);
}

}  // namespace

// The same move is rated on each board, and one change at a time shows which type and priority it
// leads to. In the first case the match has three stones in row 7, and 7 / 3 is 2 in whole
// numbers, so the priority is 3 + 2 = 5. A goal already reached gives the same 5, as if the stones
// were no goal, and a net on one goal stone lowers 90 to 70.
TEST(HintsManager, ratesAMoveByWhatItDoesOnTheClone) {
    using enum BehaviorType;
    struct Case {
        const char* what;
        const char* goals;
        // A plain function pointer, so the changes in the table can't capture anything and work on
        // the board they are given.
        void (*prepare)(AiBoard&);
        BehaviorType type;
        int priority;
    };
    const Case cases[] = {
        {"three stones, and 7 / 3 for the row", PINK_GOAL, [](AiBoard&) {}, Random, 5},
        {"three goal stones", RED_GOAL, [](AiBoard&) {}, Mark, 90},
        {"a goal that is reached", RED_GOAL, [](AiBoard& b) { b.counter().setCounterValue("red", 99); }, Random, 5},
        {"a goal stone under a net", RED_GOAL, [](AiBoard& b) { b.stone(0, 7)->netLevel = 1; }, Mark, 70},
        {"a goal falls: 10 less its distance of 7", PINK_GOAL,
         [](AiBoard& b) { b.stone(1, 0)->setStoneType(StoneType::PINK); }, Bottom, 6},
        {"a goal beside the match", PINK_GOAL, [](AiBoard& b) { b.stone(4, 7)->setStoneType(StoneType::PINK); },
         Radius2, 33},
        {"a goal near the match", PINK_GOAL, [](AiBoard& b) { b.stone(4, 6)->setStoneType(StoneType::PINK); }, Radius3,
         33},
        {"a horn in reach", PINK_GOAL, [](AiBoard& b) { b.stone(4, 5)->setStoneType(StoneType::HORN); }, Horn, 3},
        {"a plate beside it breaks", PINK_GOAL, [](AiBoard& b) { b.stone(0, 6)->setStoneType(StoneType::PLATE); },
         Barriers, 4},
        {"a goal drops in above: 2 on its way, 1 beside it", PINK_GOAL,
         [](AiBoard& b) {
             // The table's arena creates both the drop and its stone, so the test has nothing to
             // delete. It is put at the top of column 0, above the match in the bottom row.
             b.cell(0, 0)->dropData =
                 b.table().arena().create<DropData>(nullptr, std::vector{b.table().createStone(StoneType::PINK, 0, 0)});
         },
         SpecialDrop, 6},
    };
    for (const Case& each : cases) {
        // Each case needs a fresh board, because the change stays on it. The change must be made
        // before the hint is asked for.
        AiBoard board(ONE_MOVE, each.goals);
        each.prepare(board);
        const Combination* best = board.hint();
        ASSERT_NE(best, nullptr) << each.what;
        EXPECT_EQ(best->stone(), board.stone(3, 7)) << each.what;
        EXPECT_EQ(typeOf(*best), each.type) << each.what;
        EXPECT_EQ(best->priority, each.priority) << each.what;
    }
}

// The plate has 3 levels and lies beside the first ice cream and above the second. The test asks
// just that the trial ends and still yields a move, whichever way the second one rolls.
TEST(HintsManager, triesAnIceCreamThatRollsOverAPlateAndSetsOffAnother) {
    for (int drawn = 0; drawn < 8; ++drawn) {  // the second ice cream rolls in a random direction
        AiBoard board(ONE_MOVE, PINK_GOAL);
        board.stone(1, 3)->setStoneType(StoneType::PLATE);
        board.stone(1, 3)->setLevel(3);
        for (GameStone* iceCream : {board.stone(2, 3), board.stone(1, 4)}) {
            iceCream->setStoneType(StoneType::ICE_CREAM);
            iceCream->setEffect(StoneEffect::ICE_CREAM);
        }
        // Throws away 0 to 7 numbers, so each round begins at another place in the random sequence
        // and the rolls can go different ways.
        for (int draw = 0; draw < drawn; ++draw) {
            board.get<RandomGenerator>().nextInt(2);
        }
        EXPECT_NE(board.hint(), nullptr);
    }
}

// Holes keep three groups apart. The reds are the goal; the blue stone at 8:3 moves up into the
// gap and makes a line of four, which creates a bonus; the greens make a plain match of three.
TEST(HintsManager, prefersAGoalToABonusAndABonusToAPlainMatch) {
    AiBoard board({"RRPRY#GGPG", "##########", "######BBOB", "########B#"}, RED_GOAL);
    EXPECT_EQ(typeOf(*board.hint()), BehaviorType::Mark);
    HintsManager& hints = board.get<HintsManager>();
    const Combination* second = hints.getCombinationNext();
    EXPECT_EQ(second->stone(), board.stone(8, 3));
    EXPECT_EQ(typeOf(*second), BehaviorType::BonusCreate);
    // Two moves have been given already, by the hint and by the first call for the next. Counting
    // on until null must reach the length of the list, so none is left out or given twice.
    size_t taken = 2;
    while (hints.getCombinationNext()) {
        ++taken;
    }
    EXPECT_EQ(taken, hints.getCombinations()->size());
}

// The red goal has a match ready as well, but the two line bonuses side by side answer the other
// goal, and that pair comes first.
TEST(HintsManager, findsThePairOfBonusesThatAGoalAsksFor) {
    AiBoard board({"RRPRY", "#####", "GBYOG"}, R"([{"type": "stone", "stone": "red", "count": 9},
                                                   {"type": "bonus_bonus", "subType": "lineLine", "count": 1}])");
    board.stone(0, 2)->setEffect(StoneEffect::HORIZONTAL);
    board.stone(1, 2)->setEffect(StoneEffect::VERTICAL);
    EXPECT_EQ(typeOf(*board.hint()), BehaviorType::BonusesMerge);
}

// The first check makes sure that the board offers more moves than the limit; otherwise a list of
// 25 would prove nothing.
TEST(HintsManager, triesTwentyFiveMovesAtMost) {
    AiBoard board({"RGRGRGRG", "GRGRGRGR", "RGRGRGRG", "GRGRGRGR"}, RED_GOAL);
    ASSERT_GT(board.field().findPossibleCombination(RULE_EQUAL_TYPE).size(), 25U);
    ASSERT_NE(board.hint(), nullptr);
    EXPECT_EQ(board.get<HintsManager>().getCombinations()->size(), 25U);
    EXPECT_NEAR(board.get<HintsManager>().getAnalizeTime(), 1.51, 0.015);
}

// Swapping the first two stones makes no match, so they return and the analysis still completes
// once. The real move then clears the best combination, and no second completion is reported while
// the board is in motion.
TEST(HintsManager, isStoppedByAMoveButNotByASwapThatGoesBack) {
    AiBoard board(ONE_MOVE, RED_GOAL);
    HintsManager& hints = board.get<HintsManager>();
    int completed = 0;
    // The closure refers to the local counter, so the counter has to outlive every event sent
    // during the test.
    hints.dispatcher->addEventListener(HintsManager::ANALYSIS_COMPLETE,
                                       events::Listener::closure(&hints, [&](events::Event&) { ++completed; }));
    board.swap(0, 0, Direction::RIGHT);
    board.play(100);
    EXPECT_NE(hints.getBestCombination(), nullptr);
    EXPECT_EQ(completed, 1);

    hints.showHints();
    board.swap(3, 7, Direction::LEFT);
    board.play(20);
    EXPECT_EQ(hints.getBestCombination(), nullptr);
    EXPECT_EQ(completed, 1);

    board.settle();
    board.play(200);
    EXPECT_EQ(completed, 2) << "the end of the move starts the next analysis";
}

}  // namespace game::match3
