/*
 * Plays the lessons that are shown on the map and checks when they start, that they can be passed,
 * and that the map is free afterwards. MapLessonGame wins levels up to the one a test needs, holds
 * back the map's own dialogs meanwhile, and then brings about the moment of a lesson with a dialog
 * or an event. A Pupil follows the steps, and expectFreeMap closes what is open and tries a dialog
 * of its own. Connection, level starts and stock decide whether a lesson is due; they are shared
 * by the whole game, so they must be set before that moment.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstdlib>

#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "flow/StateManager.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "flow/tutorial/TutorialEvent.h"
#include "flow/tutorial/TutorialView.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/social/tops/LeaderboardTopHelper.h"
#include "player/user/M3User.h"
#include "screens/map/StateDialogsHelper.h"
#include "services/device/InternetExtension.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/Walker.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::test {
namespace {

using flow::TutorialConstructor;
using flow::TutorialView;
using player::M3Repository;
using player::M3User;
using shell::ITutorialGate;
using testing::ElementsAre;
using testing::HasSubstr;

// The shipped leaderboard lesson has to be the one for this level, since the test that uses the
// number doesn't replace the lessons.
constexpr int LEADERBOARD_LEVEL = 17;

/// The map with real dialogs, and with the shipped lessons of the map.
struct MapLessonGame : MapGame {
    // Tests that go through every shipped lesson or are about the leaderboard pass the address of
    // a StandInProcess; the others leave it empty.
    explicit MapLessonGame(const std::string& server = {}, bool isTall = false)
        : MapGame(server, {.width = isTall ? 540 : 1152, .height = isTall ? 960 : 720}) {
        enableLessons();
        // A player who has begun his first bed isn't led to the farm.
        net::ApiConnector& connector = net::ApiConnector::getInstance();
        connector.call(make<farm::MethodUserAddResources>("farmStars", 1));
        connector.call(make<farm::MethodBuildStart>(
            std::nullopt, *farm::FarmGameConfig::instance().buildingInfo.getByTag("crop1", 0)));
        player().seconds(0.2);
    }

    /// Replaces the shipped lessons.
    static void useLessons(std::string_view records) {
        // Takes whole records, not just actions, so a test can choose type, level and step, or
        // load several lessons at once. The constructor starts after the parse to find them.
        config().tutorialConfig.parse(readJson(records).value());
        TutorialConstructor::getInstance().start();
    }

    /// Wins the levels before this one, and shows its map without any dialog.
    void reach(int level, int stars = 1) {
        // For reach(9) the levels up to 8 are won, so 9 is the next to play. The stars apply just
        // to the levels won in this call.
        winLevels(M3User::instance().findLastLevel(), level - 1, stars);
        // The variable isn't read again; it exists for its lifetime. While it lives, dialogs that
        // the map wants to add on entering are refused, so none of them gets in the way of a
        // lesson.
        const Hold refused = dialogs().lockAddDialogs();
        enter(match3::LocationManager::getInstance().getLocationFromLevel(level)->location);
        settle();
        player().seconds(1.5);
        // The tests look for a lesson right after they open the start dialog, so the dialog must
        // not be held back by a delay.
        screens::StateDialogsHelper::getInstance().levelStarter().removeStartDialogDelay();
        allowDialogs();
    }
    void openStartDialog(int level) {
        screens::StateDialogsHelper::getInstance().levelStarter().openGameStartDialog(level, map().location());
    }
    void closeDialogs() {
        dialogs().closeAll();
        // Closing takes some time, and a test that went on at once could still find the old window
        // there.
        player().seconds(0.6);
    }
    void announceBonusLocation(int location) {
        dialogs().createWindow(player::BONUS_LOCATION_OPEN_DIALOG,
                               make<player::BonusLocationOpenDialogParams>(
                                   match3::LocationManager::getInstance().getLocationById(location)));
        player().seconds(0.6);
    }
    /// Raises the event that the map raises after it has queued its dialogs.
    static void announceMap(const Value& data = {}) {
        M3Repository::getInstance().eventDispatcher().dispatchEvent(
            flow::TutorialEvent(flow::TutorialEvent::MAP_WINDOWS_ADDED, false, false, data));
    }
    /// Offers so many rewards that the end of the world's top is out of view.
    static void offerLeaderboardRewards() {
        std::string tasks;
        // The division is in whole numbers: place 1 is offered 600 coins, place 75 gets 8 and
        // place 100 gets 6. The comma goes in front of each task but the first, which keeps the
        // list valid JSON.
        for (const int place : {1, 3, 10, 20, 30, 40, 50, 75, 100}) {
            tasks += fmt::format(R"({0}{{"id": {1}, "need": {1}, "rewards": [{{"name": "coins", "count": {2}}}]}})",
                                 tasks.empty() ? "" : ",", place, 600 / place);
        }
        updateUser(R"({"leaderboardQuest": {"tasks": [)" + tasks + "]}}");
    }
    void setConnected(bool isConnected) {
        services::InternetExtension::getInstance()->manualAvaliable = isConnected;
        // The connector notices the change some time after the device reports it. Without the wait
        // a lesson might still be judged by the former state.
        waitUntil("the connector knows", [=] { return net::ApiConnector::getInstance().online() == isConnected; });
    }

    /// Quits, and goes through all that the map shows after the next start.
    void restart() {
        // Has to be read before quitting, while the map is still there.
        const int location = map().location()->location;
        quitAndStartAgain();
        // The repository may not exist yet while the game starts, so the pointer is tested before
        // the flag is read.
        waitUntil("the game has started again", [] {
            return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted &&
                   flow::StateManager::getInstance().isStateStarted();
        });
        enter(location);
        Walker(*this).clearMap();
    }

    /// Brings about the moment of a shipped lesson, also for a second time.
    void provoke(const player::TutorialData& lesson) {
        const std::string& type = lesson.stepData.tutorialType;
        // Set on each call, since the lesson or disturbance before may have left the opposite
        // state. The leaderboard's lesson needs a connection; the others are shown to work without
        // one.
        setConnected(type == "leaderboard");
        // Starting the constructor again lets a lesson come a second time in the same run of the
        // game.
        TutorialConstructor::getInstance().start();
        // The lessons on buying and the reminder depend on how many levels have been started.
        // Setting that number to the lesson's own period makes them due now.
        M3Repository::getInstance().sesionAttempt = lesson.stepData.replay;
        // A booster chosen in an earlier round would otherwise look like one that this lesson has
        // selected.
        M3Repository::getInstance().selectedStartBoosters.clear();
        if (type == "leaderboard") {
            // This lesson follows the win of its level, so the player has to stand one level
            // further. The others that carry a level are met in front of it.
            reach(lesson.level + 1);
            offerLeaderboardRewards();
            announceMap(Value::map({{"immidiately", true}}));
        } else if (type == "bonusLocationOpen") {
            // Three stars for each level open the bonus location. The step in the lesson's record
            // is used as the id of that location.
            reach(28, /*stars=*/3);
            announceBonusLocation(lesson.step);
            tap("PopupBonusLocOpen.ButtonOk");
        } else {
            reach(lesson.level);
            // The comparison turns into a count: 0 for the lesson on buying, which needs an empty
            // stock, and 1 for the other types. It must be set before the dialog opens, as that is
            // when the lesson is chosen.
            M3User::instance().boosters().setCount(lesson.stepData.actions[0].booster, type != "startBoosterBuy");
            openStartDialog(lesson.level);
        }
        waitUntil("the lesson begins", &ITutorialGate::isLessonRunning, 2);
    }

    /// Nothing of a lesson is left, and the player can open the menu.
    void expectFreeMap() {
        const TutorialView& view = TutorialView::getInstance();
        EXPECT_FALSE(ITutorialGate::isLessonRunning() || view.viewBlocker().isDrawn() || view.message().showed() ||
                     view.hand() || find("TutorialSkip") || find("TutorialArrow"));
        // Having no window is fine, but one that is open must take touches again, as a lesson can
        // switch them off.
        EXPECT_TRUE(!dialogs().currentWindow() || dialogs().currentWindow()->touchable);
        closeDialogs();
        // A lesson can keep other dialogs away. If that were still in force, this one would be
        // refused.
        dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
        EXPECT_TRUE(dialogs().isWindowOpened(shell::ALERT_DIALOG.id));
        closeDialogs();
    }
};

