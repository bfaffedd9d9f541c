/*
 * Plays sample levels from start to end without a player, by advancing the clone's timeline until
 * it reports an end. Each level runs with ckQueue on and off, and the bookkeeping of moves, hints
 * and completion is compared afterwards.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/ai/HintsManager.h"
#include "match3/ai/clone/BaseCloneGame.h"
#include "match3/levels/DovizudivConfiguration.h"
#include "match3/timeline/GameTimeline.h"
#include "tests/match3/sampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

TEST(BaseCloneGame, playsALevelToItsEndWithTheMovesThatItsHintsManagerChooses) {
    const BehaviorData weights[] = {{BehaviorType::Mark, 5000}, {BehaviorType::Random, 1000}};
    // One log spans all six games, three levels in two modes, and is checked once after the last.
    test::LogLines log;
    for (const auto& file : samplesNamed({"01-first-matches", "61-boss-turns", "73-swipes"})) {
        for (const bool ckQueue : {true, false}) {
            SCOPED_TRACE(fmt::format("{}, ckQueue {}", file.stem().string(), ckQueue));
            const auto game = make<BaseCloneGame>(make<DovizudivConfiguration>());
            game->startTest(1, readLevel(file), weights, 0, ckQueue, ckQueue);
            int completions = 0;
            game->dispatcher().addEventListener(
                BaseCloneGame::COMPLETE, events::Listener::closure(game.get(), [&](events::Event&) { ++completions; }));

            // The bound of 2000 steps makes a game that never ends fail the check below instead of
            // hanging the test.
            for (int second = 0; second < 2000 && game->levelEnd() == 0; ++second) {
                game->getTimeline().advanceTime(1);
            }

            EXPECT_NE(game->levelEnd(), 0);
            EXPECT_EQ(completions, 1);
            // After 20 moves, for example, 21 analyses are expected.
            EXPECT_EQ(std::ssize(game->hintsManager().analyzed()), game->countMoves() + 1) << "no move is refused";
            EXPECT_GE(game->combinationsCount(), game->hintsManager().analyzed().size());
            game->stop();
        }
    }
    EXPECT_EQ(log.takeErrors(), "");
}

}  // namespace game::match3
