#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>

#include "match3/board/LevelCounter.h"
#include "match3/board/QuestEvent.h"
#include "player/M3Repository.h"
#include "player/events/GameEventsManager.h"
#include "player/events/M3EventsGoalProgress.h"
#include "player/triggers/TriggerManager.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/ShopServer.h"
#include "tests/player/time/TimeZone.h"

namespace game::player {
namespace {

using match3::QuestEvent;
using test::json;

constexpr int NOW = static_cast<int>(test::HeadlessPlayer::START_TIME_MS / 1000);  // Friday noon
constexpr int HOUR = 3600;
constexpr int DAY = 24 * HOUR;

class GameEventsManagerTest : public testing::Test {
protected:
    /// Each definition takes 1 coin to start and gives 100 at its finish, unless it has a reward of its own.
    void start(const char* definitions) {
        Value list = json(definitions);
        for (Value& definition : list.editItems()) {
            if (!definition.has("reward")) {
                definition.set("reward", json(R"({"start": [{"items": [{"item": "coins", "q": -1}]}],
                                                  "finish": [{"items": [{"item": "coins", "q": 100}]}]})"));
            }
            if (!definition.has("goal")) {
                definition.set("goal", json(R"([{"type": "m3field", "name": "red", "value": 30}])"));
            }
        }
        game.emplace(
            server.serving({.config = Value::map({{"events", list}, {"defaultRewardLevel", nullptr}}).toText()}));
        game->player().frames(10);
    }
    /// Lets time pass, the last of it with frames.
    void wait(double seconds = 0) {
        game->skipTime(seconds);
        game->player().seconds(1.2);
    }
    void tell(const char* type, const Value& data = {}) {
        M3Repository::getInstance().dispatchEvent(QuestEvent(type, data));
        game->player().frames(5);
    }
    static Ref<match3::LevelCounter> counterOfRed(int red) {
        const auto counter = make<match3::LevelCounter>();
        counter->setCounterValue("red", red);
        return counter;
    }
    void winWithRed(int level, int red) {
        M3Repository::getInstance().currentLevel = level;
        tell(QuestEvent::PROGRESS_WON, counterOfRed(red));
    }
    static GameEventsManager& manager() { return User::instance().events(); }
    static UserGameEvent& event(const char* name = "e") { return *manager().getEvent(name); }
    static int coins() { return User::instance().currency().coins; }