/// The shipped lessons of the map, in the order in which a player meets them.
std::vector<Ref<const player::TutorialData>> shippedMapLessons() {
    // Keeps the ids from 100 to 199, as the division drops the rest: 117 / 100 is 1.
    auto lessons = player::M3GameConfig::instance().tutorialConfig.listData();
    std::erase_if(lessons, [](const auto& lesson) { return lesson->id / 100 != 1; });
    // Levels are won in one direction, so lessons for lower levels have to come first. Those
    // without a level are placed at 28, the level at which provoke announces the bonus location.
    std::ranges::sort(lessons, {}, [](const auto& lesson) { return lesson->level > 0 ? lesson->level : 28; });
    return lessons;
}

std::vector<std::string> reportedMapSteps() {
    std::vector<std::string> steps;
    for (const Value& event : SdkCalls::namedEvents("Tutorial")) {
        steps.push_back(event["TutorialType"].asString());
    }
    return steps;
}

class MapLessonsShown : public testing::TestWithParam<bool> {};

TEST_P(MapLessonsShown, eachIsPassedByDoingWhatItShows) {
    // Declared before the game and therefore destroyed after it, so the server is there for as
    // long as the game may call it.
    const StandInProcess server;
    MapLessonGame game(server.url(), GetParam());
    for (const auto& lesson : shippedMapLessons()) {
        SCOPED_TRACE(lesson->id);
        Pupil pupil(game, fmt::format("{}-map-{}", GetParam() ? "tall" : "wide", lesson->id));
        game.provoke(*lesson);
        // Taken after provoke, which itself wins levels and sets the stock, so that the comparison
        // covers just the lesson.
        const auto belongings = Pupil::belongings();
        for (const player::TutorialActionsData& action : lesson->stepData.actions) {
            // Here an action without dialogData is not taken as a step of its own, so there is
            // nothing to wait for.
            if (action.dialogData) {
                ASSERT_TRUE(pupil.waitForStep());
                ASSERT_EQ(Pupil::currentAction(), &action);
                // A text that still contains this prefix would be a key shown in place of its
                // translation.
                EXPECT_THAT(game.textAt("tfMessage"), testing::Not(HasSubstr("tutorial_")));
                pupil.expectNothingCovered();
                pupil.act();
            }
        }
        ASSERT_FALSE(pupil.waitForStep());
        const std::string& type = lesson->stepData.tutorialType;
        // Works both ways: the lesson on a start booster must leave it selected, and the other
        // types must leave it unselected. The same goes for the shop, which stays open after the
        // lesson on buying. Both are checked before expectFreeMap closes the dialogs.
        EXPECT_EQ(M3Repository::getInstance().selectedStartBoosters.contains(lesson->stepData.actions[0].booster),
                  type == "startBooster");
        EXPECT_EQ(game.dialogs().isWindowOpened(player::BOOSTER_SHOP_DIALOG.id), type == "startBoosterBuy");
        game.expectFreeMap();
        EXPECT_EQ(Pupil::belongings(), belongings);
    }
}

