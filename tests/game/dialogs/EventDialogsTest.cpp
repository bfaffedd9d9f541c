#include <gmock/gmock.h>

#include "assets/libraries/AssetManager.h"
#include "dialogs/level_lost/PrefailSession.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/billing/RewardEvent.h"
#include "player/commands/BillingCommands.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsGoalProgress.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/ui/inspectScreen.h"

namespace game::dialogs {
namespace {

using player::openDialog;
using test::paramsOfEvent;
using test::runEvent;
using testing::ElementsAre;
using testing::HasSubstr;
using LevelResult = player::UserGameEvent::LevelResult;

int playersCoins() {
    return player::User::instance().currency().coins;
}

class EventDialogs : public testing::Test {
protected:
    void closeAndWait(std::string_view id) {
        game.dialogs().closeWindow(id);
        game.waitUntilGone(id);
    }

    /// Each visible point as its number, "*" if current, "+" if won and "x" if lost.
    std::string points() const {
        std::string shown;
        for (int place = 1; place <= 5; ++place) {
            const std::string point = "EventPoint_" + std::to_string(place);
            if (game.find(point)) {
                shown += game.textAt(point + ".tfLevel") + (game.find(point + ".CurrentEventPoint") ? "*" : "") +
                         (game.find(point + ".CheckIconSelected") ? "+" : "") +
                         (game.find(point + ".CheckIconCross") ? "x" : "") + " ";
            }
        }
        return shown;
    }

    std::vector<Point> placesOfItems() const {
        std::vector<Point> places;
        const auto& row = dynamic_cast<display::DisplayObjectContainer&>(*game.find("ContainerItems"));
        for (int i = 0; i < row.numChildren(); ++i) {
            places.push_back({row.getChildAt(i)->x(), row.getChildAt(i)->y()});
        }
        return places;
    }

