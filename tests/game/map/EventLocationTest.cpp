// Plays a live event's location from the real map, by touches.

#include <gtest/gtest.h>

#include "match3/board/LevelCounter.h"
#include "player/M3Repository.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "screens/map/StateDialogsHelper.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/map/MapGame.h"

namespace game::screens {
namespace {

// A test starts an event, opens its dialogs by touch, plays real boards through the level player
// and then looks at the dialogs or at the event's current level. MapGame refuses dialogs at first,
// so a test that needs them has to call allowDialogs().
class EventLocationTest : public testing::Test {
protected:
    /// Goes from the first location, through the list of events, into the event's current level.
    void startEventLevel(int levelsWon) {
        event = test::runEvent("e_forest_trail", levelsWon);
        game.enter(1);
        // The dialogs are allowed only after the entry sequence, so that what the sequence itself
        // requests is still refused and doesn't cover the buttons.
        game.settle();
        game.allowDialogs();
        game.tap("ButtonEvents");
        game.tap("e_forest_trail");
        game.tap("PopupEventLevelsInfo.ButtonPlay");
        game.waitForMap(2001);
        game.tap("PopupEventLevels.ButtonPlay_center");
        ASSERT_TRUE(level.waitForBoard());
        // The ids of the event's levels begin at 200101: with no level won that one opens, with 2
        // won it would be 200103.
        EXPECT_EQ(level.state()->getLevel(), 200101 + levelsWon);
    }

    // The limit counts from the start of the level, so the moves already made are added. After 12
    // moves, setMovesLeft(3) sets the limit to 15.
    void setMovesLeft(int moves) {
        level.state()->getCounter()->setCounterValue("has_moves", level.counter("move_count") + moves);
    }