INSTANTIATE_TEST_SUITE_P(, MapLessonsShown, testing::Bool(),
                         [](const auto& test) { return test.param ? "tall" : "wide"; });

// Printed as a number in the trace, from 0 for Skip to 5 for Restart.
enum class MapDisturbance { Skip, BackAndTurn, LoseConnection, Leave, LogInAgain, Restart };

void disturb(MapLessonGame& game, Pupil& pupil, MapDisturbance disturbance) {
    switch (disturbance) {
        case MapDisturbance::Skip:
            // Not every lesson has a skip button. Where there is none, the round goes on with the
            // lesson as it stands.
            game.tapIfPossible("TutorialSkip.ButtonSkip");
            break;
        case MapDisturbance::BackAndTurn:
            game.player().press(engine::Key::Escape);
            game.resize(540, 960);
            game.player().seconds(1);
            // Escape may have closed the dialog that the lesson belongs to, and the lesson with
            // it. The layout is checked just when a step is still there.
            if (pupil.waitForStep()) {
                pupil.expectNothingCovered();
            }
            break;
        case MapDisturbance::LoseConnection:
            game.setConnected(false);
            game.resize(540, 960);
            game.player().seconds(1);
            break;
        case MapDisturbance::Leave:
            game.leave();
            // Checked without waiting: the lesson must be over by the time the map has been left.
            EXPECT_FALSE(ITutorialGate::isLessonRunning());
            break;
        case MapDisturbance::LogInAgain:
            // Starts the constructor anew while a lesson is on show, so the running one must not
            // be left half alive.
            TutorialConstructor::getInstance().start();
            break;
        case MapDisturbance::Restart:
            game.restart();
            break;
    }
}

