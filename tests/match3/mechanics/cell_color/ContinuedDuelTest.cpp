/*
 * Plays a shipped level until the boss has won by covering the board, continues it with bought
 * moves and checks that play really goes on. For each number of light cells and each seed, a
 * player who follows hints starts the level, the board is repainted on his turn, and playOn runs
 * to the defeat and then on from the purchase.
 */
#include <gtest/gtest.h>

#include "match3/ai/BossAIController.h"
#include "match3/board/CellColor.h"
#include "match3/boosters/BoosterEvent.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/shippedLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

DataSources theLamp() {
    // Compares the level number of each path with 90. The result is dereferenced at once, so that
    // level has to be among the shipped ones.
    const std::vector<std::filesystem::path> levels = shippedLevels();
    return readShippedLevel(*std::ranges::find(levels, 90, tools::levelNumber));
}

/// Covers the board with the boss's colour, but for the first cells.
void cover(const TestLevel& level, int lightCells) {
    LevelCounter& counter = *level.field().getCounter();
    level.table().walk(SelectType::ALL_FIELD, nullptr, [&](GameCell* cell) {
        if (cell->isNull) {
            return true;
        }
        // With lightCells at 3, the first three cells of the walk become light and all later ones
        // dark. Null cells are passed over before this and use up none of them.
        const CellColor* color = lightCells-- > 0 ? CellColor::LIGHT : CellColor::DARKNESS;
        // Takes the old colour off its counter before the new one is added, so the counters still
        // match the cells after the repainting.
        if (const CellColor* old = std::exchange(cell->cellColor, color)) {
            counter.addCounterValue(old->nameColor, -1);
        }
        counter.addCounterValue(color->nameColor, 1);
        return true;
    });
    // The colours were changed without a move, so the boss has to look at the board again.
    level.get<BossAIController>().update();
}

/// As the dialog of a lost level does it.
void buyMoves(const TestLevel& level) {
    auto& ed = level.get<events::EventDispatcher>();
    ed.dispatchEvent(events::Event(M3GameEvent::CONTINUE_GAME));
    ed.dispatchEvent(BoosterEvent(BoosterEvent::BOOSTER, "bonusMoves", {.bonusMoves = 5}));
}

}  // namespace

TEST(ContinuedDuel, aBossWhoHadCoveredTheBoardHasToWinItAgain) {
    for (const int lightCells : {8, 3, 0}) {
        for (const int seed : {1, 2, 3}) {
            SCOPED_TRACE(fmt::format("{} light cells, seed {}", lightCells, seed));
            const test::LogLines log;
            TestLevel level(theLamp(), seed);
            const auto player = make<LevelPlayer>(level, LevelPlayer::Style::HINTED, seed);
            player->start();
            ASSERT_TRUE(player->waitForTurn());
            cover(level, lightCells);
            ASSERT_EQ(player->playOn(), M3GameEvent::LEVEL_FAIL);
            // Moves are left, so the level was not lost for lack of them.
            ASSERT_TRUE(level.get<LevelCompleteController>().hasMovesLeft());

            const int movesBefore = player->movesMade;
            buyMoves(level);
            player->playOn();
            // Two more moves are asked for, so a level that is lost again right after the first
            // one fails the test.
            EXPECT_GE(player->movesMade, movesBefore + 2);
        }
    }
}

}  // namespace game::match3