    test::ShopServer server;
    std::optional<test::HeadlessPlayer> game;
};

TEST_F(GameEventsManagerTest, ACompletedEventKeepsItsRewardPastItsEnd) {
    start(R"([{"name": "e", "duration": 3600, "cooldown": 9999, "params": {"multiplier": 2}}])");
    game->win(1);
    server.connect(*game);
    winWithRed(2, 10);
    game->player().seconds(4.5);
    EXPECT_EQ(server.lastParams("event.progress")["counters"], json("[20]"));
    winWithRed(1, 10);
    game->player().seconds(4.5);
    EXPECT_EQ(server.lastParams("event.progress")["counters"], json("[30]"));

    game->restart(2 * HOUR);
    wait();
    ASSERT_EQ(manager().getCompletedEvents().size(), 1U);
    event().sendComplete();
    event().sendComplete();
    wait();
    game->restart();
    EXPECT_TRUE(manager().checkTaskFinished("e", "completed"));
    EXPECT_EQ(coins(), 599);
}

TEST_F(GameEventsManagerTest, AnEventFailsAtItsEndAndComesBackAfterEachCooldown) {
    start(R"([{"name": "e", "duration": 100, "cooldown": 50}, {"name": "endless"},
              {"name": "kept", "duration": 100, "cooldown": 50, "params": {"keepCounters": true}}])");
    EXPECT_EQ(manager().getActiveEvents().front()->name(), "endless");
    for (int run = 1; run <= 3; ++run) {
        SCOPED_TRACE(run);
        EXPECT_EQ(coins(), 499 - 2 * run);
        winWithRed(1, 5);
        EXPECT_EQ(event().countCurrent(), 5);
        EXPECT_EQ(event("kept").countCurrent(), 5 * run);
        wait(90);
        EXPECT_FALSE(event().finished());
        wait(10);
        EXPECT_TRUE(manager().checkTaskFinished("e", "failed"));
        wait(50);
        EXPECT_FALSE(event().finished());
    }
    EXPECT_FALSE(event("endless").finished());
}

TEST_F(GameEventsManagerTest, AnEventFromAClockThatWasAheadEndsAndComesBackInTime) {
    start(R"([{"name": "e", "duration": 3600, "cooldown": 50}])");
    wait(400.0 * DAY);  // it has ended, and begins again
    ASSERT_GT(event().endTime(), NOW + 400 * DAY);
    game->restart(-400.0 * DAY);
    wait();
    EXPECT_NEAR(event().endTime(), NOW + HOUR, 10);
    game->restart(HOUR - 100);
    EXPECT_NEAR(event().endTime(), NOW + HOUR, 10);
    wait(100);
    EXPECT_TRUE(manager().checkTaskFinished("e", "failed"));
}

TEST_F(GameEventsManagerTest, AnEventThatEndedWhileTheClockWasAheadGoesOn) {
    start(R"([{"name": "e", "duration": 3600, "cooldown": 99999}])");
    winWithRed(1, 5);
    wait(DAY);
    ASSERT_TRUE(manager().checkTaskFinished("e", "failed"));
    wait(-DAY);
    EXPECT_TRUE(event().isActive());
    game->restart();
    EXPECT_TRUE(event().isActive());
    EXPECT_EQ(event().countCurrent(), 5);
}

TEST_F(GameEventsManagerTest, AClockThatFallsBackReopensNoEventOfThePast) {
    start(R"([{"name": "e", "duration": 3600, "cooldown": 99999}])");
    wait(HOUR + 100);
    ASSERT_TRUE(manager().checkTaskFinished("e", "failed"));
    wait(-30 * DAY);
    EXPECT_TRUE(manager().checkTaskFinished("e", "failed"));
}

TEST_F(GameEventsManagerTest, AnEventThatMayBeginAgainAtOnceIsPaidForOnceInEachRun) {
    start(R"([{"name": "e", "duration": 100}])");
    for (int run = 1; run <= 3; ++run) {
        EXPECT_EQ(coins(), 500 - run);
        wait(101);
        wait();
    }
}

TEST_F(GameEventsManagerTest, StartsOnlyWithinItsDatesAndItsDaysWindow) {
    start(R"([{"name": "e", "duration": 86400, "requirements": [{"type": "dayofweek", "value": 5}]},
              {"name": "anyHour", "duration": 86400, "requirements": [{"type": "dayofweek", "values": [5]}]},
              {"name": "overSinceOne", "duration": 3600, "requirements": [{"type": "dayofweek", "value": 5}]},
              {"name": "past", "dateEnd": 1614945000}, {"name": "soon", "dateBegin": 1614945700}])");
    wait();
    EXPECT_EQ(event().endTime(), NOW + 12 * HOUR);
    EXPECT_NEAR(event("anyHour").endTime(), NOW + DAY, 1);
    EXPECT_EQ(manager().getAllTasks().size(), 2U);
    wait(100);
    EXPECT_TRUE(manager().getEvent("soon"));
    EXPECT_EQ(coins(), 497);
}

TEST_F(GameEventsManagerTest, ATriggerStartsItsEventOnce) {
    start(R"([{"name": "e", "duration": 10, "trigger": {"event": "levelReward", "value": 3}},
              {"name": "anyValue", "trigger": {"event": "levelReward"}}])");
    const auto fireTwice = [&](const char* value) {
        TriggerManager::getInstance().dispatchTrigger("levelReward", value);
        TriggerManager::getInstance().dispatchTrigger("levelReward", value);
        wait();
    };
    wait();
    EXPECT_EQ(coins(), 500);
    fireTwice("2");
    EXPECT_TRUE(manager().getEvent("anyValue") && !manager().getEvent("e"));
    fireTwice("3");
    wait(20);
    fireTwice("3");
    EXPECT_TRUE(event().finished());
    EXPECT_EQ(coins(), 498);
}