/// The leaderboard's second step; with EVERY_STEP=1 all steps of all lessons.
TEST(MapLessons, noDisturbanceLeavesThePlayerStuck) {
    using enum MapDisturbance;
    const StandInProcess server;
    MapLessonGame game(server.url());
    for (const auto& lesson : shippedMapLessons()) {
        for (size_t step = 0; step < lesson->stepData.actions.size(); ++step) {
            // Counting from 0, this takes the second action, so a lesson with a single action has
            // no round here unless EVERY_STEP is set.
            if (!std::getenv("EVERY_STEP") && step != 1) {
                continue;
            }
            for (const MapDisturbance disturbance : {Skip, BackAndTurn, LoseConnection, Leave, LogInAgain, Restart}) {
                SCOPED_TRACE(
                    fmt::format("lesson {}, step {}, disturbance {}", lesson->id, step, static_cast<int>(disturbance)));
                Pupil pupil(game);
                // Former rounds may have turned the window, and each round should begin from the
                // same layout.
                game.resize(1152, 720);
                game.provoke(*lesson);
                // Ends either at the chosen step, waited for but not acted on, or earlier if no
                // further step comes.
                for (size_t done = 0; pupil.waitForStep() && done < step; ++done) {
                    pupil.act();
                }
                disturb(game, pupil, disturbance);
                pupil.followLesson();
                game.expectFreeMap();
            }
        }
    }
}

