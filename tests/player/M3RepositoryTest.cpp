/*
 * Checks what M3Repository answers about boosters, updates, the map, the coin shop and error
 * reports. Each test starts a HeadlessPlayer with its own config and user record, changes the game
 * by winning levels or by setting the scripted state, and then asks the repository. Dialogs and
 * state changes are not carried out but read from the lists in `game.dialogs` and `game.states`.
 * The game has to exist before getInstance() is called.
 */
#include <gmock/gmock.h>

#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::HeadlessPlayer;
using test::json;
using testing::ElementsAre;

// The level may be a number or a numeric text, so "3" locks like 3, while "x" drops the booster
// from the list.
TEST(M3RepositoryTest, boostersUnlockWhenTheirLevelIsWon) {
    HeadlessPlayer game(
        {.config = R"({"boostersAvailability": {"makeSuper": 1, "lollipop": "3", "paw": 3, "wand": 1, "move": "x"}})"});
    const M3Repository& repository = M3Repository::getInstance();
    EXPECT_THAT(repository.getLockBoosters(), ElementsAre("wand", "paw", "lollipop", "makeSuper"));
    EXPECT_EQ(repository.getNextUnLockBooster(), "wand");
    EXPECT_EQ(repository.unlockBoosterOnCurrentLevel(1), std::nullopt);

    game.win(1);
    EXPECT_TRUE(repository.availableBooster("wand"));
    EXPECT_EQ(repository.unlockBoosterOnCurrentLevel(1), "makeSuper");
    EXPECT_EQ(repository.getNextUnLockBooster(), "paw");

    game.win(2);
    game.win(3);
    EXPECT_EQ(repository.getNextUnLockBooster(), std::nullopt);
    // Paw and lollipop both unlock at level 3, yet a level completed twice announces neither.
    M3User::instance().findLevel(3)->completedCnt = 2;
    EXPECT_EQ(repository.unlockBoosterOnCurrentLevel(3), std::nullopt);
}

// A running level blocks the window only while its state is initialised. "static_reload" is
// refused until the user has location 5, whereas "flash_reload" is accepted without it.
TEST(M3RepositoryTest, updatesWaitForTheEndOfALevelAndNewContentForTheEndOfTheMap) {
    HeadlessPlayer game({.config = R"({"levelCycle": {"enabled": false}})"});
    M3Repository& repository = M3Repository::getInstance();
    game.states.state.name = shell::StateIds::LEVEL;
    EXPECT_FALSE(repository.isSoftUpdateWindowAllowedToShowNow());
    game.states.state.isInitialized = false;
    EXPECT_TRUE(repository.isSoftUpdateWindowAllowedToShowNow());

    EXPECT_FALSE(repository.openSoftUpdate("static_reload"));
    EXPECT_TRUE(repository.openSoftUpdate("flash_reload"));
    M3User::instance().addLocation(json(R"({"location": 5})"));
    EXPECT_TRUE(repository.openSoftUpdate("static_reload"));
}

TEST(M3RepositoryTest, leavesForTheLastLocationThatExists) {
    HeadlessPlayer game({.config = R"({"levelCycle": {"enabled": false}})",
                         .user = R"({"locations": [{"location": 5}, {"location": 7}]})"});
    M3Repository::getInstance().gotoLastLocation();
    // An ASSERT, because the lines below index the first request and must not run on an empty
    // list.
    ASSERT_EQ(game.states.requests.size(), 1U);
    EXPECT_EQ(game.states.requests[0].stateName, "map_state");
    EXPECT_EQ(game.states.requests[0].location->location, 5);
    EXPECT_TRUE(game.states.requests[0].fastOpenLevelStartDialog);
}

TEST(M3RepositoryTest, offlineTheCoinShopAsksForAConnection) {
    HeadlessPlayer game;
    EXPECT_FALSE(M3Repository::getInstance().showCoinsDialog());
    EXPECT_THAT(game.dialogs.opened, ElementsAre("ConnectDialog"));
}

TEST(M3RepositoryTest, errorReportsNameTheStateAndTheLevel) {
    HeadlessPlayer game;
    M3Repository::getInstance().selectedLevel = "lvl7";
    EXPECT_EQ(json(M3Repository::getInstance().getAboutData()), json(R"({"state": "map_state", "level": "lvl7"})"));
}

}  // namespace
}  // namespace game::player
