#include <fmt/format.h>
#include <gmock/gmock.h>

#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/stand_in/answerOnce.h"
#include "player/user/User.h"
#include "services/sound/SoundManager.h"
#include "tests/player/ShopServer.h"
#include "tests/support/silence.h"

namespace game::player {

namespace {

using context::AppContext;
using services::SoundManager;
using Answers = std::vector<std::string>;

constexpr double FADE = 2;  // seconds, at most

/// A sound library that has any music that is asked for.
struct AnyMusic : services::ISoundLibrary {
    void useSound(const std::string&) override {}
    Ref<services::SoundExt> getSound(const std::string&) override {
        // Silence is enough, since the tests read the volume of the track and not its samples.
        return make<services::SoundExt>(engine::AudioClip::decode(test::silence(1)));
    }
    void loadMusic(const std::string&, Delegate<void()> loaded) override { loaded(); }
    void unloadMusic(const std::string&) override {}
};

/// A player who is online and hears music.
struct AdViewer {
    explicit AdViewer(std::string config = "{}")
        : game(
              server.serving({.startParameters = R"({"userId": "7"})",
                              .config = std::move(config),
                              .addPorts = [this](AppContext& context) { context.add<SoundManager>(music)->init(); }})) {
        start();
    }

    // Must be called again after a restart, which brings a new SoundManager and an offline probe.
    void start() {
        SoundManager::getInstance()->playMusic("map");
        test::ShopServer::connect(game);
    }
    static VideoAdManager& ads() {
        // Asked for at each access, yet the SDK has to be initialised just once, which a test
        // below checks.
        VideoAdManager::getInstance().initialize();
        return VideoAdManager::getInstance();
    }
    static StandInAdsSdk& sdk() { return AppContext::get<StandInAdsSdk>(); }
    /// Whether music can be heard, once it has had the time to fade.
    bool hearsMusic() {
        // The check itself costs FADE seconds of game time, and the waits in the tests are
        // reckoned with that.
        game.player().seconds(FADE);
        return SoundManager::getInstance()->playback().track("map")->volume() > 0;
    }

    void buyForVideo() {
        // Called for its side effect: the manager has to be initialised before the purchase asks
        // for a video.
        ads();
        BillingApi::getInstance().buyVideoItem(BillingItemManager::getInstance().getItemById("c_coins_video"),
                                               buyer->onSuccess(), buyer->onFail());
    }
    bool show(const char* item = "item") {
        // The item's name is captured with the callback, so an answer that reaches the wrong
        // caller shows up under the wrong name, as in "first tarnAds true".
        const auto note = [this, item](const std::string& network, bool watched) {
            answers.push_back(fmt::format("{} {} {}", item, network, watched));
        };
        return ads().showVideoAdv("7", item, VideoAdCallback::closure(buyer.get(), note));
    }