TEST(MapLessons, theLeaderboardFollowsTheFirstWinOfItsLevelOnline) {
    const StandInProcess server;
    MapLessonGame game(server.url());
    game.reach(LEADERBOARD_LEVEL);
    // Plays the level with the given stars, then asks whether a lesson wants the map to be shown
    // next.
    const auto isDueAfter = [&](int level, int stars) {
        game.play(level, stars);
        return TutorialConstructor::getInstance().needsMapAfterLevel();
    };
    // A win of the level before changes nothing; one star at the right level is enough.
    EXPECT_FALSE(isDueAfter(LEADERBOARD_LEVEL - 1, 2));
    EXPECT_TRUE(isDueAfter(LEADERBOARD_LEVEL, 1));
    game.setConnected(false);
    // Without a connection the announcement starts nothing, but the lesson isn't used up: the same
    // call further down leads to it.
    game.announceMap();
    EXPECT_FALSE(ITutorialGate::isLessonRunning());

    // It starts when the first dialog has closed, and drops the second.
    game.setConnected(true);
    game.offerLeaderboardRewards();
    game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
    game.dialogs().createWindow(player::LAST_LOCATION_DIALOG);
    game.announceMap();
    // The alert is still open, so the lesson has to wait although its moment has come.
    EXPECT_FALSE(ITutorialGate::isLessonRunning());
    game.dialogs().closeWindow(shell::ALERT_DIALOG.id);
    game.waitUntil("the lesson begins", &ITutorialGate::isLessonRunning, 2);
    EXPECT_FALSE(game.dialogs().hasWindow(player::LAST_LOCATION_DIALOG.id));

    Pupil pupil(game);
    ASSERT_TRUE(pupil.waitForStep());
    pupil.act();
    // The second step must be on show before the skip, otherwise its line would be absent from the
    // report below.
    game.player().seconds(0.8);
    game.tap("TutorialSkip.ButtonSkip");
    // The first step is reported as begun and done, the second as begun only, and the skip takes
    // the place of its end.
    EXPECT_THAT(reportedMapSteps(), ElementsAre("leaderboard_step_0_MapStart", "leaderboard_step_1_Button",
                                                "leaderboard_step_1_Button_Done", "leaderboard_step_2_Reward",
                                                "leaderboard_step_0_MapSkip"));
    // A skipped lesson counts as shown, so a further announcement must leave the map free.
    game.announceMap();
    game.expectFreeMap();

    // Playing the level again without a star doesn't make the lesson due once more.
    EXPECT_FALSE(isDueAfter(LEADERBOARD_LEVEL, 0));
}

TEST(MapLessons, theLeaderboardWaitsForTheNextMapAfterTheLastLevelOfALocation) {
    const StandInProcess server;
    MapLessonGame game(server.url());
    // The lesson is put at level 30, the last one of location 2, so that winning it also completes
    // the location and the player moves on to location 3.
    game.useLessons(R"([{"enable": 1, "level": 30, "data": {"tutorialType": "leaderboard", "skip": true, "actions": [
        {"actionType": "actionLeaderboardStart", "dialogData": {"show": true}}]}}])");
    game.reach(30);
    game.setConnected(true);
    game.play(30, 1);
    game.enter(2);
    game.waitUntil("the location is complete",
                   [&] { return game.dialogs().isWindowOpened(player::LOCATION_COMPLETE_DIALOG.id); });
    game.player().seconds(1);
    game.tap("PopupCanvas.ButtonClose");
    game.waitFor("GetEventTemplate");  // the chests on the way here hold the map until they are claimed
    game.closeDialogs();
    game.waitForMap(3);
    // The new map may bring dialogs of its own, and the lesson waits while one is open. So each
    // look at the condition first closes what has come up.
    game.waitUntil("the lesson begins", [&] {
        if (game.dialogs().currentWindow()) {
            game.closeDialogs();
        }
        return ITutorialGate::isLessonRunning();
    });
    EXPECT_EQ(game.map().location()->location, 3);
}

