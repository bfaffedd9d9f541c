#include <gmock/gmock.h>

#include "platform/base/Log.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/sdk/StandInAnalyticsSdks.h"
#include "player/analytics/trackers/AmplitudeTracker.h"
#include "player/analytics/trackers/ZARAExtension.h"
#include "player/analytics/trackers/trackerRules.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingItemManager.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/player/analytics/TrackedPlayer.h"

namespace game::player {

namespace {

using test::json;
using test::Lines;
using test::SdkCalls;
using test::TrackedPlayer;
using testing::HasSubstr;
using testing::Not;

TEST(TrackersTest, TheStartParametersDecideWhoGetsAnEvent) {
    const std::string design = "GameAnalytics.design Click 1 null";
    const std::string mirror = "Firebase.logEvent Start_Session {}";
    const std::string named = "Amplitude.logEvent Start Session {}";
    // A named event goes to Amplitude and, with underscores for blanks, to Firebase; excluding its
    // name stops both. For an admin only Firebase gets something, unless the mode adds more: "rc"
    // brings back Amplitude, and "QA" brings back GameAnalytics as well.
    const std::pair<const char*, Lines> cases[] = {
        {"{}", {design, mirror, named}},
        {R"({"analyticsGameKey": null})", {mirror, named}},
        {R"({"analyticsAmplitudeEventsExclude": "Comix,Start Session"})", {design}},
        {R"({"admin": 1})", {mirror}},
        {R"({"admin": 1, "mode": "rc"})", {mirror, named}},
        {R"({"admin": 1, "mode": "QA"})", {design, mirror, named}},
    };
    for (const auto& [parameters, expected] : cases) {
        TrackedPlayer player({.startParameters = parameters});
        Analytics::trackDesign("Click", 1);
        Trackers::trackAmplitude("Start Session");
        EXPECT_EQ(player.calls.take(), expected) << parameters;
    }
}

TEST(TrackersTest, PassesAUserPropertyOnOnlyWhenItChanges) {
    TrackedPlayer player;
    Trackers::setUserProperty("Group", 2);
    Trackers::setUserProperty("Group", 2);
    Trackers::setUserProperty("Group", 3, true);
    EXPECT_EQ(player.calls.take(),
              (Lines{"Amplitude.setUserProperty Group 2 false", "Firebase.setUserProperty Group 2",
                     "Amplitude.setUserProperty Group 3 true", "Firebase.setUserProperty Group 3"}));
}

TEST(TrackersTest, AnExtraParameterRidesOnOneEventAlsoAfterARestart) {
    TrackedPlayer player;
    Trackers::getInstance().amplitude().sendExtraParamOnce("LevelStart", "WillChurn", true);
    player.game.player().frames();
    player.restart();
    // LevelEnd must leave the waiting parameter alone. The first LevelStart uses it up, so the
    // second one goes out without it.
    Trackers::trackAmplitude("LevelEnd");
    Trackers::trackAmplitude("LevelStart", json(R"({"Level": 1})"));
    Trackers::trackAmplitude("LevelStart");
    EXPECT_EQ(player.calls.take("Amplitude.logEvent"),
              (Lines{"LevelEnd {}", R"(LevelStart {"Level":1,"WillChurn":true})", "LevelStart {}"}));
}

TEST(TrackersTest, FirebaseGetsSomeEventsOncePerInstallationOrRun) {
    TrackedPlayer player;
    const auto sendTwice = [&] {
        for (int time = 0; time < 2; ++time) {
            FirebaseEventSender::firstLose(4);
            FirebaseEventSender::shopClick();
            FirebaseEventSender::levelUp(2);
        }
        player.game.player().frames();
        return player.calls.take("Firebase.logEvent");
    };
    const std::string levelUp = R"(level_up {"level":"2"})";
    const std::string shopClick = R"(shop_click {"level":"1"})";
    // The first loss is sent once per installation and is missing after the restart. The shop
    // click is sent once per run and comes back, while a level up is sent at each call.
    EXPECT_EQ(sendTwice(), (Lines{R"(first_lose {"level":"4"})", shopClick, levelUp, levelUp}));
    player.restart();
    EXPECT_EQ(sendTwice(), (Lines{shopClick, levelUp, levelUp}));
}

TEST(TrackersTest, FirebaseGetsTheFirst25ShortParameters) {
    TrackedPlayer player;
    Value params = Value::map({{"long", std::string(101, 'x')}, {"longest kept", std::string(100, 'x')}});
    // The 101 characters of "long" are too many, so it does not count towards the 25. "longest
    // kept" and the 24 numbers from 30 down to 7 fill the places, and 6 is the first one left out.
    for (int number = 30; number > 0; --number) {
        params.set(std::to_string(number), number);
    }
    Trackers::trackAmplitude("Many", params);
    const Value sent = SdkCalls::script().calls("Firebase.logEvent").back().edit(1);
    EXPECT_EQ(sent.size(), 25);
    EXPECT_TRUE(!sent.has("long") && sent.has("longest kept") && sent["7"] == "7" && !sent.has("6"));
}

TEST(TrackersTest, ReportsPurchasesAndBusinessInTheServicesUnits) {
    TrackedPlayer player({.startParameters = R"({"appsFlyerKey": "k"})"});
    const Ref<BillingItem> item = BillingItemManager::getInstance().getItemById("c_coins_2");
    const std::string appsFlyer =
        R"(AppsFlyer.event af_purchase {"af_revenue":"1.99","af_content_id":"c_coins_2","af_currency":"USD"})";
    Trackers::trackPurchase(*item);
    // The business amount is cut to whole units, so 99.9 arrives as 99.
    Analytics::trackBusiness("Pay", 99.9, "");
    EXPECT_EQ(player.calls.take(), (Lines{appsFlyer, "GameAnalytics.business Pay 99 RUB "}));

    // Firebase got no call for the first purchase. On this platform it does, with the price as a
    // number where AppsFlyer has text.
    shell::PlatformInfo::setSocialPlatform("AM");
    Trackers::trackPurchase(*item);
    EXPECT_FLOAT_EQ(static_cast<float>(SdkCalls::script().calls("Firebase.logPurchase").at(0)[1].asDouble()), 1.99F);
}

TEST(TrackersTest, AnSdkThatThrowsStopsNeitherTheGameNorTheOthers) {
    TrackedPlayer player;
    SdkCalls::script().next("Firebase.logEvent", {Outcome::Error});
    SdkCalls::script().next("Amplitude.setUserProperty", {Outcome::Error});
    Trackers::trackAmplitude("Comix");
    Trackers::setUserProperty("Group", 2);
    // Each SDK gets one call for the event and one for the property. The two that throw are in the
    // journal as well, which makes four.
    EXPECT_EQ(player.calls.take().size(), 4);
}

TEST(TrackersTest, GameServicesFollowTheUserAndTakeOnlyGooglePlayReceipts) {
    TrackedPlayer player;
    ZARAExtension& services = ZARAExtension::getInstance();
    // Without a key the services stay off, so the pause and the user id that follow must not reach
    // the SDK either.
    services.init("app", "");
    services.onPause(true);
    services.setUserId("1");
    EXPECT_EQ(player.calls.take(), Lines{});

    services.init("app", "key");
    services.init("other", "key");
    // A repeated id makes no call. A change logs out first, and the return to "1" only authorizes,
    // because that id is already registered.
    for (const char* id : {"1", "1", "2", "1"}) {
        Trackers::getInstance().updateUserIdFrovServerVars(Value::map({{"amplitudeUserId", id}}));
    }
    services.onPause(true);
    context::AppContext::get<StandInAnalyticsSdks>().consentDelegate.onGDPRError();
    // The first three are no list of fields, another store and a receipt without a payload, and
    // none of them becomes a payment. The last one is journaled as 3 and 2, the lengths of "abc"
    // and "de".
    for (const char* receipt :
         {"[1]", R"({"Store": "Other", "Payload": "{}"})", R"({"Store": "GooglePlay"})",
          R"({"Store": "GooglePlay", "Payload": "{\"json\": \"abc\", \"signature\": \"de\"}"})"}) {
        services.trackPayment(receipt);
    }
    EXPECT_EQ(player.calls.take("ZARA."),
              (Lines{"init app", "logout", "register 1", "authorize 1", "logout", "register 2", "authorize 2", "logout",
                     "authorize 1", "stop", "init app", "payment 3 2"}));
}

TEST(TrackersTest, NoKeyTokenOrReceiptReachesTheLog) {
    std::string logged;
    // Listening starts before the player exists, so that the lines of the first login are checked
    // too.
    const Hold listening = log::listen([&](const log::Line& line) { logged += line.text; });
    TrackedPlayer player({.startParameters = R"({"analyticsAmplitude": "s3cret", "appsFlyerKey": "s3cret",
        "zaraKey": "s3cret", "allowSendingKelvoraAnalyticsEvents": true, "analyticsKelvoraEvents": "LevelStart"})"});
    ZARAExtension::getInstance().init("app", "s3cret");
    ZARAExtension::getInstance().trackPayment(R"({"Store": "GooglePlay", "Payload": "{\"json\": \"s3cret\"}"})");
    Trackers::trackAmplitude("LevelStart");
    Cc::log(shell::ApplicationConfig::getInstance().config());  // as the start and each login do
    // Shows that the configuration was really logged; an empty log would pass the checks below
    // without proving anything.
    EXPECT_THAT(logged, HasSubstr("appsFlyerKey"));
    for (const char* secret : {"s3cret", "ga-g4me", "t0ken"}) {
        EXPECT_THAT(logged, Not(HasSubstr(secret)));
    }
}

TEST(TrackersTest, PostsOnlyEncryptedOrToThisMachine) {
    for (const char* url : {"https://example.org/x", "http://127.0.0.1:80/x", "http://localhost"}) {
        EXPECT_TRUE(isSafeCollectorUrl(url)) << url;
    }
    for (const char* url : {"", "http://example.org", "http://localhost.example.org", "http://localhost:1@example.org/",
                            "file:///tmp/x"}) {
        EXPECT_FALSE(isSafeCollectorUrl(url)) << url;
    }
}

}  // namespace

}  // namespace game::player