TEST_F(GameEventsManagerTest, ListsTheWeeklyEventsThatAreComing) {
    start(R"([{"name": "monday", "requirements": [{"type": "dayofweek", "value": 1}]},
              {"name": "sunday", "requirements": [{"type": "dayofweek", "value": 7}, {"type": "m3level", "value": 9}]},
              {"name": "week4", "requirements": [{"type": "dayofweek", "value": 2}, {"type": "weekNumberMod4", "value": 4}]},
              {"name": "never", "requirements": [{"type": "dayofweek", "value": 8}]},
              {"name": "ended", "dateEnd": 1615000000, "requirements": [{"type": "dayofweek", "value": 1}]},
              {"name": "broken", "requirements": [{"type": "dayofweek", "value": 1}],
               "reward": {"start": [{"items": [{"item": "nonsense", "q": -1}]}]}},
              {"name": "running", "requirements": [{"type": "dayofweek", "value": 5}]}, {"name": "daily"}])");
    const auto coming = [](int latest, bool checkRequirements, size_t limit) {
        std::string text;
        for (const Ref<GameEventData>& definition : manager().getComingSoonEvents(latest, checkRequirements, limit)) {
            text += fmt::format("{} {}, ", definition->name, (definition->nextStartTime - NOW + 12 * HOUR) / DAY);
        }
        return text;
    };
    EXPECT_EQ(coming(0, false, 0), "sunday 2, monday 3, week4 11, never 60, ");
    EXPECT_EQ(coming(NOW + 3 * DAY, true, 0), "monday 3, ");
    EXPECT_EQ(coming(0, false, 1), "sunday 2, ");
}

TEST_F(GameEventsManagerTest, AWeekdaysEventLastsFromMidnightToMidnightInTheDevicesZone) {
    for (const auto& [zone, hoursToSaturday] : {std::pair("<+10>-10", 2), std::pair("<-08>8", 20)}) {
        SCOPED_TRACE(zone);
        const test::TimeZone timeZone(zone);
        start(R"([{"name": "e", "duration": 86400, "requirements": [{"type": "dayofweek", "value": 6}]}])");
        const GameEventsManager::Definitions coming = manager().getComingSoonEvents(0, false);
        ASSERT_EQ(coming.size(), 1U);
        EXPECT_EQ(coming[0]->nextStartTime, NOW + hoursToSaturday * HOUR);
        wait(23 * HOUR);
        ASSERT_TRUE(manager().getEvent("e"));
        EXPECT_EQ(event().endTime(), NOW + (hoursToSaturday + 24) * HOUR);
    }
}

TEST_F(GameEventsManagerTest, AnEventIsNewUntilThePlayerHasSeenIt) {
    start(R"([{"name": "e", "duration": 10}])");
    EXPECT_TRUE(event().isNew);
    manager().updateLastSeenUserEventId(event().id());
    game->restart();
    EXPECT_FALSE(manager().checkNewEvents(false));
    wait(20);
    wait();
    EXPECT_TRUE(manager().checkNewEvents(false)) << "the next run";
}

TEST_F(GameEventsManagerTest, EachRunOfAnEventIsAnnouncedOnce) {
    start(R"([{"name": "e", "duration": 86400}, {"name": "almostOver", "duration": 60},
              {"name": "silent", "duration": 86400, "params": {"silent": true}}])");
    EXPECT_EQ(manager().takeUnannounced(), manager().getEvent("e"));
    game->restart();
    EXPECT_EQ(manager().takeUnannounced(), nullptr);
    wait(DAY + 1);
    wait();
    EXPECT_EQ(manager().takeUnannounced(), manager().getEvent("e"));
}