TEST(MapLessons, aStartBoosterIsTaughtBeforeTheFirstAttemptOnly) {
    MapLessonGame game;
    game.reach(9);
    // Closes the former dialog first and passes no time after opening the new one, so the result
    // is what the opening itself has caused.
    const auto startsIn = [&](int level) {
        game.closeDialogs();
        game.openStartDialog(level);
        return ITutorialGate::isLessonRunning();
    };
    // The conditions are tried one after another: the wrong level, then the right level with an
    // empty stock, then both as they should be.
    EXPECT_FALSE(startsIn(8));
    M3User::instance().boosters().setCount("makeSuper", 0);
    EXPECT_FALSE(startsIn(9));
    M3User::instance().boosters().setCount("makeSuper", 2);
    ASSERT_TRUE(startsIn(9));
    // During the lesson the dialog beneath it takes no touches; expectFreeMap later checks that
    // none is left in this state.
    EXPECT_FALSE(game.dialogs().currentWindow()->touchable);

    // The dialog closes before the first action.
    game.closeDialogs();
    game.player().seconds(1);
    game.expectFreeMap();
    // The lesson was broken off, but it has begun once and doesn't come back when the dialog is
    // opened again.
    EXPECT_FALSE(startsIn(9));

    game.play(9, 0);
    // Starting the constructor again would allow the lesson a second time, so now it is the
    // attempt in the level's record that has to prevent it.
    M3User::instance().findLevel(9)->attempts = 1;
    TutorialConstructor::getInstance().start();
    EXPECT_FALSE(startsIn(9));
}

TEST(MapLessons, theStartBoosterOfALessonIsLent) {
    MapLessonGame game;
    for (const auto& lesson : shippedMapLessons()) {
        if (lesson->stepData.tutorialType != "startBooster") {
            continue;
        }
        const std::string& booster = lesson->stepData.actions[0].booster;
        SCOPED_TRACE(booster);
        game.provoke(*lesson);
        // Taken before the booster is picked, to be compared once the level has been started with
        // it.
        const auto belongings = Pupil::belongings();
        ASSERT_TRUE(Pupil(game).waitForStep());
        // The hand points at what the player should tap, which puts the booster into his choice.
        game.tapAt(flow::TutorialView::getInstance().hand()->point);
        game.tapAgain();  // which doesn't put it back
        Pupil(game).followLesson();
        game.tap("ButtonPlay_center");
        game.waitUntil("the level is loaded", [] { return LevelPlayer::state(); });
        LevelPlayer level(game);
        ASSERT_TRUE(level.waitForBoard());
        // The lent booster is listed under its name with an ending, such as makeSuper_video, and
        // the player's own stock stays as it was.
        EXPECT_TRUE(M3Repository::getInstance().selectedStartBoosters.contains(booster + "_video"));
        EXPECT_EQ(Pupil::belongings(), belongings);
        // Back to a map, since provoke needs one for the next lesson.
        game.enter(1);
    }
}

TEST(MapLessons, buyingAndTheReminderComeOnceInTheirPeriod) {
    MapLessonGame game;
    game.reach(10);
    // Both lessons are for level 10 and the same booster. The rows with no stock are about buying
    // with a period of 3, those with one in stock about the reminder with a period of 2.
    game.useLessons(R"([
        {"enable": 1, "level": 10, "data": {"tutorialType": "startBoosterBuy", "replay": 3,
            "actions": [{"actionType": "actionStartBoosterBuy", "booster": "makeSuper"}]}},
        {"enable": 1, "level": 10, "data": {"tutorialType": "startBoosterReminder", "replay": 2,
            "actions": [{"actionType": "actionStartBoosterReminder", "booster": "makeSuper"}]}}])");
    player::BuyBoostersController& lastTimes = player::BuyBoostersController::getInstance();
    // In these rows a lesson starts when the level starts since the purchase or last use are a
    // multiple of its period, but not 0. Buying at 7 after 4 makes 3 and starts; 6 after 4 makes 2
    // and doesn't. The reminder at 11 after 7 makes 4 and starts; 10 after 7 makes 3 and doesn't.
    // A repeated row starts nothing, so the order of the rows matters.
    const struct {
        int levelStarts, level, stock, boughtAt, usedAt;
        bool starts;
    } cases[] = {
        {0, 10, 0, 0, 0, false}, {2, 10, 0, 0, 0, false},  {3, 9, 0, 0, 0, false},  {3, 10, 0, 0, 0, true},
        {3, 10, 0, 0, 0, false}, {6, 10, 0, 4, 0, false},  {7, 10, 0, 4, 0, true},  {10, 10, 1, 4, 7, false},
        {11, 10, 1, 4, 7, true}, {11, 10, 1, 4, 7, false}, {13, 10, 1, 4, 7, true},
    };
    for (const auto& each : cases) {
        // Traces the index of the row: the loop variable is a reference into the array, so
        // subtracting the array's start gives 0 for the first row.
        SCOPED_TRACE(&each - cases);
        M3Repository::getInstance().sesionAttempt = each.levelStarts;
        M3User::instance().boosters().setCount("makeSuper", each.stock);
        lastTimes.buyedBoosters["makeSuper"] = each.boughtAt;
        lastTimes.usedStartBoosters["makeSuper"] = each.usedAt;
        game.openStartDialog(each.level);
        EXPECT_EQ(ITutorialGate::isLessonRunning(), each.starts);
        game.player().seconds(0.1);
        // The lesson on buying is over by itself within this tenth of a second, while the reminder
        // stays until the dialog is closed.
        EXPECT_EQ(ITutorialGate::isLessonRunning(), each.starts && each.stock > 0);
        game.closeDialogs();
    }
}