    AnyMusic music;
    Answers answers;
    Ref<test::Buyer> buyer = make<test::Buyer>();
    test::ShopServer server;
    // Declared last, because its start runs addPorts, which needs `music` and `server`; for the
    // same reason it is destroyed first.
    test::HeadlessPlayer game;
};

TEST(VideoAdManagerTest, EveryOutcomeEndsThePurchaseWithTheWaitScreenDownAndTheMusicBack) {
    struct Case {
        StandInAnswer answer;
        double seconds;
        const char* heard;
        int coins;
    };
    const Case cases[] = {
        {{Outcome::Success, 5}, 5, "success", 25},
        {{Outcome::Cancel, 5}, 5, "cancel", 0},
        {{Outcome::Error, 5}, 5, "cancel", 0},
        {{Outcome::Success, 40}, 40, "success", 25},
        {{Outcome::Never}, SERVICE_BOX_TIMEOUT, "cancel", 0},
    };
    AdViewer viewer;
    for (const auto& [answer, seconds, heard, coins] : cases) {
        SCOPED_TRACE(fmt::format("{} after {} s", heard, seconds));
        const int coinsBefore = User::instance().currency().coins;
        viewer.sdk().script.next("show", answer);
        viewer.buyForVideo();
        // Stops just short of the answer. For 5 seconds: 2.5 pass here and 2 in hearsMusic(),
        // which makes 4.5; the 1.5 below then lead to 6, one second past the answer.
        viewer.game.player().seconds(seconds - FADE - 0.5);
        EXPECT_FALSE(viewer.hearsMusic());
        EXPECT_EQ(viewer.game.dialogs.waitScreenHolds, 1);

        viewer.game.player().seconds(1.5);
        // Emptied for the next case. Comparing the whole list also catches a second callback.
        EXPECT_EQ(std::exchange(viewer.buyer->heard, {}), Answers{heard});
        EXPECT_EQ(User::instance().currency().coins, coinsBefore + coins);
        EXPECT_TRUE(viewer.hearsMusic());
        EXPECT_EQ(viewer.game.dialogs.waitScreenHolds, 0);
    }
    EXPECT_EQ(viewer.sdk().script.calls("show").back(),
              test::json(R"({"placement": "rewardedVideo", "gamerId": "7,c_coins_video"})"));
}

TEST(VideoAdManagerTest, ARestartInTheMiddleOfAVideoLeavesNothingBehind) {
    AdViewer viewer;
    viewer.sdk().script.next("show", {Outcome::Success, 2});
    viewer.buyForVideo();
    viewer.game.player().seconds(1);
    viewer.game.restart();
    viewer.start();
    // Long enough for the old video's answer, due one second after the restart, to turn up if
    // anything still waited for it.
    viewer.game.player().seconds(VideoAdManager::CHECK_INTERVAL + 1);
    EXPECT_TRUE(viewer.hearsMusic());
    EXPECT_EQ(viewer.game.dialogs.waitScreenHolds, 0);
    EXPECT_EQ(viewer.buyer->heard, Answers{});

    viewer.buyForVideo();
    viewer.game.player().seconds(1);
    // The server's 500 coins and 25 for the second video; the interrupted one has earned nothing.
    EXPECT_EQ(User::instance().currency().coins, 525);
    EXPECT_EQ(viewer.game.log.takeErrors(), "");
}

TEST(VideoAdManagerTest, AVideoAnswersItsOwnCallerExactlyOnce) {
    AdViewer viewer;
    EXPECT_TRUE(viewer.show("first"));
    // Refused while the first video runs, and its callback stays silent: "refused" is missing from
    // the answers below.
    EXPECT_FALSE(viewer.show("refused"));
    viewer.game.player().seconds(0.1);

    viewer.sdk().script.next("content", {Outcome::Error});
    viewer.show("unshowable");
    EXPECT_TRUE(viewer.hearsMusic());

    viewer.sdk().script.next("show", {Outcome::Success, SERVICE_BOX_TIMEOUT + 1});
    viewer.show("too late");
    viewer.game.player().seconds(SERVICE_BOX_TIMEOUT + 0.5);
    // The previous video answers half a second from now, while this one is running, and must not
    // be taken for its answer. This one would succeed after 3 seconds but is disposed of after 2,
    // so it ends unwatched.
    viewer.sdk().script.next("show", {Outcome::Success, FADE + 1});
    viewer.show("interrupted");
    EXPECT_FALSE(viewer.hearsMusic());  // meanwhile the late answer arrives
    viewer.ads().dispose();
    EXPECT_TRUE(viewer.hearsMusic());
    EXPECT_EQ(viewer.answers, (Answers{"first tarnAds true", "unshowable tarnAds false", "too late tarnAds false",
                                       "interrupted tarnAds false"}));
}

// The entries mix usable networks with an unknown name, an `enabled` that is no boolean and a
// value that is no map. Just one log line about an unknown provider may come of it.
TEST(VideoAdManagerTest, TheVideoComesFromTheFirstNetworkThatHasOne) {
    AdViewer viewer(R"({"adVideoConfig": {"tarnAds": {"enabled": true, "order": "2", "gameId": "g", "placementId": "p"},
        "amazonAds": {"enabled": true, "order": 1, "key": "k"}, "lifeStreetMedia": {"enabled": true},
        "unheardOf": {"enabled": true}, "off": {"enabled": 1}, "broken": 5}})");
    viewer.sdk().script.next("show", {Outcome::Cancel});
    viewer.show();
    viewer.game.player().seconds(0.1);
    viewer.ads().forcePlacementId("forced");
    // Only the configured placement runs dry. isAvaliable() then says no, but the forced placement
    // still shows its video.
    viewer.sdk().placementsWithoutAd = {"p"};
    EXPECT_FALSE(viewer.ads().isAvaliable());
    viewer.show();
    viewer.game.player().seconds(0.1);

    EXPECT_EQ(viewer.answers, (Answers{"item tarnAds false", "item tarnAds true"}));
    EXPECT_EQ(viewer.sdk().script.calls("show").back()["placement"], "forced");
    EXPECT_EQ(viewer.sdk().script.calls("initialize"), ValueList{test::json(R"({"gameId": "g", "testMode": false})")});
    EXPECT_EQ(viewer.sdk().script.calls("registerAmazonKey").size(), 1);
    EXPECT_THAT(viewer.game.log.lines, testing::Contains(testing::HasSubstr("Unknown ad provider ")).Times(1));
}

TEST(VideoAdManagerTest, WithoutAWorkingNetworkThereIsNoVideo) {
    for (const char* config :
         {R"({"adVideoConfig": null})", R"({"adVideoConfig": {"tarnAds": {"enabled": true}}})", "{}"}) {
        AdViewer viewer(config);
        // Has to be scripted before show(), which initialises the manager. With the config "{}"
        // the other tests do get a video, so there it is this failure that leaves none.
        viewer.sdk().script.next("initialize", {Outcome::Error});
        EXPECT_FALSE(viewer.show()) << config;
        EXPECT_TRUE(viewer.hearsMusic() && viewer.answers.empty());
    }
}

}  // namespace

}  // namespace game::player