    test::EmptyGame game;
};

TEST_F(EventDialogs, eachRowOfTheListOpensItsKindOfDialogAndIsNewOnlyOnce) {
    struct Case {
        const char* event;
        const char* dialog;
    };
    int id = 0;
    for (const Case& row : {Case{"e_red_harvest", "PopupEventSingle"}, Case{"e_forest_trail", "PopupEventLevelsInfo"},
                            Case{"e_first_try_cup", "PopupEventsLeague"}}) {
        SCOPED_TRACE(row.event);
        const Ref<player::UserGameEvent> event = runEvent(row.event, 7, ++id);
        player::User::instance().events().checkNewEvents(true);
        openDialog(player::EVENTS_MAIN_DIALOG);
        game.waitFor(std::string(row.event) + ".NewEventBadgeBg");
        EXPECT_EQ(game.textAt(std::string(row.event) + ".tfTimer"), "2d:1h");
        game.tap(row.event);
        game.waitFor(row.dialog);
        game.tap("ButtonClose");
        game.waitUntilGone(row.dialog);
        game.tap("EventsMain.ButtonClose");
        game.waitUntilGone("EventsMain");
        EXPECT_FALSE(event->isNew);
        event->setEndTime(1);
    }
}

TEST_F(EventDialogs, rowsLoadTheirPaintingsWhenTheyComeIntoView) {
    const auto isLoaded = [] { return assets::AssetManager::hasLocks("misc/quests/cup.jpg"); };
    int id = 0;
    for (const char* const event : {"e_red_harvest", "e_first_try_cup", "e_forest_trail", "e_weekend_fair"}) {
        runEvent(event, 0, ++id);
    }
    openDialog(player::EVENTS_MAIN_DIALOG);
    game.waitFor("e_weekend_fair");
    EXPECT_FALSE(isLoaded());
    game.player().seconds(1);  // it opens
    game.drag({400, 500}, {400, 100});
    game.waitFor("e_first_try_cup");
    EXPECT_TRUE(isLoaded());
}

TEST_F(EventDialogs, aCompletedEventFillsItsBarAndThenPaysAtATap) {
    const auto params = paramsOfEvent("e_red_harvest", 400);
    params->event->counters().front().viewValueLastSeen = 240;
    params->event->rewardDialogStacked = true;
    const int coins = playersCoins();
    openDialog(player::EVENT_SINGLE_DIALOG, params);
    EXPECT_EQ(game.textAt("tfResourceCount"), "240 / 400");
    game.player().seconds(1.5);
    EXPECT_NEAR(std::stoi(game.textAt("tfResourceCount")), 320, 5);
    game.player().seconds(1.2);
    EXPECT_EQ(game.textAt("tfResourceCount"), "400 / 400");

    game.waitFor("EventReward", 2);
    game.player().seconds(2);
    game.picture("event-reward");
    EXPECT_EQ(playersCoins(), coins);
    game.tap("EventReward");
    game.waitUntilGone("EventReward");
    EXPECT_EQ(playersCoins(), coins + 150);
    EXPECT_TRUE(params->event->finished());
    EXPECT_FALSE(params->event->rewardDialogStacked);
}

TEST_F(EventDialogs, anEventThatEndsWhileTheListIsOpenPaysOnce) {
    const auto params = paramsOfEvent("e_red_harvest", 400);
    openDialog(player::EVENTS_MAIN_DIALOG);
    game.waitFor("e_red_harvest");
    game.player().seconds(0.6);
    params->event->doComplete();
    openDialog(player::EVENT_SINGLE_DIALOG, params);  // as the map does
    game.tap("e_red_harvest");
    game.waitFor("EventReward", 6);
    game.player().seconds(2);
    game.tap("EventReward");
    game.waitUntilGone("EventReward");
    game.player().seconds(1);
    EXPECT_FALSE(game.dialogs().currentWindow()) << "the event is over";
}

TEST_F(EventDialogs, aTournamentWhoseLeaderboardCannotBeReadIsOfferedAgain) {
    const auto params = paramsOfEvent("e_first_try_cup", 35);
    params->event->doComplete();
    params->event->rewardDialogStacked = true;
    openDialog(player::EVENT_SINGLE_DIALOG, params);
    game.waitFor("ConnectDialog", 5);
    EXPECT_FALSE(params->event->rewardDialogStacked || params->event->finished());
}

TEST_F(EventDialogs, thePointsShowTheProgressThroughALocation) {
    struct Case {
        int levels;
        int counter;
        int lostIndex;
        const char* expected;
    };
    for (const Case& row : {Case{1, 0, -1, "1* "}, Case{3, 1, -1, "1+ 2* 3 "}, Case{4, 2, 2, "1+ 2+ 3*x 4 5 "},
                            Case{5, 0, 2, "1x 2x 3*x 4 5 "}, Case{10, 6, -1, "5+ 6+ 7* 8 9 "}}) {
        const auto params = paramsOfEvent("e_forest_trail");
        params->event->counters().front().config.value = row.levels;
        params->event->counters().front().value = row.counter;
        if (row.lostIndex >= 0) {
            params->event->setLevelResult(row.lostIndex, LevelResult::Lost);
        }
        openDialog(player::EVENT_LEVEL_LOOSE_DIALOG, params);
        EXPECT_EQ(points(), row.expected);
        closeAndWait("PopupEventLevelsLoose");
        EXPECT_EQ(params->event->lastPlayedLevelResult(), LevelResult::None);
    }
}

TEST_F(EventDialogs, retryReplaysOnlyWithALifeAndWhereALossTakesNothingBack) {
    const Ref<test::SampleLevelState> state = test::SampleLevelState::get();
    const auto params = paramsOfEvent("e_forest_trail", 1);
    params->state = state;
    const auto retry = [&] {
        openDialog(player::EVENT_LEVEL_LOOSE_DIALOG, params);
        game.tap("ButtonRetry");
        game.player().seconds(1);
        return std::pair(state->replayed, state->finished);
    };
    Value settings(params->event->eventConfig().params);
    settings.remove("loseRollback");
    EXPECT_EQ(retry(), std::pair(1, 0));

    settings.set("loseRollback", 1);
    EXPECT_EQ(retry(), std::pair(1, 1));

    settings.remove("loseRollback");
    player::User::instance().updateData(
        Value::map({{"lives", Value::map({{"lives", 0}, {"maxLives", 5}, {"livesRestored", 9e12}})}}));
    EXPECT_EQ(retry(), std::pair(1, 1));
    EXPECT_TRUE(game.find("ShopLifeTemplate"));
}

TEST_F(EventDialogs, theStartDialogLoadsItsLevelAndAnEventWithoutLocationGoesNowhere) {
    const auto params = paramsOfEvent("e_forest_trail", 2);
    openDialog(player::EVENT_LEVELS_DIALOG, params);
    game.waitFor("ButtonPlay_center");
    EXPECT_EQ(player::M3Repository::getInstance().selectedLevel, "lvl200103");
    closeAndWait("PopupEventLevels");

    params->event->counters().front().value = 40;  // the location has no such level
    openDialog(player::EVENT_LEVELS_DIALOG, params);
    game.waitUntilGone("PopupEventLevels", 2);
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("200141"));
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());

    Value settings(params->event->eventConfig().params);
    settings.remove("location");
    openDialog(player::EVENT_LEVELS_DIALOG, params);
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("Cant find locationData for event level/location e_forest_trail"));
    openDialog(player::EVENT_LEVELS_INFO_DIALOG, params);
    game.tap("ButtonPlay");
    game.player().seconds(1);
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("Cant find locationData"));
    EXPECT_TRUE(game.find("PopupEventLevelsInfo"));
}