TEST(MapLessons, theBonusLocationKeepsOtherDialogsAwayUntilItsButtonIsTapped) {
    MapLessonGame game;
    game.reach(28, /*stars=*/3);
    // The announcement of location 3 is closed without its button and brings no lesson.
    game.announceBonusLocation(3);
    game.closeDialogs();
    EXPECT_FALSE(ITutorialGate::isLessonRunning());

    game.announceBonusLocation(2);
    game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
    // The alert wasn't queued for later but refused, as hasWindow doesn't find it at all.
    EXPECT_FALSE(game.dialogs().hasWindow(shell::ALERT_DIALOG.id));
    game.tap("PopupBonusLocOpen.ButtonOk");
    // A hasty second tap while the dialog is closing must neither start the lesson twice nor end
    // it.
    game.tapAgain(0.6);
    game.waitUntil("the lesson begins", &ITutorialGate::isLessonRunning, 2);
    ASSERT_TRUE(Pupil(game).waitForStep());
    const flow::TutorialViewBlocker& overlay = TutorialView::getInstance().viewBlocker();
    ASSERT_EQ(overlay.targets().size(), 2U);
    // The targets are kept in the overlay's own coordinates, so the centre is converted before the
    // tap. The first target is the button of the map's menu, as the next line shows.
    game.tapAt(overlay.localToGlobal(overlay.targets().front().center()));
    EXPECT_TRUE(game.dialogs().isWindowOpened(player::MAP_MENU_DIALOG.id));
    game.expectFreeMap();
}

TEST(MapLessons, theBonusLocationIsShownBeforeItsFinishedEpisodeIsLeft) {
    MapLessonGame game;
    M3User::instance().showStoryline = false;
    // Levels 16 to 29 get two stars each, 28 together, so three for level 30 make 31 and pass the
    // limit just as the location is finished.
    game.reach(16);
    game.reach(30, /*stars=*/2);
    game.play(30, 3);  // the bonus location opens at 30 stars
    game.enter(2);
    game.tap("LocationCompleteTemplate.ButtonOk");
    game.tap("PopupBonusLocOpen.ButtonOk");
    game.waitUntil("the lesson begins", &ITutorialGate::isLessonRunning, 2);
    ASSERT_TRUE(Pupil(game).waitForStep());
    EXPECT_EQ(Pupil::currentAction()->actionType, "actionBonusLocationOpen");
    game.tap("TutorialSkip.ButtonSkip");
    // The way to the next location was put off for the lesson and has to go on by itself after the
    // skip.
    game.waitForMap(3);
}

