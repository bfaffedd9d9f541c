/*
 * Calls the senders of analytics events and compares what reaches the analytics SDKs, word for
 * word, with the expected texts. The fixture starts a player whose SDK calls collect in calls; a
 * test invokes senders, then takes the calls whose names begin with a given prefix. Several
 * senders are singletons that keep state between calls, so what a test sets on them, on
 * M3Repository or on the app state beforehand decides the areas, places and types named in later
 * events.
 */
#include <gtest/gtest.h>

#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/AmplitudeEventsSender.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryComix.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/analytics/vocabulary/CategoryInitialization.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "shell/AppStage.h"
#include "shell/DisplayState.h"
#include "tests/player/analytics/TrackedPlayer.h"

namespace game::player {

namespace {

using test::Lines;

struct VocabularyTest : testing::Test, test::TrackedPlayer {
    // The two sources disagree on testAB. The areas expected below begin with Group2, so the 2 of
    // the start parameters counts and not the -1 of the config.
    VocabularyTest() : TrackedPlayer({.startParameters = R"({"testAB": 2})", .config = R"({"testAB": -1})"}) {}
};

TEST_F(VocabularyTest, WordsAreasLabelsAndNames) {
    // Level numbers are padded to at least three digits and never cut: 7 becomes 007, while 1234
    // further down keeps its four digits.
    EXPECT_EQ(M3Analytics::areaLevel(7), "Group2:Level_007");
    EXPECT_EQ(M3Analytics::areaLastLocation(), "Location_001");
    // Until a level has been selected there is no area at all, which differs from an area with an
    // empty name.
    EXPECT_EQ(M3Analytics::areaSelectedLv(), std::nullopt);
    M3Repository::getInstance().selectedLevel = "lvl1234";
    EXPECT_EQ(M3Analytics::areaSelectedLv(), "Group2:Level_1234");
    // Load times are rounded to the nearest five seconds and padded to four digits: 2.4 s falls to
    // 0, 2.6 s rises to 5, and 123 s becomes 125.
    for (const auto& [milliseconds, label] : {std::pair{2400, "0000"}, {2600, "0005"}, {123'000, "0125"}}) {
        EXPECT_EQ(Analytics::loadLabel(milliseconds), label);
    }
    // Free daily coins are counted among the purchases, whereas the mail variant keeps the general
    // Boost:Free form.
    EXPECT_EQ(CategoryBooster::boostFreeDaily("coins"), "Purchases:GetCoins:Daily");
    EXPECT_EQ(CategoryBooster::boostFreeMail("Coins"), "Boost:Free:Mail:Coins");
    // The match is case-sensitive: coins gives Coins, but Coins matches nothing and falls back to
    // Boost. A gift that holds both coins and Life counts as Life.
    for (const auto& [gift, type] : {std::pair{"coinsLife", "Life"}, {"coins", "Coins"}, {"Coins", "Boost"}}) {
        EXPECT_EQ(CategoryPayments::id2Type(gift), type);
    }
}

TEST_F(VocabularyTest, ComposesDesignAndNamedEvents) {
    // This step sets started and sends a design event, but has no counterpart in the Amplitude
    // list below; the MoveHand step appears in both.
    CategoryTutorial::sendLevelEvent(123, 0, "LevelStart");
    EXPECT_TRUE(CategoryTutorial::getInstance().started);
    CategoryTutorial::sendLevelEvent(7, 3, "MoveHand");
    CategoryTutorial::sendMapEvent("Booster", 2, "Tap");
    // The viewed share is cut to a whole percentage, not rounded: 0.459 is reported as 45.
    CategoryComix::trackComixSkip("intro", 0.459);
    CategoryInitialization::sendEvent("PreloaderInitApi");  // not the first session
    CategoryInterface::buttonClickDialog("btnClose");
    CategoryInterface::treeCatClick(false, true, 5);
    AmplitudeEventsSender::gameChangeEvent("other");
    // 36 hours before the server's midnight is one and a half days, hence the Inactive value of
    // 1.5 below.
    User::instance().lastLogin = TimeUtil::instance().getServerMidnightTime() - 36 * 3600;
    CategoryCommon::getInstance().setReturnRefParams("ad", {}, "today");
    CategoryCommon::getInstance().sendReturnRef();
    // The second call must add nothing: the list below holds a single InstallRefChange.
    CategoryCommon::getInstance().sendReturnRef();

    // The take is made on a temporary built from calls, not on calls itself, which the next
    // expectation still reads.
    EXPECT_EQ(test::SdkCalls(calls).take("GameAnalytics.design"),
              (Lines{"Tutorial:Level123_00_LevelStart 1 null", "Tutorial:Level07_03_MoveHand 1 null",
                     "Tutorial:MapBooster_02_Tap 1 null", "Interface:Map:btnClose 1 null",
                     "Interface:Tree:CatLock 1 Location_005"}));
    EXPECT_EQ(
        calls.take("Amplitude.logEvent"),
        (Lines{R"(Tutorial {"Action":"03_MoveHand","Level":7})", R"(Tutorial {"TutorialType":"Booster_step_2_Tap"})",
               R"(Comix {"Name":"intro","Stage":"skip","ViewPercent":45})",
               R"(GameChange {"ToGame":"other","LinkFrom":"GameChangeDialog","Location":"1","Played":"0",)"
               R"("Profile":"1"})",
               R"(InstallRefChange {"NewInstallRef":"ad","NewCampaign":null,"NewInstallDate":"today",)"
               R"("Inactive":1.5,"ProfileGroup":0,"LevelsBefore":1})"}));
}

TEST_F(VocabularyTest, ComposesFirebaseEvents) {
    FirebaseEventSender::boosterUsed(5, "wand");
    FirebaseEventSender::boosterUsed(5, "makeSuper");
    // The bonus moves leave as an event of their own, bonus_moves, instead of as a booster_used
    // with another type.
    FirebaseEventSender::boosterUsed(5, "bonusMoves");
    FirebaseEventSender::postScore(3, "win");
    // A null argument must produce no event, so nothing in the list below stands for this call.
    FirebaseEventSender::livesBought(nullptr);
    // Of these rewards just the coins are reported, since a booster is no currency. The source is
    // appended to the currency name, giving coins_mailbox.
    FirebaseEventSender::trackRewards("mailbox", {{"wand", 1}, {"coins", 50}});
    EXPECT_EQ(
        calls.take("Firebase.logEvent"),
        (Lines{R"(booster_used {"level":"5","type":"field_bosster","name":"wand"})",
               R"(booster_used {"level":"5","type":"start_booster","name":"makeSuper"})",
               R"(bonus_moves {"level":"5","type":"bonusMoves"})", R"(post_score {"level":"3","character":"win"})",
               R"(earn_virtual_currency {"virtual_currency_name":"coins_mailbox","value":"50"})"}));
}

TEST_F(VocabularyTest, ReportsPurchasesWithTheirPlaceAndTheFirstPaymentOnce) {
    const auto buyer = make<test::Buyer>();
    // Buys an item, lets a second pass so that the purchase can finish, and returns the
    // GameAnalytics calls without that prefix. Calls made before the first purchase are still
    // waiting then, so they come back with it.
    const auto buy = [&](const char* item) {
        buyer->buy(item);
        game.player().seconds(1);
        return calls.take("GameAnalytics.");
    };
    // In a level, the area comes from currentLevel, here 9. On the map, further down, the same
    // currentLevel is left out of account and the area ends in 001.
    game.states.state.name = shell::StateIds::LEVEL;
    M3Repository::getInstance().currentLevel = 9;
    CategoryPayments::getInstance().itemType = "Coins";
    CategoryPayments::getInstance().sendBuyBoosterEvent("Purchases:Boost:Billing", true);
    CategoryBooster::getInstance().buyBoosterSetPlace(CategoryBooster::Place::Level);
    CategoryBooster::getInstance().setBoosterNameForBuy("wand");
    EXPECT_EQ(buy("c_coins_1"), (Lines{"design Purchases:Boost:Billing 1 null", "design Purchases:Goods:Success 1 null",
                                       "design Boost:PlaceOfPurchase:WhilePlaying:wand 1 null",
                                       "design Purchases:FirstPayment 99 Group2:Level_009",
                                       "design Purchases:Real:c_coins_1 9900 Group2:Level_009",
                                       "resource Source Real Coins c_coins_1 300 Group2:Level_009"}));

    game.states.state.name = shell::StateIds::MAP;
    CategoryBooster::getInstance().isLife = true;
    // The same item bought again brings no FirstPayment event, and the place and booster set for
    // the first purchase are not reported a second time.
    EXPECT_EQ(buy("c_coins_1"), (Lines{"design Purchases:Real:c_coins_1 9900 Group2:Level_001",
                                       "resource Source Real null c_coins_1 300 Group2:Level_001"}));
    // An item paid for with coins is reported as Virtual, with its price of 90 but a resource
    // amount of 0.
    EXPECT_EQ(buy("b_wand_3"), (Lines{"design Purchases:Virtual:b_wand_3 90 Group2:Level_001",
                                      "resource Source Virtual null b_wand_3 0 Group2:Level_001"}));
}

TEST_F(VocabularyTest, ReportsTheScreensHeightAtTheFirstSwitchToFullScreen) {
    shell::AppStage& stage = shell::AppStage::getInstance();
    Analytics::getInstance().configureFullscreenAnalitics(stage);
    // The order of the cases matters: a change that leaves the game in a window must not use up
    // the single report, and a second switch to full screen must not repeat it.
    for (const auto& [isFullScreen, events] : {std::pair{false, 0}, {true, 1}, {true, 0}}) {
        // The loop's variable events does not hide the namespace of that name, because a name
        // before :: is looked up among namespaces and types only.
        stage.dispatchEvent(events::Event(shell::DisplayState::CHANGED, false, false, isFullScreen));
        EXPECT_EQ(calls.take().size(), events);
    }
}

}  // namespace

}  // namespace game::player