TEST_F(GameEventsManagerTest, ATournamentIsStartedByTheServerAndRewardedByPlace) {
    start(R"([{"name": "solo", "params": {"tournamentEvent": "e"}},
              {"name": "e", "type": "tournament_score", "duration": 100, "cooldown": 999999,
               "requirements": [{"type": "dayofweek", "value": 6}], "goal": [{"type": "m3field", "name": "red"}],
               "reward": {"finish": [{"compare": "rewardPlace", "items": [
                   {"item": "coins", "q": 600, "min": 1, "max": 1}, {"item": "coins", "q": 300, "min": 2, "max": 3}]}]}}])");
    wait();
    EXPECT_TRUE(manager().getAllTasks().empty()) << "no training for a tournament that can't come";
    EXPECT_TRUE(manager().getComingSoonEvents(0, false).empty());

    server.silentOn = "event.start";
    server.connect(*game);
    wait();
    winWithRed(1, 7);
    wait();
    server.disconnect(*game);
    const auto tries = server.count("event.start");
    server.script["event.start"] = {R"({"response": {"events": [
        {"name": "e", "lbId": "cup", "startTime": 1614988800, "endTime": 1614988900, "counters": [7]}]}})"};
    server.connect(*game);
    wait();
    ASSERT_EQ(server.count("event.start"), tries + 1) << "a start that has failed is tried again";
    const Value asked = server.lastParams("event.start");
    EXPECT_EQ(Value::list({Value(asked["startTime"]), Value(asked["endTime"]), Value(asked["counters"])}),
              json("[1614988800, 1614988900, [7]]"));
    EXPECT_FALSE(event().isActive());
    winWithRed(1, 2);
    EXPECT_EQ(event().countCurrent(), 9) << "the training goes on until the tournament begins";

    game->states.state.name = shell::StateIds::LEVEL;
    wait(DAY);
    EXPECT_FALSE(event().completed());
    game->states.state.name = shell::StateIds::MAP;
    wait();
    event().updateLeaderboardData(
        json(R"({"leaderboard": [{"socialId": "x", "rewardPlace": 1}, {"socialId": "me", "rewardPlace": 3}]})"), "me");
    event().sendComplete();
    wait();
    EXPECT_EQ(coins(), 799);
}

TEST_F(GameEventsManagerTest, TheServerPaysForATournamentWhoseLeaderboardWasNotRead) {
    start(R"([{"name": "e", "type": "tournament_location", "requirements": [{"type": "dayofweek", "value": 6}]}])");
    server.connect(*game);
    User::instance().updateData(json(R"({"events": [{"name": "e", "endTime": 1, "counters": [7]}]})"));
    wait();
    ASSERT_TRUE(event().completed());
    server.script["event.complete"] = {R"({"response": {"currency": {"coins": 900}, "events": [
        {"name": "e", "isFinished": true, "status": "completed"}]}})"};
    event().sendComplete();
    wait();
    EXPECT_EQ(coins(), 900);
    game->restart();
    EXPECT_TRUE(manager().checkTaskFinished("e")) << "offline too";
}

TEST_F(GameEventsManagerTest, CountsTheLevelsOfAnEventsLocation) {
    const std::pair<const char*, int> levelsLeftAfterLoss[] = {
        {"", 3}, {R"(, "loseRollback": 2)", 1}, {R"(, "loseRollback": 9)", 0}, {R"(, "isZeroDeathLevel": 1)", 0}};
    for (const auto& [rule, left] : levelsLeftAfterLoss) {
        SCOPED_TRACE(rule);
        start(fmt::format(R"([{{"name": "e", "type": "location", "duration": 100, "cooldown": 100,
            "params": {{"location": 2001 {}}}, "goal": [{{"type": "m3location", "value": 10}}]}}])",
                          rule)
                  .c_str());
        for (const int level : {200101, 200101, 2, 200102, 200105, 200103}) {
            winWithRed(level, 0);
        }
        EXPECT_EQ(event().getLocationCurrentLevelIndex(), 3);
        M3Repository::getInstance().currentLevel = 200104;
        tell(QuestEvent::FAIL_LEVEL);
        EXPECT_EQ(event().getLocationCurrentLevelIndex(), left);
        EXPECT_EQ(event().getLocationLevelResult(3), UserGameEvent::LevelResult::Lost);
    }
    game->states.state.name = shell::StateIds::LEVEL;
    wait(100);
    EXPECT_TRUE(manager().getLocationEventByLocationId(2001, true)) << "the level in progress may still count";
    game->states.state.name = shell::StateIds::MAP;
    wait();
    EXPECT_FALSE(manager().getLocationEventByLocationId(2001, true));
}