TEST(MapLessons, theBonusLocationGivesWayToALessonThatHasBegunBehindItsDialog) {
    MapLessonGame game;
    game.reach(28, /*stars=*/3);
    // Two lessons compete: one waits for the button of the bonus location's dialog, the other can
    // begin while that dialog is still open.
    game.useLessons(R"([
        {"enable": 1, "step": 2, "data": {"tutorialType": "bonusLocationOpen", "actions": [
            {"actionType": "actionBonusLocationOpen"}]}},
        {"enable": 1, "level": 5, "data": {"tutorialType": "metaConversion", "skip": true, "actions": [
            {"actionType": "actionMetaConversion", "buildingData": {"name": "bench_slot"}}]}}])");
    game.announceBonusLocation(2);
    // This event sets off the second lesson behind the dialog. The tap on the button that follows
    // must not replace it.
    M3Repository::getInstance().eventDispatcher().dispatchEvent(
        flow::TutorialEvent(flow::TutorialEvent::DISABLE_SHOW_START_DIALOG));
    game.tap("PopupBonusLocOpen.ButtonOk");
    ASSERT_TRUE(Pupil(game).waitForStep());
    EXPECT_EQ(Pupil::currentAction()->actionType, "actionMetaConversion");
    game.tap("TutorialSkip.ButtonSkip");
    game.expectFreeMap();
}

TEST(MapLessons, aCookbookActionShowsItsMessageWithTheTextOfGroupZero) {
    MapLessonGame game;
    game.reach(9);
    // The record belongs to test group 1, yet the message has to be found and shown as readable
    // text.
    game.useLessons(R"([{"enable": 1, "level": 9, "testAB": 1, "data": {"tutorialType": "startBooster", "actions": [
        {"actionType": "actionCookbook", "booster": "makeSuper",
         "dialogData": {"show": true, "drawBlocker": true, "buttonCallback": "closeDialog"}}]}}])");
    game.openStartDialog(9);
    Pupil pupil(game);
    ASSERT_TRUE(pupil.waitForStep());
    EXPECT_THAT(game.textAt("tfMessage"), HasSubstr("super bonus"));
    EXPECT_EQ(pupil.followLesson(), 1);
    game.expectFreeMap();
}

TEST(MapLessons, brokenDataAndMissingTargetsLeaveTheMapFree) {
    // Pairs the inside of a lesson's data with a text that the logged errors must contain.
    const struct {
        const char* data;
        const char* error;
    } cases[] = {
        {R"("tutorialType": "startBoosterBuy", "replay": 1)", "is left out"},
        {R"("tutorialType": "startBoosterReminder", "actions": [{"booster": "makeSuper"}])", "is left out"},
        {R"("tutorialType": "startBooster")", ""},
        {R"("tutorialType": "startBooster", "actions": [{"actionType": "actionClick", "booster": "makeSuper"}])", ""},
        {R"("tutorialType": "startBooster",
            "actions": [{"actionType": "actionStartBooster", "booster": "makeIceCream"}])",  // still locked
         ""},
        {R"("tutorialType": "startBooster", "actions": [{"actionType": "actionLeaderboardInfo", "booster": "makeSuper"},
            {"actionType": "actionLeaderboardReward"}])",
         ""},
    };
    MapLessonGame game;
    game.reach(9);
    // The first case has a period of 1, so with one level start it would be due, and it is its
    // missing actions that keep it from running.
    M3Repository::getInstance().sesionAttempt = 1;
    for (const auto& [data, error] : cases) {
        SCOPED_TRACE(data);
        // Among the braces in a row, {{ prints one and the {} between them takes the data, so a
        // case is written without its outer braces.
        game.useLessons(fmt::format(R"([{{"enable": 1, "level": 9, "data": {{{}}}}}])", data));
        game.openStartDialog(9);
        // Some of the cases name targets that the start dialog doesn't have. The time lets such a
        // lesson give up before the log and the map are checked.
        game.player().seconds(1.1);
        EXPECT_THAT(game.log.takeErrors(), HasSubstr(error));
        game.expectFreeMap();
    }
}

}  // namespace
}  // namespace game::test
