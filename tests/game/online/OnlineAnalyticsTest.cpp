#include <gmock/gmock.h>

#include "player/ads/VideoAdManager.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/user/User.h"
#include "services/device/InternetExtension.h"
#include "services/logs/FileLogExtension.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/ShopServer.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::player {
namespace {

using test::OnlineGame;
using test::SdkCalls;

TEST(OnlineAnalyticsTest, ASessionThatIsKilledInTheBackgroundIsReportedAtTheNextStart) {
    const test::StandInProcess server;
    const test::FreshFolder afterKill;
    {
        const OnlineGame game(server.url(), {});
        SessionManager::sendReplayForSessionEnd(std::string(1000, 'a') + std::string(1000, 'b') +
                                                std::string(500, 'c'));
        shell::AppStage::getInstance().dispatchEvent(events::Event(shell::BasePreloaderEvent::ON_PAUSE));
        // A kill leaves what is on the disk at this moment.
        std::filesystem::copy(engine::Engine::current().files().folder(), afterKill.path(),
                              std::filesystem::copy_options::recursive);
    }
    const OnlineGame game(server.url(), {.dataFolder = afterKill.path()});

    const std::vector<Value> events = SdkCalls::script().calls("Amplitude.logEvent");
    ASSERT_EQ(events.size(), 2);
    EXPECT_TRUE(events[0][0] == "End Session" && events[1][0] == "Start Session");
    const Value end = SdkCalls::namedEvents("End Session").at(0);
    EXPECT_TRUE(end["Replay_1"] == std::string(1000, 'a') && end["Replay_2"] == std::string(1000, 'b') &&
                end["Replay_3"] == std::string(500, 'c') && !end.has("Replay_4"));
    EXPECT_TRUE(end["FirstSession"].asBool());
    EXPECT_EQ(SdkCalls::namedEvents("Start Session").at(0)["SessionNum"].asInt(), 2);
}

TEST(OnlineAnalyticsTest, BothCollectorsGetASessionThatWasPlayedOffline) {
    const test::StandInProcess server;
    OnlineGame game(server.url(), {});
    game.setConnected(false);
    game.restart();
    game.setConnected(true);
    game.restart();

    std::set<std::string> received;
    game.waitUntil("the batches have been posted", [&] {
        game.player().seconds(1);
        const Value events = server.events();
        for (const Value& event : events.items()) {
            received.insert(event.has("httpapi") ? "httpapi " + event["httpapi"]["event_type"].asString()
                                                 : "collector " + event["collector"]["eventType"].asString());
        }
        return received.size() >= 4;
    });
    EXPECT_THAT(received, testing::IsSupersetOf({"httpapi Start Session", "httpapi End Session",
                                                 "collector Start Session", "collector End Session"}));
    EXPECT_THAT(services::FileLogExtension::instance().memoryLog(),
                testing::Not(testing::HasSubstr(shell::ApplicationConfig::getInstance().token())));
}

TEST(OnlineVideoTest, TheServerRewardsAVideoThatWasWatched) {
    const test::StandInProcess server;
    OnlineGame game(server.url(), {});
    ASSERT_TRUE(User::instance().canSeeVideoAdv());
    const int coins = User::instance().currency().coins;
    const auto buyer = make<test::Buyer>();
    BillingApi::getInstance().buyVideoItem(BillingItemManager::getInstance().getItemById("c_coins_video"),
                                           buyer->onSuccess(), buyer->onFail());
    game.waitUntil("the purchase has ended", [&] { return !buyer->heard.empty(); });
    EXPECT_EQ(buyer->heard.front(), "success");
    EXPECT_EQ(User::instance().currency().coins, coins + 25);
    EXPECT_EQ(server.player(OnlineGame::deviceId())["currency"]["coins"].asInt(), coins + 25);
}

TEST(OnlineVideoTest, TheStandInBoxTakesThePlaceOfTheVideo) {
    test::EmptyGame game;
    services::InternetExtension::getInstance()->manualMode = true;
    const auto viewer = make<Object>();
    std::optional<bool> wasWatched;
    ASSERT_TRUE(VideoAdManager::getInstance().showVideoAdv(
        "7", "item",
        VideoAdCallback::closure(viewer.get(), [&](const std::string&, bool watched) { wasWatched = watched; })));
    game.player().seconds(1);
    game.picture("stand-in-video");
    game.tap("StandInDialog.ButtonCancel");
    game.waitUntil("the video has ended", [&] { return wasWatched.has_value(); });
    EXPECT_EQ(wasWatched, false);
}

}  // namespace
}  // namespace game::player