TEST_F(GameEventsManagerTest, CountsStarsFirstWinsAndAttempts) {
    start(R"([{"name": "e", "goal": [{"type": "m3stars", "value": 99}, {"type": "m3level", "value": 99},
                                     {"type": "m3levelattempt", "value": 99}]}])");
    const std::pair<const char*, const char*> wins[] = {
        {R"({"newStars": 2, "winAttempt": 1, "level": 5, "firstWin": true})", "[2, 1, 10]"},
        {R"({"newStars": 1, "winAttempt": 0, "level": 5, "firstWin": false})", "[3, 1, 10]"},
        {R"({"newStars": 3, "winAttempt": 3, "level": 100000, "firstWin": true})", "[6, 1, 15]"},
        {R"({"newStars": 0, "winAttempt": 12, "level": 6, "firstWin": true})", "[6, 2, 18]"}};
    for (const auto& [win, counters] : wins) {
        tell(QuestEvent::LEVEL_WIN_STARS_RECEIVE, json(win));
        EXPECT_EQ(event().getCountersData(), json(counters)) << win;
    }
}

TEST_F(GameEventsManagerTest, TellsTheDialogsWhatALevelBrings) {
    start(R"([{"name": "e"}, {"name": "double", "params": {"multiplier": 2}}])");
    M3Repository::getInstance().currentLevel = 1;
    Ref<M3EventsGoalProgress> progress;
    M3Repository::getInstance().addEventListener(QuestEvent::PROGRESS_CALCULATE_RESPONSE,
                                                 events::Listener::closure(&manager(), [&](events::Event& answer) {
                                                     progress = answer.data().asObject<M3EventsGoalProgress>();
                                                 }));
    tell(QuestEvent::PROGRESS_CALCULATE_REQUEST);
    EXPECT_TRUE(progress->isEmpty());

    const Ref<match3::LevelCounter> level = counterOfRed(4);
    tell(QuestEvent::PROGRESS_CALCULATE_REQUEST, level);
    EXPECT_TRUE(progress->isEmpty()) << "the player hasn't heard of the events yet";

    manager().updateLastSeenUserEventId(std::max(event().id(), manager().getEvent("double")->id()));
    tell(QuestEvent::PROGRESS_CALCULATE_REQUEST, level);
    ASSERT_EQ(progress->goals().size(), 1U);
    EXPECT_EQ(progress->getGoalCountByName("red"), 12);
    EXPECT_EQ(progress->goals().front().events.front()->name(), "e");
    EXPECT_EQ(event().countCurrent(), 0);

    tell(QuestEvent::PROGRESS_WON, level);
    level->setCounterValue("red", 5);
    tell(QuestEvent::PROGRESS_WON, level);
    tell(QuestEvent::PROGRESS_CALCULATE_REQUEST);
    EXPECT_EQ(event().countCurrent(), 5);
    EXPECT_EQ(progress->getGoalCountByName("red"), 3);
}

TEST_F(GameEventsManagerTest, AnEventWithoutGoalsHasNoLevels) {
    start(R"([{"name": "e", "type": "location", "goal": []}])");
    EXPECT_EQ(event().getLocationCurrentLevelIndex(), 0);
    EXPECT_EQ(event().getLocationLevelsCount(), 0);
}

}  // namespace

}  // namespace game::player