TEST_F(EventDialogs, theInfoDialogLeavesOutRewardsOfNoQuantity) {
    const auto params = paramsOfEvent("e_forest_trail");
    params->event->config->reward = player::RewardData(readJson(R"({"finish": [{"items": [
        {"item": "coins", "q": 5}, {"item": "paw", "q": 0}, {"item": "wand", "q": 1}]}]})")
                                                           .value());
    openDialog(player::EVENT_LEVELS_INFO_DIALOG, params);
    const std::vector<Point> places = placesOfItems();
    ASSERT_EQ(places.size(), 2U);
    EXPECT_NEAR(places[0].x, -166.67, 0.01);
    EXPECT_NEAR(places[1].x, 66.67, 0.01);
    EXPECT_EQ(places[1].y, -55);
}

TEST_F(EventDialogs, theWarningRunsOneOfItsTwoActionsOnce) {
    std::string actions;
    const auto params = make<player::EventGoalsDialogParams>(make<player::M3EventsGoalProgress>());
    params->callback = Delegate<void()>::closure(params.get(), [&] { actions += "lose "; });
    params->callbackCancel = Delegate<void()>::closure(params.get(), [&] { actions += "back "; });
    const auto warnOf = [&](const char* stone) {
        player::UserTaskCounter counter;
        counter.config.name = stone;
        params->goalsProgress->add(nullptr, counter, 24);
        openDialog(player::EVENT_PRE_LOOSE_DIALOG, params);
    };

    warnOf("red");
    EXPECT_THAT(placesOfItems(), ElementsAre(Point{-115, -55}));
    game.tap("ButtonUpgrade");
    game.waitUntilGone("PopupEventPreLoose");
    warnOf("green");
    game.tap("ButtonClose");
    game.dialogs().closeAll();
    game.player().seconds(1);
    EXPECT_EQ(actions, "back lose ");
    EXPECT_FALSE(PrefailSession::getInstance().getEventPreLoseDialogNeverShow());

    warnOf("blue");
    EXPECT_THAT(placesOfItems(), ElementsAre(Point{-245, -67.5}, Point{-55, -67.5}, Point{135, -67.5}));
    game.tap("BlockShowHide.Check");
    game.tap("ButtonStay");  // the cross costs nothing
    game.waitUntilGone("PopupEventPreLoose");
    EXPECT_EQ(actions, "back lose back ");
    PrefailSession& session = PrefailSession::getInstance();
    EXPECT_TRUE(session.getEventPreLoseDialogNeverShow());

    session.setEventPreLoseDialogNeverShow(false);
    EXPECT_FALSE(session.getEventPreLoseDialogNeverShow(/*checkLocalData=*/true)) << "the player's choice isn't saved";
    session.setEventPreLoseDialogNeverShow(true, /*saveInLocalData=*/true);
    session.setEventPreLoseDialogNeverShow(false);
    EXPECT_TRUE(session.getEventPreLoseDialogNeverShow(/*checkLocalData=*/true));
    EXPECT_FALSE(session.getEventPreLoseDialogNeverShow());
}

TEST_F(EventDialogs, theChestDialogsCloseWhenTheTimeIsUpAndStayWithoutAnEnd) {
    for (const int secondsLeft : {0, -5}) {
        openDialog(player::EVENT_DIALOG, test::runChestEvent("RegularChest", 1, secondsLeft));
        game.player().seconds(1);
        EXPECT_EQ(game.find("EventTemplate") != nullptr, secondsLeft == 0);
        closeAndWait("EventTemplate");

        openDialog(player::EVENT_CALL_DIALOG);
        game.player().seconds(1);
        EXPECT_EQ(game.find("EventCallTemplate") != nullptr, secondsLeft == 0);
        EXPECT_FALSE(game.find("TimerSaleBlock"));
        closeAndWait("EventCallTemplate");
    }
    EXPECT_TRUE(player::M3User::instance().chests().eventCallWindowShowed);
}

TEST_F(EventDialogs, aChestThatCannotBeClaimedOfflineStaysClaimable) {
    const auto params = test::runChestEvent("RegularChest", 1, 0);
    openDialog(player::GET_EVENT_DIALOG, params);
    game.tap("ButtonOk");
    game.tap("ConnectDialog.ButtonClose");
    game.waitUntil("all dialogs are gone", [&] { return !game.dialogs().currentWindow(); });
    EXPECT_TRUE(params->reward->canClaimReward());
}

