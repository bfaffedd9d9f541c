#include <gtest/gtest.h>

#include "platform/engine/Clock.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/AdCoinsOffer.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/social/SocialApi.h"
#include "player/stand_in/IStandInScreen.h"
#include "player/user/User.h"
#include "tests/player/ShopServer.h"

namespace game::player {
namespace {

using Texts = std::vector<std::string>;

constexpr const char* VIDEO_CHECK = "tarnAds.checkVideoReward";

/// The video runs until the test ends it.
struct VideoScreen : IStandInScreen {
    void show(std::string, std::string, Delegate<void(Outcome)> onChoice) override { onEnd = onChoice; }

    Delegate<void(Outcome)> onEnd;
};

class VideoTransactionTest : public testing::Test {
protected:
    VideoTransactionTest() {
        server.connect(game);
        game.player().context().addOwner<IStandInScreen>(&screen);
        VideoAdManager::getInstance().initialize();
    }

    void startVideo() {
        BillingApi::getInstance().buyVideoItem(BillingItemManager::getInstance().getItemById("c_coins_video"),
                                               buyer->onSuccess(), buyer->onFail());
    }
    void endVideo(bool watched, double secondsAfter = 1) {
        screen.onEnd(watched ? Outcome::Success : Outcome::Cancel);
        game.player().seconds(secondsAfter);
    }
    static int coins() { return User::instance().currency().coins; }

    VideoScreen screen;
    test::ShopServer server;
    test::HeadlessPlayer game{server.serving(
        {.config =
             R"({"AdsVideoBlockOfferConfig": "{\"blockAdsNumber\": 2, \"betweenBlockCdTime\": 5, \"blocks\": 2}"})"})};
    StandInAdsSdk& ads = context::AppContext::get<StandInAdsSdk>();
    Ref<test::Buyer> buyer = make<test::Buyer>();
};

TEST_F(VideoTransactionTest, RewardsOnlyAVideoThatWasWatchedToItsEnd) {
    startVideo();
    endVideo(true);
    startVideo();
    endVideo(false);
    ads.placementsWithoutAd = {"rewardedVideo"};
    startVideo();
    EXPECT_EQ(buyer->heard, (Texts{"success", "cancel", "error"}));
    EXPECT_EQ(coins(), 525);
    EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
}

TEST_F(VideoTransactionTest, GivesUpAfterTenChecks) {
    server.script[VIDEO_CHECK].assign(11, R"({"response": {"completed": false}})");
    startVideo();
    endVideo(true, 45);
    EXPECT_TRUE(buyer->heard.empty());
    game.player().seconds(1);
    EXPECT_EQ(buyer->heard, Texts{"error"});
    EXPECT_EQ(server.count(VIDEO_CHECK), 10);
}

TEST_F(VideoTransactionTest, AVideoThatEndsOfflineIsRewardedButNoneStartsThere) {
    startVideo();
    server.disconnect(game);
    endVideo(true);
    EXPECT_EQ(coins(), 525);
    startVideo();
    EXPECT_EQ(buyer->heard, Texts{"success"});
    EXPECT_EQ(game.dialogs.opened, Texts{"ConnectDialog"});
}

TEST_F(VideoTransactionTest, APaymentThatArrivesDuringTheVideoGoesFirst) {
    for (const bool videoEndsFirst : {true, false}) {
        const int before = coins();
        const int checks = server.count(VIDEO_CHECK);
        startVideo();
        test::standInStore().script.next("purchase", {Outcome::Success});
        SocialApi::getInstance().showOrderBox("c_coins_1");
        game.player().seconds(1);
        ASSERT_EQ(std::exchange(game.dialogs.opened, {}), Texts{"PurchaseSuccessTemplate"});
        if (videoEndsFirst) {
            endVideo(true);
            EXPECT_EQ(server.count(VIDEO_CHECK), checks);
        }
        std::static_pointer_cast<PurchaseSuccessWindowParams>(game.dialogs.lastParams)->callback();
        game.player().seconds(1);
        if (!videoEndsFirst) {
            endVideo(true);
        }
        EXPECT_EQ(std::exchange(buyer->heard, {}), Texts{"success"});
        EXPECT_EQ(coins(), before + 300 + 25);
    }
}

TEST_F(VideoTransactionTest, TheCoinOfferPausesBetweenItsBlocks) {
    const int64_t twoSecondsAgo = game.player().game().clock().utcMilliseconds() / 1000 - 2;
    const auto offer =
        make<AdCoinsOffer>(Value::map({{"viewedCount", 2}, {"blockViewedCount", 1}, {"lastViewed", twoSecondsAgo}}));
    game.player().seconds(2);
    EXPECT_TRUE(offer->isEnabled() && !offer->canSeeVideo());
    game.player().seconds(1);
    EXPECT_TRUE(offer->canSeeVideo());

    offer->update(test::json(R"({"viewedCount": 2, "blockViewedCount": 2})"));
    game.player().seconds(6);
    EXPECT_FALSE(offer->canSeeVideo()) << "the day's last block is used up";

    ads.placementsWithoutAd = {"rewardedVideo"};
    offer->showVideo({});
    EXPECT_EQ(game.dialogs.opened, Texts{"AdNotAvaliable"});
}

}  // namespace

}  // namespace game::player
