/*
 * Plays the real application level by level from an empty data folder, with its lessons. Some
 * levels first get a course of their own: one is lost on purpose, one is continued with bought
 * moves, one follows a restart and one uses a booster. After that each level is repeated until it
 * has a star, which opens the way to the next. At the end the map has to show the location that
 * follows, and the next level has to start.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "flow/StateManager.h"
#include "game/AppBase.h"
#include "match3/board/LevelCounter.h"
#include "player/dialogs/levelDialogs.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/MapState.h"
#include "tests/game/Walker.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {
namespace {

using player::M3User;

/// From an empty data folder through the first location and its lessons; with LEVELS=90 through all, with TALL=1 in
/// portrait, and with ONLINE=1 against the stand-in server.
TEST(NewPlayer, playsTheFirstLocationByTouches) {
    constexpr int FIRST_LOCATION = 15;
    constexpr int LOST_LEVEL = 13;  // the first ten cost no life
    constexpr int LEVEL_WITH_BOUGHT_MOVES = 4;
    constexpr int LEVEL_WITH_BOOSTER = 12;
    constexpr int LEVEL_AFTER_RESTART = 8;
    constexpr int MOST_ATTEMPTS = 40;
    const int lastLevel = std::getenv("LEVELS") ? std::atoi(std::getenv("LEVELS")) : FIRST_LOCATION;

    // Declared before the game, so it is destroyed after it and can still answer while the game
    // closes. It stays empty, and no server runs, unless ONLINE is set.
    std::optional<StandInProcess> server;
    RunningGame game(
        &make<app::AppBase>,
        std::getenv("TALL") ? engine::Engine::Settings{.width = 540, .height = 960} : engine::Engine::Settings{},
        std::getenv("ONLINE") ? server.emplace().url() : "");
    // This comes before any wait runs the game, so the first configuration keeps its lessons.
    game.enableLessons();
    Walker walker(game);
    // The hints play too well to lose the early levels.
    const auto startWithOneMove = [&](int level) {
        walker.start(level);
        // The counter belongs to the level, so it can be set only after start() has waited for the
        // board.
        LevelPlayer::state()->getCounter()->setCounterValue("has_moves", 1);
        ASSERT_FALSE(walker.level.playToTheEnd());
        walker.reachDialog(player::GAME_LOSE_DIALOG.id);
    };
    walker.enterMap();

    for (int level = 1; level <= lastLevel; ++level) {
        SCOPED_TRACE(level);
        if (level == LOST_LEVEL) {
            // Lives are compared across the whole attempt, up to the cleared map, and the loss
            // must cost exactly one.
            const int lives = M3User::instance().lives().lives();
            startWithOneMove(level);
            walker.clearMap();
            EXPECT_EQ(M3User::instance().lives().lives(), lives - 1);
        } else if (level == LEVEL_WITH_BOUGHT_MOVES && !server) {  // online they are offered for a video
            const int coins = player::User::instance().currency().coins;
            startWithOneMove(level);
            game.player().seconds(1.5);
            game.tap("MovesBuyBlock");
            // With its single move spent the level has 0 left, so 5 means that the bought moves
            // have arrived.
            game.waitUntil("the moves are there", [] { return LevelPlayer::movesLeft() == 5; });
            EXPECT_LT(player::User::instance().currency().coins, coins);
            walker.level.playToTheEnd();
            walker.clearMap();
        } else if (level == LEVEL_AFTER_RESTART) {
            game.quitAndStartAgain();
            walker.enterMap();
            // The new engine reads the same data folder, so the last level must still be the one
            // that has not been played yet.
            EXPECT_EQ(M3User::instance().findLastLevel(), level);
        } else if (level == LEVEL_WITH_BOOSTER) {
            walker.start(level);
            // Counted on the board, so whatever start() does on the way there has no part in the
            // difference.
            const int wands = M3User::instance().boosters().getCount("wand");
            game.tap("BoosterFireButton");
            walker.level.tapCell({4, 4});
            walker.level.playToTheEnd();
            EXPECT_EQ(M3User::instance().boosters().getCount("wand"), wands - 1);
            walker.clearMap();
        }
        // A course above that has won the level leaves a star, and then nothing is played here.
        // Otherwise at most 40 attempts are made, because the check fails at attempt 40 before it
        // is played.
        for (int attempt = 0; M3User::instance().getLevelStar(level) == 0; ++attempt) {
            ASSERT_LT(attempt, MOST_ATTEMPTS);
            walker.play(level);
        }
        game.picture("map-after-" + std::to_string(level));
    }
    const auto& map = dynamic_cast<screens::MapState&>(*flow::StateManager::getInstance().currentState());
    // Counts 15 levels to a location: after level 15 the map shows location 2, after level 90
    // location 7.
    EXPECT_EQ(map.location()->location, lastLevel / FIRST_LOCATION + 1);
    walker.start(lastLevel + 1);
}

}  // namespace
}  // namespace game::test