class EventDialogsOnline : public testing::Test {
protected:
    void scriptLeague() {
        server.script(Value::map({{"command", "event.leaderBoard"}, {"response", test::sampleLeague()}}).toText());
    }
    void loseConnectionAt(const char* command) {
        server.script(Value::map({{"command", command}, {"drop", "request"}}).toText());
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
};

TEST_F(EventDialogsOnline, aChestIsClaimedOnceByEitherButtonAlsoWhenTheDialogIsClosedMeanwhile) {
    const int coins = playersCoins();
    auto params = test::runChestEvent("RegularChest", 1, -5);
    openDialog(player::GET_EVENT_DIALOG, params);
    game.tap("ButtonClose");
    dynamic_cast<ui::UIElement&>(*game.find("ButtonOk")).triggered();  // before the reply
    game.waitUntilGone("GetEventTemplate");
    EXPECT_FALSE(params->reward->canClaimReward());
    EXPECT_EQ(playersCoins(), coins + 50);

    params = test::runChestEvent("RegularChest", 2);
    openDialog(player::GET_EVENT_DIALOG, params);
    game.tap("ButtonOk");
    game.dialogs().closeAll();
    game.waitUntil("the chest is claimed", [&] { return !params->reward->canClaimReward(); });
    EXPECT_EQ(playersCoins(), coins + 150);
}

TEST(ChestEvent, theStandInServerOffersEachChestUntilItIsClaimed) {
    const test::StandInProcess server;
    test::OnlineGame game(server.url(), {});
    const auto claimable = [] { return player::M3User::instance().chests().getRewardsCanClaim(); };
    game.winUpTo(21);
    game.winUpTo(24);
    game.restart();
    game.settle();
    ASSERT_EQ(claimable().size(), 1U);

    const int coins = player::User::instance().currency().coins;
    server.script(R"({"command": "billing.useSpecialOffer", "drop": "reply"})");
    net::ApiConnector::getInstance().call(make<player::MethodBillingUseSpecialOffer>(claimable().front()->item()));
    game.player().seconds(1);
    player::LocalSyncProcessor::instance().setLocalChanged(true);  // as after any command that was made meanwhile
    game.restart();
    game.settle();
    EXPECT_GT(player::User::instance().currency().coins, coins) << "what the lost reply should have brought";
    EXPECT_EQ(claimable().size(), 0U);
    EXPECT_TRUE(player::M3User::instance().chests().available());
    game.log.takeErrors();
}

TEST_F(EventDialogsOnline, theLeagueShowsItsRowsOrThatItCouldNotBeRead) {
    const auto params = paramsOfEvent("e_first_try_cup", 35);
    scriptLeague();
    openDialog(player::EVENTS_LEAGUE_DIALOG, params);
    game.waitFor("League_1.IconRankUp");
    EXPECT_FALSE(game.find("BlockNoConnection"));
    EXPECT_TRUE(game.find("League_3.Place_3") && !game.find("League_3.tfLevel") && !game.find("League_3.IconRankUp"));
    EXPECT_EQ(game.textAt("League_4.tfLevel"), "4");
    game.player().seconds(1);
    game.tap("League_2.RedGiftBigBg");
    game.player().frames(2);
    EXPECT_EQ(game.textAt("LeagueGiftTooltip.tfCount"), "2") << "beside the coins";
    game.picture("event-league");
    EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), testing::IsEmpty());

    game.tap("ButtonAbout");
    EXPECT_FALSE(game.find("LeagueGiftTooltip"));
    game.tapAgain(0.55);  // leaves the help open
    game.player().seconds(1);
    EXPECT_EQ(game.textAt("PopupHintLeague.tfTitle_3.tfTitle_3"), "The first three move up a league");
    game.tap("PopupHintLeague.tfTitle_2");
    game.waitUntilGone("PopupHintLeague");
    game.tap("ButtonClose");
    game.waitUntilGone("PopupEventsLeague");

    loseConnectionAt("event.leaderBoard");
    openDialog(player::EVENTS_LEAGUE_DIALOG, params);
    game.waitFor("BlockNoConnection.Icon");
}

TEST_F(EventDialogsOnline, aTournamentPaysForThePlayersPlace) {
    const auto params = paramsOfEvent("e_first_try_cup", 35);
    params->event->doComplete();
    const int coins = playersCoins();
    scriptLeague();
    openDialog(player::EVENT_SINGLE_DIALOG, params);
    game.waitFor("EventReward.ContainerItems.tfCount", 10);
    EXPECT_EQ(game.textAt("ContainerItems.tfCount"), "300");
    EXPECT_THAT(game.textAt("EventReward.tfDescr.tfDescr"), HasSubstr("place 3"));
    game.tap("EventReward");
    game.waitUntilGone("EventReward");
    EXPECT_EQ(playersCoins(), coins + 300);
}

}  // namespace
}  // namespace game::dialogs