    test::MapGame game;
    // Has to stay below the game, from which it is constructed.
    test::LevelPlayer level{game};
    Ref<player::UserGameEvent> event;
};

TEST_F(EventLocationTest, thePlayButtonOfACollectingEventOpensTheCurrentLevel) {
    test::runEvent("e_star_hunt");
    game.enter(1);
    game.settle();
    game.allowDialogs();
    game.tap("ButtonEvents");
    game.tap("e_star_hunt");
    // Drops the requests made on the way here, so that the comparison below sees just what the
    // play button asks for.
    game.takeRequests();
    game.tap("PopupEventSingle.ButtonPlay");
    EXPECT_EQ(game.takeRequests(), std::vector<std::string>{"GameStartTemplate"});
    game.waitFor("GameStartTemplate");
    EXPECT_FALSE(game.dialogs().getWindow("EventsMain"));
}

TEST_F(EventLocationTest, theMapsOwnStartDialogWaitsUntilTheDialogsOfAnEventAreClosed) {
    test::runEvent("e_forest_trail");
    // A mark that is no level. If it is still there after 4 s, the map has selected nothing behind
    // the open dialog.
    player::M3Repository::getInstance().selectedLevel = "none";
    game.enter(1);
    game.settle();
    game.allowDialogs();
    game.tap("ButtonEvents");
    game.player().seconds(4);
    EXPECT_FALSE(game.dialogs().hasWindow("GameStartTemplate"));
    EXPECT_EQ(player::M3Repository::getInstance().selectedLevel, "none");
    game.dialogs().closeAll();
    game.waitUntilGone("EventsMain");
    // The map's delay runs from the closing of the dialogs: the start dialog is not there after
    // 2.5 s, but has to come within one more second.
    game.player().seconds(2.5);
    EXPECT_FALSE(game.dialogs().hasWindow("GameStartTemplate"));
    game.waitFor("GameStartTemplate", 1);
}

TEST_F(EventLocationTest, theRewardOfAnEventThatIsCompletedOnTheMapIsOfferedThereOnce) {
    event = test::runEvent("e_star_hunt");
    game.enter(1);
    game.settle();
    game.takeRequests();
    // Fills the counter to the needed number, which completes the event while the player is on the
    // map.
    event->counters().front().updateValue(event->countNeed());
    // The progress is checked three times, a second apart. The requests are gathered over all
    // three rounds, so a repeated offer would give a count above 1.
    for (int second = 0; second < 3; ++second) {
        player::User::instance().events().checkAllProgress();
        game.player().seconds(1);
    }
    EXPECT_EQ(std::ranges::count(game.takeRequests(), "PopupEventSingle"), 1);
}

TEST_F(EventLocationTest, aLostLevelWarnsOfOtherEventsAndCanBeReplayed) {
    // A second event running beside the first, about whose loss the player is to be warned.
    test::runEvent("e_red_harvest", 0, 8);
    startEventLevel(0);
    Value(event->eventConfig().params).remove("loseRollback");  // else a loss leads back to the map
    setMovesLeft(1);
    // Gives the lost level something that was collected, so that the warning has a loss to show.
    level.state()->getCounter()->setCounterValue("red", 5);
    ASSERT_FALSE(level.playToTheEnd());
    game.tap("GameLoseTemplate.ButtonClose");
    game.tap("PopupEventPreLoose.ButtonClose");
    game.waitFor("PopupEventLevelsLoose.EventPoint_1.CheckIconCross");
    game.player().seconds(1);
    game.picture("event-level-lost");
    game.tap("ButtonRetry");
    game.waitUntilGone("PopupEventLevelsLoose");
    // There may be no level state while the old level is replaced, so it is tested before the
    // counter is read. The lost level had at least one move, so a count of 0 marks the new one.
    game.waitUntil("the level has begun anew", [&] { return level.state() && level.counter("move_count") == 0; });
    EXPECT_TRUE(level.waitForBoard());
    EXPECT_EQ(event->getLocationCurrentLevelIndex(), 0);
}

TEST_F(EventLocationTest, aWonLevelLeadsToTheNextAndTheLastToTheReward) {
    startEventLevel(0);
    // Moves the limit on after every move, so that the level goes on until its goal is reached.
    while (level.move()) {
        setMovesLeft(3);  // few are left for the final fireworks
    }
    // The long limit leaves time for what the board still plays after the last move.
    game.waitFor("PopupEventLevelsWin.EventPoint_1.CheckIconSelected", 90);
    game.player().seconds(1);
    game.picture("event-level-won");
    game.tap("PopupEventLevelsWin.ButtonPlay");
    game.waitForMap(2001);
    game.waitFor("PopupEventLevels.EventPoint_2.CurrentEventPoint");
    game.player().seconds(1);
    game.picture("event-level-next");

    // In the event's own location the list leads straight to the start dialog.
    game.tap("PopupEventLevels.ButtonClose");
    game.tap("ButtonEvents");
    game.tap("e_forest_trail");
    game.tap("PopupEventLevelsInfo.ButtonPlay");
    game.waitFor("PopupEventLevels", 2);
    EXPECT_FALSE(game.dialogs().getWindow("EventsMain"));

    game.dialogs().closeAll();
    // Starts the event afresh with 10 levels won, so that entering its location leads to the
    // reward and not to another level. The coins are read before that, as the reward is added to
    // them.
    test::runEvent("e_forest_trail", 10);
    const int coins = player::User::instance().currency().coins;
    game.enter(2001);
    game.tap("EventReward");
    game.waitForMap(1);
    EXPECT_EQ(player::User::instance().currency().coins, coins + 500);
}

TEST_F(EventLocationTest, aRowOfLevelsWithoutAMapWarnsOfItsLossAndBeginsAnew) {
    // One level is already won, so the loss has something to take: the index falls from 1 back to
    // 0.
    event = test::runEvent("e_lucky_clover", 1);
    game.enter(1);
    game.settle();
    game.allowDialogs();
    game.tap("ButtonEvents");
    game.tap("e_lucky_clover");
    game.waitFor("PopupEventLevelsInfo.EventPoint_1.CheckIconSelected");
    game.tap("PopupEventLevelsInfo.ButtonPlay");
    game.tap("PopupEventLevels.ButtonPlay_center");
    ASSERT_TRUE(level.waitForBoard());
    setMovesLeft(1);
    ASSERT_FALSE(level.playToTheEnd());
    game.tap("GameLoseTemplate.ButtonClose");
    game.waitFor("PopupEventPreLoose.EventGoalItem");
    game.picture("event-row-at-stake");
    game.tap("PopupEventPreLoose.ButtonClose");
    game.tap("PopupEventLevelsLoose.ButtonRetry");
    game.waitFor("PopupEventLevels.EventPoint_1.CurrentEventPoint", 60);
    EXPECT_EQ(event->getLocationCurrentLevelIndex(), 0);
}

TEST_F(EventLocationTest, whoGoesOnGetsTheNextLevelAtOnceAlsoWithStarsForTheFarm) {
    // Gives the player stars to spend, and checkStart() provides a task to spend them on. Together
    // they could lead the player to the farm instead of to the next level.
    game.winLevels(1, 20, 3);
    player::User::instance().tasks().checkStart();
    // Both ways out of the lost level end on the event's map. Each round starts the event anew at
    // its first level. ButtonRetry comes last because the steps after the loop need the list of
    // levels that it leaves open.
    for (const char* const button : {"ButtonClose", "ButtonRetry"}) {
        startEventLevel(0);
        setMovesLeft(1);
        ASSERT_FALSE(level.playToTheEnd());
        // Without stars and a task the test would pass without having tried anything, so both are
        // asserted first.
        ASSERT_TRUE(StateDialogsHelper::userHaveStarsForMeta() &&
                    player::User::instance().tasks().haveAvailableTasks());
        game.tap("GameLoseTemplate.ButtonClose");
        game.tap(std::string("PopupEventLevelsLoose.") + button);
        game.waitForMap(2001);
        game.settle();
        // The comparison needs a string_view, since two plain char pointers would be compared by
        // address.
        EXPECT_EQ(game.find("PopupEventLevels") != nullptr, button == std::string_view("ButtonRetry"));
    }
    game.waitFor("PopupEventLevels.EventPoint_1.CurrentEventPoint");
    game.tap("PopupEventLevels.ButtonPlay_center");
    ASSERT_TRUE(level.waitForBoard());
    while (level.move()) {
        setMovesLeft(3);
    }
    game.waitFor("PopupEventLevelsWin.EventPoint_1.CheckIconSelected", 90);
    game.tap("PopupEventLevelsWin.ButtonPlay");
    game.waitForMap(2001);
    game.waitFor("PopupEventLevels.EventPoint_2.CurrentEventPoint");
}

TEST_F(EventLocationTest, theMapOfAnEventIsLeftWhenItsTimeIsUp) {
    event = test::runEvent("e_forest_trail");
    game.enter(2001);
    game.settle();
    game.allowDialogs();
    game.tapLevel(200101);
    game.waitFor("PopupEventLevels.ButtonPlay_center");
    // A moment long past, so the event is over at once, while its dialog is still open.
    event->setEndTime(1);
    game.waitFor("AlertDialog.ButtonContinue");
    game.player().seconds(1);
    game.picture("event-over");
    // The message takes the place of the event's dialog, and its button leads back to the first
    // location.
    EXPECT_FALSE(game.find("PopupEventLevels"));
    game.tap("AlertDialog.ButtonContinue");
    game.waitForMap(1);
}

TEST_F(EventLocationTest, aDialogThatOutlivesItsEventStartsNoLevel) {
    game.enter(1);
    game.settle();
    game.allowDialogs();
    // The two dialogs are opened directly with the event as their parameter, and each gets an
    // event of its own, since the one before has ended.
    for (const auto& key : {player::EVENT_LEVELS_INFO_DIALOG, player::EVENT_LEVELS_DIALOG}) {
        event = test::runEvent("e_lucky_clover", 1);
        game.dialogs().createWindow(key, make<player::EventRewardDialogParams>(event));
        game.waitFor(std::string(key.id) + ".ButtonClose");
        event->setEndTime(1);
        // The button is pressed only once the event counts as finished. Before that it could still
        // start a level.
        game.waitUntil("the event is over", [&] { return event->finished(); });
        // The two dialogs name their play button differently, so the one that is on the screen
        // decides.
        game.tap(std::string(key.id) + (game.find("ButtonPlay_center") ? ".ButtonPlay_center" : ".ButtonPlay"));
        game.tap("AlertDialog.ButtonContinue");
        game.waitUntilGone("AlertDialog");
        EXPECT_FALSE(game.dialogs().currentWindow());
    }
}

}  // namespace
}  // namespace game::screens
