// Offers, the daily bonus, and the dialogs of friends and accounts, by touches.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "devtools/packedLevelDifficulty.h"
#include "dialogs/friends/FriendTopItem.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/LevelCommands.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/events/PiggyBankEventController.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/facebook/StandInFacebook.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "player/support/AppRating.h"
#include "player/time/TimeUtil.h"
#include "player/user/DailyBonusData.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/StandInProcess.h"
#include "ui/elements/UICheckBox.h"
#include "widgets/panels/SaleFlagContainerPanel.h"

namespace game::dialogs {
namespace {

using namespace player;
using testing::HasSubstr;

int coinsInPurse() {
    return User::instance().currency().coins;
}

template <class Params>
void openOffer(test::EmptyGame& game, shell::DialogKey<Params> key,
               const Ref<typename shell::DialogKey<Params>::Parameters>& params = nullptr) {
    game.dialogs().createWindow(key, params);
    game.player().seconds(0.6);
}

void waitForNoDialog(test::EmptyGame& game) {
    game.waitUntil("no dialog is left",
                   [&] { return game.dialogs().checkDialogsEmpty() && !game.dialogs().isWaitViewVisible(); });
}

/// Counts the calls of its callbacks.
struct OpenerCalls {
    Delegate<void()> callback() {
        return Delegate<void()>::closure(owner.get(), [this] { ++calls; });
    }
    Ref<Object> owner = make<Object>();
    int calls = 0;
};

TEST(OfflineOffers, theMapOffersTheDailyBonusWhichIsPaidOnce) {
    test::MapGame game;
    game.winLevels(1, 2);
    const int before = coinsInPurse();
    game.allowDialogs();
    game.enter(1);
    auto& button = dynamic_cast<ui::UIElement&>(game.waitFor("ButtonTake"));
    game.tap("DailyRewardItems.ClickZone_1");
    button.triggered();
    game.player().seconds(1);
    game.picture("daily-bonus-opened");
    game.waitFor("RewardIcon");
    EXPECT_EQ(game.textAt("PanelAddCoins.tfCoinsCount"), std::to_string(before)) << "until the coins have landed";
    game.waitUntilGone(DAILY_BONUS_DIALOG.id);
    EXPECT_EQ(coinsInPurse(), before + 50);
}

TEST(OfflineOffers, theDailyBonusShowsNothingBeforeItsBackground) {
    test::EmptyGame game;
    M3User::instance().dailyBonus()->current = 3;
    game.dialogs().createWindow(DAILY_BONUS_DIALOG);
    game.waitUntil("the dialog is there", [&] { return game.dialogs().isWindowOpened(DAILY_BONUS_DIALOG.id); });
    EXPECT_FALSE(game.find("DailyRewardItems") || game.find("TakeBonusBlock"));
    game.waitFor("DailyRewardItems");
    EXPECT_TRUE(game.find("TakeBonusBlock"));
}

TEST(OfflineOffers, theSaleFollowsALossAndHidesItsTimerAtTheEnd) {
    test::MapGame game;
    game.openStore();
    game.winLevels(1, 10);
    game.enter(1);
    game.settle();
    game.leave();
    User::instance().billingAction()->parse(Value::map({{"actionId", 1},
                                                        {"itemId", "sale_pack"},
                                                        {"actionType", "NoSuchSeason"},
                                                        {"expires", TimeUtil::instance().serverTimeMs() + 20'000}}));
    game.play(11, 0);
    User::instance().currency().coins = 0;
    game.allowDialogs();
    game.enter(1);
    game.waitFor("WinterSaleTemplate.TimerSaleBlock");
    EXPECT_EQ(game.textAt("WinterSaleTemplate.tfTitle.tfTitle"), "Special offer");
    game.waitUntilGone("TimerSaleBlock");
    EXPECT_TRUE(game.dialogs().isWindowOpened(WINTER_SALE_DIALOG.id));
}

TEST(OfflineOffers, aWinFillsThePiggyBankUntilItCanBeBought) {
    test::MapGame game;
    PiggyBankEventController& bank = PiggyBankEventController::getInstance();
    game.winLevels(1, 12);
    game.enter(1);
    game.settle();
    game.leave();
    test::runEvent(PiggyBankEventController::EVENT_NAME);
    for (int level = 13; level < 23; ++level) {
        ASSERT_TRUE(bank.tryEarCoinsOnLevelEnd(level, 0));
        game.winLevels(level, level);
    }
    game.allowDialogs();
    OpenerCalls levelEnd;
    openOffer(game, PIGGY_BANK_PROGRESS_DIALOG, make<shell::DialogWindowParams>(levelEnd.callback()));
    game.picture("piggy-filling");
    EXPECT_EQ(game.textAt("ContainerCount_2"), "80");
    EXPECT_EQ(game.textAt("ContainerText"), "800");
    waitForNoDialog(game);
    EXPECT_EQ(levelEnd.calls, 1);

    openOffer(game, PIGGY_BANK_BUY_DIALOG);
    EXPECT_EQ(game.textAt("ButtonGet.tfLabel"), "Buy") << "no price without a connection";
    EXPECT_TRUE(dynamic_cast<ui::UIElement&>(game.waitFor("ButtonGet")).enabled());
    bank.resetEvent();
    game.waitUntil("the bank is empty", [&] { return game.textAt("tfPrice.tfDescr") == "0"; });
}

TEST(OfflineOffers, dialogsWithNothingToShowCloseAndTellTheirOpener) {
    test::EmptyGame game;
    game.openStore();
    OpenerCalls opener;
    M3User::instance().dailyBonus()->current = 7;
    openOffer(game, DAILY_BONUS_DIALOG);
    waitForNoDialog(game);
    openOffer(game, WINTER_SALE_DIALOG);
    waitForNoDialog(game);

    const auto offer = make<WelcomeBackWindowParams>();
    offer->action = BillingAction::fakeComebackOffer(nullptr);
    offer->callback = opener.callback();
    openOffer(game, WELCOME_BACK_DIALOG, offer);
    waitForNoDialog(game);
    openOffer(game, GAME_CHANGE_DIALOG, make<GameChangeWindowParams>("none", opener.callback()));
    waitForNoDialog(game);
    openOffer(game, PIGGY_BANK_PROGRESS_DIALOG, make<shell::DialogWindowParams>(opener.callback()));
    EXPECT_EQ(game.textAt("PiggyBankProgress.ContainerText"), "Full");
    waitForNoDialog(game);
    EXPECT_EQ(opener.calls, 3);
}

TEST(OfflineOffers, otherGamesTakeTurnsAndTheAccountQuestionIsAnsweredOnce) {
    test::EmptyGame game;
    Value(shell::ApplicationConfig::getInstance().config())
        .set("relativeGames", R"({"a": {"enabled": true}, "b": {"enabled": true}, "off": {"priority": true}})");
    const M3User::GameChangeHistory& history = M3User::instance().gameChange;
    openOffer(game, GAME_CHANGE_DIALOG, make<GameChangeWindowParams>("a"));
    EXPECT_FALSE(game.find("CheckboxHide") || game.find("PromoRibbon") || game.find("ButtonInstallThird"));
    game.tap("ButtonClose");
    waitForNoDialog(game);
    EXPECT_EQ(history.showTimesDict, (std::map<std::string, int>{{"a", 0}, {"b", 0}}));
    for (int visit = 0; visit < 2; ++visit) {
        openOffer(game, GAME_CHANGE_DIALOG);
        game.tap("CheckboxHide");
        game.tap("ButtonClose");
        waitForNoDialog(game);
        EXPECT_EQ(history.dontShowAgain, visit == 0);
    }
    EXPECT_EQ(history.showTimesDict, (std::map<std::string, int>{{"a", 1}, {"b", 1}}));

    OpenerCalls yes;
    OpenerCalls no;
    const auto question = make<AccountSyncDialogParams>();
    question->onOk = yes.callback();
    question->onCancel = no.callback();
    openOffer(game, ACCOUNT_SYNC_DIALOG, question);
    EXPECT_FALSE(game.find("SyncBlockWarning") || game.find("SyncBlockNormal.Farm"));
    game.tap("ButtonSync");
    game.player().press(engine::Key::Escape);
    waitForNoDialog(game);
    EXPECT_EQ(std::pair(yes.calls, no.calls), std::pair(1, 0));
    openOffer(game, ACCOUNT_SYNC_DIALOG, question);
    game.player().press(engine::Key::Escape);
    waitForNoDialog(game);
    EXPECT_EQ(std::pair(yes.calls, no.calls), std::pair(1, 1));
}

struct OnlineOffers : testing::Test {
    OnlineOffers() {
        game.waitUntil("the store is ready", [] { return SocialApi::getInstance().isBillingReady(); });
        game.player().seconds(1);
    }

    static StandInScript& store() {
        return dynamic_cast<StandInStore&>(MobileBillingApi::getInstance().store()).script;
    }
    static StandInScript& network() { return context::AppContext::get<StandInFacebook>().script; }
    static Value offerOf(std::string_view item, std::string_view type) {
        return Value::map({{"actionId", 1}, {"itemId", item}, {"actionType", type}});
    }
    void openComeback(std::string_view item) {
        const auto offer = make<WelcomeBackWindowParams>();
        offer->action = make<BillingAction>(offerOf(item, "ComebackOffer"));
        openOffer(game, WELCOME_BACK_DIALOG, offer);
    }
    /// Cancels one purchase, then taps twice during a slow one. Returns the number of purchases that were begun.
    size_t buyAfterACancel(std::string_view button, bool tellsOfFailure) {
        const size_t before = store().calls("purchase").size();
        store().next("purchase", {.outcome = Outcome::Cancel});
        game.tap(button);
        if (tellsOfFailure) {
            game.tap("PurchaseFailedTemplate.ButtonContinue");
        }
        game.player().seconds(1);
        store().next("purchase", {.delay = 3});
        game.tap(button);
        game.player().seconds(2.5);
        dynamic_cast<ui::UIElement&>(game.waitFor(button)).triggered();
        waitForNoDialog(game);
        game.log.takeErrors();
        return store().calls("purchase").size() - before;
    }
    /// A phone stays offline for some seconds after a failed request.
    void outlastError() {
        game.waitUntil("the error has come", [&] { return !game.log.takeErrors().empty(); });
        game.player().seconds(net::ApiConnector::LOCK_AFTER_ERROR + 1);
        game.waitUntil("the game is online", [] { return net::ApiConnector::getInstance().online(); });
    }
    void logIn() {
        network().next("logIn", {});
        SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(true, false);
        game.waitFor("SocialNetworkConnectDialog.CheckSuccess");
        game.tap("SocialNetworkConnectDialog.ButtonUpdate");
        waitForNoDialog(game);
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
    const int coinsBefore = coinsInPurse();
};

TEST_F(OnlineOffers, eachPaidOfferSurvivesACancelAndIsBoughtOnce) {
    User::instance().billingAction()->parse(offerOf("sale_pack", "Universal"));
    openOffer(game, SPECIAL_OFFER_DIALOG);
    EXPECT_EQ(buyAfterACancel("ButtonBuy", true), 2);
    EXPECT_EQ(coinsInPurse(), coinsBefore + 1500);

    openComeback("sale_pack");
    EXPECT_EQ(game.textAt("CornerRibbon.tfOffer"), "-63%");
    EXPECT_EQ(buyAfterACancel("ButtonBuy", true), 2);
    EXPECT_EQ(coinsInPurse(), coinsBefore + 3000);

    openOffer(game, UNLIMITED_LIFE_EXPIRED_DIALOG);
    EXPECT_THAT(game.textAt("tfDescr.tfDescr"), testing::Not(HasSubstr("{{")));
    EXPECT_EQ(buyAfterACancel("ButtonExtend", false), 2);
}

TEST_F(OnlineOffers, theCoinsOfAPaidPackAreCountedWhenTheyLand) {
    openComeback("sale_pack");
    store().next("purchase", {});
    game.tap("ButtonBuy");
    game.waitFor("RewardIcon");
    EXPECT_EQ(game.textAt("PanelAddCoins.tfCoinsCount"), std::to_string(coinsBefore));
}

TEST_F(OnlineOffers, aWonLevelShowsItsCoinsInThePiggyBank) {
    test::runEvent(PiggyBankEventController::EVENT_NAME, 720);
    test::LevelPlayer level{game};
    level.open(1);
    M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(match3::M3GameEvent::LEVEL_COMPLETE));
    game.waitFor("PiggyBankProgress");
    EXPECT_EQ(game.textAt("PiggyBankProgress.ContainerText"), "800");
}

TEST_F(OnlineOffers, aSaleEndsWithItsPurchaseAlsoInTheSavedRecord) {
    const Value offers = Value::map({{"billingAction", offerOf("sale_pack", "Universal")}});
    User::instance().updateData(offers);
    LocalGameManager::getInstance().updateFromResponse(Value::map({{"response", offers}}));
    openOffer(game, SPECIAL_OFFER_DIALOG);
    store().next("purchase", {});
    game.tap("ButtonBuy");
    waitForNoDialog(game);
    EXPECT_FALSE(User::instance().billingAction()->available());
    LocalSyncProcessor::instance().setLocalChanged(true);  // the next start goes on from the device's record
    game.restart();
    EXPECT_EQ(coinsInPurse(), coinsBefore + 1500);
    EXPECT_FALSE(User::instance().billingAction()->available());
}

TEST_F(OnlineOffers, livesThatArePaidForWhileTheServerGoesAwayAreAnnouncedAndArrive) {
    openOffer(game, UNLIMITED_LIFE_EXPIRED_DIALOG);
    store().next("purchase", {});
    server.script(R"({"command": "verifyPurchase", "drop": "request"})");
    game.tap("ButtonExtend");
    game.tap("PurchaseLifeFailedTemplate.ButtonContinue");
    game.waitUntil("the lives are there", [] { return M3User::instance().lives().hasUnlimitedLife(); });
    game.log.takeErrors();
}

TEST_F(OnlineOffers, theSaleFlagHangsWhileThereIsASaleForAPlayerWhoHasNotPaid) {
    const auto flag = make<widgets::SaleFlagContainerPanel>();
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(flag);
    EXPECT_FALSE(flag->visible());
    User::instance().billingAction()->parse(offerOf("sale_pack", "Universal"));
    auto& clip = dynamic_cast<animation::SkeletalAnimationClip&>(game.waitFor("SaleFlag"));
    for (const bool isWaving : {true, false, true}) {
        game.waitUntil("the flag changes", [&] { return clip.armature()->animation().isPlaying() == isWaving; }, 3.1);
    }
    User::instance().updateShopProfileType(211);
    EXPECT_FALSE(flag->visible());
}

TEST_F(OnlineOffers, paymentsThatOutlastTheirDialogsAreCreditedOnce) {
    const auto closeDuringPayment = [&](std::string_view button) {
        const int before = coinsInPurse();
        store().next("purchase", {.delay = 1});
        game.tap(button);
        dynamic_cast<ui::UIElement&>(game.waitFor(button)).triggered();
        game.dialogs().closeAll();
        game.waitUntil("the payment has ended", [&] { return !game.dialogs().isWaitViewVisible(); });
        return coinsInPurse() - before;
    };
    User::instance().billingAction()->parse(offerOf("sale_pack", "Universal"));
    openOffer(game, SPECIAL_OFFER_DIALOG);
    EXPECT_EQ(closeDuringPayment("ButtonBuy"), 1500);

    test::runEvent(PiggyBankEventController::EVENT_NAME, 900);
    openOffer(game, PIGGY_BANK_BUY_DIALOG);
    EXPECT_EQ(closeDuringPayment("ButtonGet"), 900);
    EXPECT_EQ(store().calls("purchase").size(), 2);
}

TEST_F(OnlineOffers, aFreeOfferIsClaimedByClosingAndCanBeTriedAgainAfterAnError) {
    openComeback("comeback_gift");
    server.script(R"({"command": "billing.useSpecialOffer", "error": {"code": 7, "message": "no"}})");
    game.tap("WelcomeSaleBlock.ButtonGet");
    outlastError();
    EXPECT_EQ(coinsInPurse(), coinsBefore);
    game.tap("ConnectDialog.ButtonUpdate");
    waitForNoDialog(game);
    EXPECT_EQ(coinsInPurse(), coinsBefore + 200);

    openComeback("comeback_lives");
    EXPECT_EQ(game.textAt("WelcomeGiftBlock.tfTimer"), "2 hours");
    game.tap("ButtonClose");
    game.dialogs().closeAll();  // the gift comes all the same
    game.waitUntil("the lives are unlimited", [] { return M3User::instance().lives().hasUnlimitedLife(); });
}

TEST_F(OnlineOffers, theDailyBonusGoesToThePlayerBeforeAFriendIsAsked) {
    logIn();
    openOffer(game, DAILY_BONUS_DIALOG);
    network().next("appRequest", {});
    const size_t before = network().calls("appRequest").size();
    game.tap("ButtonTake");
    game.waitUntil("the coins fly", [&] { return coinsInPurse() > coinsBefore && game.find("RewardEffectsLayer"); });
    EXPECT_EQ(network().calls("appRequest").size(), before);
    game.waitUntilGone(DAILY_BONUS_DIALOG.id);
    EXPECT_EQ(network().calls("appRequest").size(), before + 1);
}

TEST_F(OnlineOffers, thePromotionLeadsOnOnlyWhenItIsDeclined) {
    const auto params = make<NewPayerPromotionWindowParams>();
    params->openWindowName = PIGGY_BANK_BUY_DIALOG.id;
    openOffer(game, SALE_FREE_DIALOG, params);
    game.tap("ButtonClose");
    game.waitFor("PiggyBankBuy");
    EXPECT_THAT(game.textAt("PiggyBankBuy.tfDescr.tfDescr"), HasSubstr("800"));
    EXPECT_FALSE(dynamic_cast<ui::UIElement&>(game.waitFor("PiggyBankBuy.ButtonGet")).enabled());
    game.tap("ButtonInfo");
    game.tap("PiggyBankInfo.ButtonClose");
    game.tap("PiggyBankBuy.ButtonClose");
    waitForNoDialog(game);

    OpenerCalls declined;
    params->onCancel = declined.callback();
    openOffer(game, SALE_FREE_DIALOG, params);
    game.tap("ButtonBuy");  // a phone's network never answers
    game.tap("ButtonClose");
    waitForNoDialog(game);
    EXPECT_EQ(declined.calls, 1);
}

TEST_F(OnlineOffers, aLowRatingAsksForFeedbackAndCountsOnlyOnceItIsSent) {
    const auto rated = [] { return services::LocalData::getInstance().getInt(AppRating::RATED); };
    EXPECT_TRUE(AppRating::getInstance().needToShowDialog());
    openOffer(game, GAME_RATE_DIALOG);
    game.tap("RateStar_3");
    EXPECT_EQ(game.textAt("ButtonSend.tfLabel"), "Send 3 stars");
    game.tap("RateStar_5");
    game.waitFor("ButtonStarsFive");
    game.tap("RateStar_1");
    game.picture("rating-form");
    server.script(R"({"command": "user.saveFeedback", "error": {"code": 7, "message": "no"}})");
    game.tap("ButtonSend");
    game.waitUntil("the dialog takes touches", [&] { return game.waitFor(GAME_RATE_DIALOG.id).touchable; });
    game.log.takeErrors();
    EXPECT_EQ(rated(), 0);
    game.tap("ButtonSend");
    game.waitFor("ConfirmSend");
    game.picture("rating-sent");
    EXPECT_EQ(rated(), 1);
    game.tap("ButtonSend");
    waitForNoDialog(game);
    EXPECT_FALSE(AppRating::getInstance().needToShowDialog());
}

TEST_F(OnlineOffers, aLoginCanBeCancelledAndItsFirstSuccessIsRewarded) {
    OpenerCalls closed;
    network().next("logIn", {.outcome = Outcome::Never});
    SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(true, false, closed.callback());
    game.player().seconds(1);
    EXPECT_EQ(game.textAt("ButtonUpdate.tfLabel"), "Cancel");
    game.tap("ButtonUpdate");
    game.waitFor("CrossError");
    game.tap("ButtonUpdate");
    waitForNoDialog(game);
    EXPECT_EQ(closed.calls, 1);
    logIn();
    EXPECT_EQ(coinsInPurse(), coinsBefore + 300);
}

TEST_F(OnlineOffers, friendsAreSearchedSelectedAndSentTo) {
    logIn();
    OpenerCalls closed;
    const auto params = make<FriendsListParams>();
    params->requestId = "Life";
    params->callback = closed.callback();
    openOffer(game, FRIENDS_SEND_LIVES_DIALOG, params);
    game.picture("ask-for-lives");
    const auto& selectAll = dynamic_cast<ui::UICheckBox&>(game.waitFor("CheckboxSelectAll"));
    game.tap("ContainerInvite.CheckboxSelect");
    EXPECT_FALSE(selectAll.checked());
    game.tap("ContainerInvite.CheckboxSelect");
    EXPECT_TRUE(selectAll.checked());

    game.tap("tfSearchInput.tfSearchInput");
    game.player().type("NA CL");
    game.player().press(engine::Key::Return);
    game.waitFor("tfEmpty");  // Nina Clover doesn't play
    game.tap("ButtonAllFriends");
    EXPECT_EQ(game.textAt("ContainerInvite.tfPlayerName"), "Nina");
    network().next("appRequest", {.outcome = Outcome::Cancel});
    network().next("appRequest", {});
    game.tap("ButtonSend");
    game.player().seconds(1);
    game.tap("ButtonSend");
    game.waitFor("tfEmpty");
    ASSERT_EQ(network().calls("appRequest").size(), 2);
    game.tap("ButtonClose");
    waitForNoDialog(game);
    EXPECT_EQ(closed.calls, 1);

    openOffer(game, FRIENDS_INVITE_DIALOG);
    network().next("appRequest", {.outcome = Outcome::Cancel});
    network().next("appRequest", {});
    game.tap("ButtonInvite");
    game.player().seconds(1);
    game.tap("ButtonInvite");
    waitForNoDialog(game);  // everybody is invited
}

TEST_F(OnlineOffers, aFriendOfALevelsTopGetsOneLife) {
    logIn();
    const auto row = make<FriendTopItem>(LevelKind::Normal);
    game.show(row, {200, 300});
    row->setContent(
        {.socialId = SocialApi::getInstance().getAllFriendsInfo(5000).front()->userId, .scores = 500, .place = 1});
    row->setInView(true);
    game.tap("ButtonLifesIcon");
    game.player().seconds(1);
    game.picture("gift-from-top");
    network().next("appRequest", {});
    game.tap("ButtonSend");
    game.player().seconds(1);
    game.dialogs().closeAll();
    game.waitUntilGone("ButtonLifesIcon");
    EXPECT_EQ(network().calls("appRequest").size(), 1);
}

TEST_F(OnlineOffers, aFinishedLocationIsSharedBeforeTheMapGoesOn) {
    logIn();
    User::instance().updateData(*readJson(R"({"bonusRewards": [{"name": "coins", "count": 500}]})"));
    OpenerCalls opener;
    const auto finished = [&](int location) {
        return make<LocationCompleteParams>(match3::LocationManager::getInstance().getLocationById(location),
                                            opener.callback());
    };
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Success}) {
        network().next("feedShare", {.outcome = outcome});
        openOffer(game, LOCATION_COMPLETE_DIALOG, finished(1));
        game.picture("location-share");
        EXPECT_FALSE(game.find("ButtonOk"));
        game.tap("ButtonShare");
        waitForNoDialog(game);
    }
    EXPECT_EQ(opener.calls, 2);
    network().next("feedShare", {});
    openOffer(game, BONUS_LOCATION_COMPLETE_DIALOG, finished(1002));
    game.tap("ButtonShare");
    waitForNoDialog(game);
    EXPECT_EQ(opener.calls, 3);
    EXPECT_EQ(network().calls("feedShare").size(), 3);
}

TEST_F(OnlineOffers, theBoxForAllFriendsFollowsThoseWhomTheOpenerSelected) {
    logIn();
    const auto params = make<FriendsListParams>();
    params->select = SocialApi::getInstance().getAllFriendsInfo(100);
    openOffer(game, FRIENDS_LIST_DIALOG, params);
    const auto& selectAll = dynamic_cast<ui::UICheckBox&>(game.waitFor("CheckboxSelectAll"));
    EXPECT_TRUE(selectAll.checked());
    game.tap("ContainerInvite.CheckboxSelect");
    EXPECT_FALSE(selectAll.checked());
}

TEST_F(OnlineOffers, friendsKeepTheirTicksWhileASearchOrTheOtherTabHidesThem) {
    logIn();
    const auto params = make<FriendsListParams>();
    params->requestId = "Life";
    openOffer(game, FRIENDS_SEND_LIVES_DIALOG, params);
    game.tap("CheckboxSelectAll");  // nobody
    for (const char* const name : {"Vera", "Tom"}) {
        game.tap("tfSearchInput.tfSearchInput");
        for (int i = 0; i < 4; ++i) {
            game.player().press(engine::Key::Backspace);
        }
        game.player().type(name);
        game.player().press(engine::Key::Return);
        game.tap("ContainerInvite.CheckboxSelect");
    }
    game.tap("tfSearchInput.tfSearchInput");
    for (int i = 0; i < 3; ++i) {
        game.player().press(engine::Key::Backspace);
    }
    game.player().press(engine::Key::Return);
    game.tap("ButtonAllFriends");
    game.tap("ButtonGameFriends");
    EXPECT_FALSE(dynamic_cast<ui::UICheckBox&>(game.waitFor("CheckboxSelectAll")).checked());
    network().next("appRequest", {});
    game.tap("ButtonSend");
    game.player().seconds(1);
    EXPECT_EQ(network().calls("appRequest").back()["to"], Value::list({"Tom", "Vera"}));
}

TEST_F(OnlineOffers, theInviteRewardCanBeClaimedAgainAfterAnError) {
    M3User::instance().inviteInstallQuest()->parse(
        *readJson(R"({"rewards": [{"name": "wand", "count": 3}], "tasks": [{"completed": true}]})"));
    openOffer(game, FRIENDS_LIST_DIALOG, make<FriendsListParams>());
    game.tap("BlockGrabReward.ButtonGet");  // the server knows of no friends who have joined
    outlastError();
    game.tap("ConnectDialog.ButtonClose");
    for (int level = 1; level <= 15; ++level) {  // now it knows of three
        net::ApiConnector::getInstance().call(make<MethodLevelBegin>(level, 0, false, false, false, 0));
        net::ApiConnector::getInstance().call(
            make<MethodLevelEnd>(level, 1000, 1, true, 0, 0, devtools::packedLevelDifficulty(level)));
        game.player().seconds(0.2);
    }
    game.tap("BlockGrabReward.ButtonGet");
    waitForNoDialog(game);
    EXPECT_EQ(M3User::instance().inviteInstallQuest()->getFirstUnrewardedTask(), nullptr);
}

}  // namespace
}  // namespace game::dialogs
