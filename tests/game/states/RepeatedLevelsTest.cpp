/*
 * Wins every level up to the end of the last real location and checks what comes next: the
 * following number lies one past that end, a tap on it sends a single start request, and winning
 * it counts for three live events. Dialogs are allowed only after the part on the map.
 */
#include <gtest/gtest.h>

#include "match3/levels/LocationManager.h"
#include "player/user/M3User.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/map/MapGame.h"

namespace game::app {
namespace {

/// Who has won all levels goes on with earlier ones, and can still win the live events that count new levels.
TEST(RepeatedLevels, followTheLastOneOnTheMapAndCountForEvents) {
    test::MapGame game;
    const int lastLocation = game.config().levelCycleConfig.lastRealLocation;
    const int lastLevel = match3::LocationManager::getInstance().getLocationById(lastLocation)->levelEnd();
    game.winLevels(1, lastLevel);
    const int next = player::M3User::instance().findLastLevel();
    ASSERT_EQ(next, lastLevel + 1);
    game.enter(lastLocation + 1);
    game.settle();
    game.picture("repeated-location");
    // Empties the record, so that the check below sees only what the tap sends.
    game.takeRequests();
    game.tapLevel(next);
    EXPECT_EQ(game.takeRequests(), std::vector<std::string>{"GameStartTemplate"});

    game.allowDialogs();
    const Ref<player::UserGameEvent> events[] = {test::runEvent("e_weekend_fair"), test::runEvent("e_piggy_bank"),
                                                 test::runEvent("e_first_try_training")};
    test::LevelPlayer level(game);
    // An attempt that returns false is followed by another, as the events are to count a win.
    do {
        level.open(next);
    } while (!level.playToTheEnd());
    for (const Ref<player::UserGameEvent>& event : events) {
        game.waitUntil(event->name() + " counts the win", [&] { return event->countCurrent() > 0; }, 60);
    }
}

}  // namespace
}  // namespace game::app
