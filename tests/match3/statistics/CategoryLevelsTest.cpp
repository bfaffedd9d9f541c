/*
 * Checks the figures kept about how well a player swaps. The first test plays real swaps on a
 * board that also looks for hints, with an event command feeding in the matches; the others set or
 * report values directly to reach the edge cases.
 */
#include <gmock/gmock.h>

#include "match3/board/M3GameEvent.h"
#include "match3/statistics/AnaliticsCombinationsCommand.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/statistics/SessionProgress.h"
#include "platform/context/EventCommandMap.h"
#include "tests/match3/ai/AiBoard.h"

namespace game::match3 {

TEST(CategoryLevels, followsThePlayersSwaps) {
    AiBoard board({"############G#############", "OOYO#PPYP#GGYG####RRYR#BYB"},
                  R"([{"type": "stone", "stone": "red", "count": 12}])");
    // Mapped before the first swap, so that no match is reported without the command running.
    board.get<context::EventCommandMap>().map<AnaliticsCombinationsCommand>(M3GameEvent::COMBINATIONS_TO_ANALITICS);
    const CategoryLevels& statistics = board.get<CategoryLevels>();
    const auto swap = [&](int x, int y, const Direction* direction) {
        board.play(100);  // until a hint has been found
        board.swap(x, y, direction);
        board.settle();
    };

    // Swaps B and Y at the right end, which matches nothing.
    swap(23, 1, Direction::RIGHT);
    EXPECT_EQ(statistics.moveFail, 1);
    swap(3, 1, Direction::LEFT);
    EXPECT_EQ(statistics.countCombMissed, 1) << "four greens could have been matched";
    EXPECT_EQ(statistics.failGoalMissed, 1) << "the hint was the reds";
    // Brings the upper green down between the others. Four in a row earn a bonus, but no red has
    // gone yet, so `movesBeforeGoal` stays -1.
    swap(12, 0, Direction::BOTTOM);
    EXPECT_EQ(statistics.simpleCombBonus, 1);
    EXPECT_EQ(statistics.superComboManual.size(), 1U);
    EXPECT_EQ(statistics.movesBeforeGoal, -1);
    swap(21, 1, Direction::LEFT);
    // The oranges and the greens came before the first reds. The swap that failed is not counted.
    EXPECT_EQ(statistics.movesBeforeGoal, 2);

    EXPECT_EQ(statistics.moveOk, 3);
    EXPECT_EQ(statistics.countCombMissed + statistics.failGoalMissed, 2);
    // One entry for each swap that matched. At first there are five moves: orange, purple, red,
    // and green from above or from the side. The oranges take one away, the greens two.
    EXPECT_THAT(statistics.availableMovesList, testing::ElementsAre(5, 4, 2));
    // Three of the 12 reds.
    EXPECT_EQ(statistics.getProgressRound(), 0.25f);
}

TEST(CategoryLevels, cutsItsFiguresOffAndLeavesUnknownCountsOut) {
    CategoryLevels statistics;
    EXPECT_EQ(statistics.getAvailableMovesListAvg(), 0);
    statistics.availableMovesList = {3, -1, 5};
    // The -1 stands for an unknown count and is skipped: (3 + 5) / 2 = 4. An empty list gives 0
    // and not a division by zero.
    EXPECT_EQ(statistics.getAvailableMovesListAvg(), 4);
    statistics.progress = 0.999;
    // Cut off and not rounded, so a level that is nearly done does not show as 1.
    EXPECT_FLOAT_EQ(statistics.getProgressRound(), 0.99f);
}

TEST(SessionProgress, countsWinsFromTheFirstAttemptOfEachKind) {
    SessionProgress session;
    session.setProgressSession(false, false);
    // -1 means that there was no attempt of this kind yet, 0 that there were attempts but no win.
    // The first argument is the win, the second tells a replay from a new level.
    EXPECT_EQ(std::pair(session.completeMaxLevel, session.completeReplay), std::pair(0, -1));
    session.setProgressSession(true, false);
    session.setProgressSession(true, true);
    EXPECT_EQ(std::pair(session.completeMaxLevel, session.completeReplay), std::pair(1, 1));
    EXPECT_EQ(std::pair(session.progressAttempts, session.replayAttempts), std::pair(2, 1));
}

}  // namespace game::match3
