#include <gtest/gtest.h>

#include "player/M3Repository.h"
#include "player/analytics/session/AmplitudeErrorParams.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingItemManager.h"
#include "shell/BasePreloaderEvent.h"
#include "tests/player/analytics/TrackedPlayer.h"

namespace game::player {

namespace {

using shell::BasePreloaderEvent;
using test::json;
using test::SdkCalls;

struct SessionManagerTest : testing::Test, test::TrackedPlayer {
    SessionManagerTest()
        : TrackedPlayer({.user = R"({"currency": {"coins": 70}, "boosters": {"wand": 1, "paw": 2, "move": 3}})"}) {
        // Landscape is set before the session starts, so no portrait time counts until a test
        // turns the screen.
        resize(800, 600);
        SessionManager::getInstance().startSession();
    }

    static void resize(int width, int height) { M3Repository::getInstance().resizer()->resize(width, height); }
    static Value lastEnd() { return SdkCalls::namedEvents("End Session").at(0); }
    void startAgain(double secondsAway = 0) {
        restart(secondsAway);
        SessionManager::getInstance().startSession();
    }
};

TEST_F(SessionManagerTest, ReportsItsStartAndItsEndWithoutThePauses) {
    EXPECT_EQ(SdkCalls::namedEvents("Start Session"),
              ValueList{json(R"({"BundleVersion": 1, "SessionNum": 1, "Coins": 70, "Wands": 1, "Paws": 2, "Move": 3,
                                 "Lives": "5", "Location": "1"})")});
    // The length is 400 + 198 + 2 = 600 seconds, without the 5000 of the pause. Portrait lasts for
    // 198 of them, which is 33 percent and is reported as 35.
    game.skipTime(400);
    tellApplication(BasePreloaderEvent::ON_PAUSE);
    game.skipTime(5000);
    tellApplication(BasePreloaderEvent::ON_RETURN_TO_GAME);
    resize(600, 800);
    game.skipTime(198);
    resize(800, 600);
    game.skipTime(2);
    // Amounts count without their sign, so -50 and 20 add up to 70 for the wand, and the zero for
    // the paw leaves no entry.
    SessionManager::coinsSpentDetails("wand", -50);
    SessionManager::coinsSpentDetails("wand", 20);
    SessionManager::coinsSpentDetails("paw", 0);
    SessionManager::sendVideoAdsLivesViewed();
    SessionManager::sendVideoAdsLivesViewed();
    // The later replay replaces the long one completely, so Replay_1 is the only part in the
    // report.
    SessionManager::sendReplayForSessionEnd(std::string(2500, 'x'));
    SessionManager::sendReplayForSessionEnd("short");
    tellApplication(BasePreloaderEvent::ON_RESTART);
    tellApplication(BasePreloaderEvent::ON_EXIT);
    EXPECT_EQ(SdkCalls::namedEvents("End Session"),
              ValueList{json(R"({"CoinsSpentDetails": "{\"wand\":70}", "VideoAdsViewedLives": 2, "SessionLength": 600,
                                 "PortraitOrientation": 35, "FirstSession": 1, "Replay_1": "short"})")});

    // 7300 seconds are a little over two hours, and RestTime has the whole hours.
    startAgain(7300);
    const Value start = SdkCalls::namedEvents("Start Session").at(0);
    EXPECT_TRUE(start["SessionNum"] == 2 && start["RestTime"] == 2) << start.toText();
    tellApplication(BasePreloaderEvent::ON_EXIT);
    EXPECT_EQ(lastEnd(), json(R"({"SessionLength": 0, "PortraitOrientation": 0})"));
}

TEST_F(SessionManagerTest, CountsTheCoinsThatAPurchaseCostsByItsPriceAndByItsReward) {
    // The wands cost their priceCoins of 30. The chest has no such price, so the -40 coins in its
    // reward count as 40. The swap takes a paw but no coins and gets no entry.
    BillingItemManager::getInstance().parse(json(R"([
        {"name": "wands", "priceCoins": 30, "rewards": [{"name": "wand", "count": 3}]},
        {"name": "chest", "reward": {"buy": [{"items": [{"item": "coins", "q": -40}, {"item": "wand", "q": 1}]}]}},
        {"name": "swap", "reward": {"buy": [{"items": [{"item": "paw", "q": -1}, {"item": "wand", "q": 1}]}]}}])"));
    const auto buyer = make<test::Buyer>();
    for (const char* item : {"wands", "chest", "swap"}) {
        buyer->buy(item);
        game.player().frames(5);
    }
    EXPECT_EQ(buyer->heard.size(), 3U);
    tellApplication(BasePreloaderEvent::ON_EXIT);
    EXPECT_EQ(json(lastEnd()["CoinsSpentDetails"].asString()), json(R"({"wands": 30, "chest": 40})"));
}

TEST_F(SessionManagerTest, DoesNotBlameAnOldErrorOnALaterSession) {
    SessionManager::sendErrorForSessionEnd("TypeError: no board");
    tellApplication(BasePreloaderEvent::ON_PAUSE);
    tellApplication(BasePreloaderEvent::ON_RETURN_TO_GAME);
    tellApplication(BasePreloaderEvent::ON_EXIT);
    EXPECT_EQ(lastEnd()["ErrorDetails"], "no board");

    startAgain();
    SessionManager::sendLoadingStateForSessionEnd(true);
    SessionManager::sendLastContext3dSessionEnd("is not saved");
    // This session gets no exit event. The next run reports its end from what was saved by the
    // pause, which includes the loading error but not the 3D context.
    tellApplication(BasePreloaderEvent::ON_PAUSE);
    startAgain();
    const Value end = lastEnd();
    EXPECT_TRUE(end["LoadingError"].asBool() && !end.has("ErrorList") && !end.has("LastContext3d")) << end.toText();
}

TEST_F(SessionManagerTest, ALongPauseEndsTheSessionOnce) {
    game.skipTime(30);
    tellApplication(BasePreloaderEvent::ON_PAUSE);
    game.skipTime(20'000);
    tellApplication(BasePreloaderEvent::ON_RELOAD_BY_TIMEOUT);
    // The timeout has already ended the session, so this event must not report it again, and
    // neither may the next run.
    tellApplication(BasePreloaderEvent::ON_RESTART);
    EXPECT_EQ(SdkCalls::namedEvents("End Session"),
              ValueList{json(R"({"SessionLength": 30, "PortraitOrientation": 0, "FirstSession": true})")});
    game.player().frames();
    startAgain();
    EXPECT_EQ(SdkCalls::namedEvents("End Session"), ValueList{});
}

TEST(AmplitudeErrorParamsTest, SplitsAMessageIntoTypeAndDetails) {
    // The type ends at "#" and the details end at a second "=>". Nine digits stay as they are, 13
    // digits become Y, and of 21 digits the first 20 become Y and the last one remains.
    const std::array<const char*, 3> cases[] = {
        {"LevelState#3 => level 12 failed at 1614945600000 => more", "LevelState", "level X failed at Y"},
        {"a => 123456789 and 123456789012345678901", "a", "123456789 and Y1"},
        {"[Exception... \"Timeout\" code: 5]", "Timeout", ""},
        {"Error : broken {: rest\nsecond: line", "Error", "broken"},
        {"x stackTrace:Crash", "Crash", ""},
        {"", "", ""},
    };
    for (const auto& [message, type, details] : cases) {
        const AmplitudeErrorParams error(message);
        EXPECT_EQ(error.type, type) << message;
        EXPECT_EQ(error.details, details) << message;
    }
}

}  // namespace

}  // namespace game::player
