// The shops, by touches, against the stand-in server and the stand-in store.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "player/M3Repository.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/mapDialogs.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/PlatformInfo.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/lives/LivesVideoOffer.h"

namespace game::dialogs {
namespace {

using namespace player;
using testing::ElementsAre;

ui::DialogManager& dialogManager() {
    return ui::DialogManager::getInstance();
}

int coinsOwned() {
    return User::instance().currency().coins;
}

struct OnlineShops : testing::Test {
    OnlineShops() {
        M3Repository::getInstance().dialogManager = &dialogManager();  // the fixture has taken it away
        game.waitUntil("the store is ready", [] { return SocialApi::getInstance().isBillingReady(); });
        game.player().seconds(1);
    }

    static StandInScript& store() {
        return dynamic_cast<StandInStore&>(MobileBillingApi::getInstance().store()).script;
    }
    void waitUntilOpened(std::string_view id) {
        game.waitUntil(id, [&] { return dialogManager().getWindow(id) && dialogManager().getWindow(id)->opened(); });
    }
    void openCoinShop() {
        M3Repository::getInstance().showCoinsDialog(ShopCoinsWindowParams::CloseCallback::closure(
            owner.get(), [this](bool bought, const Ref<BillingItem>& item) {
                heard.push_back((bought ? "bought " : "closed ") + (item ? item->nameItem() : ""));
            }));
        waitUntilOpened(SHOP_COIN_DIALOG.id);
    }
    void openLivesShop() {
        dialogManager().createWindow(SHOP_LIFE_DIALOG, make<BuyLifesWindowParams>(Delegate<void()>::closure(
                                                           owner.get(), [this] { heard.emplace_back("lives"); })));
        waitUntilOpened(SHOP_LIFE_DIALOG.id);
    }
    /// Unlike a touch, it passes the wait screen.
    void trigger(std::string_view path) { dynamic_cast<ui::UIElement&>(game.waitFor(path)).triggered(); }
    void waitUntilIdle() {
        game.waitUntil("no dialog is left",
                       [] { return dialogManager().checkDialogsEmpty() && !dialogManager().isWaitViewVisible(); });
    }

    test::StandInProcess server;
    test::OnlineGame game{server.url(), {}};
    Ref<Object> owner = make<Object>();
    std::vector<std::string> heard;
    const int coinsBefore = coinsOwned();
};

TEST_F(OnlineShops, whatIsPaidForIsOnItsWayAndWhatIsCancelledIsNot) {
    server.script(R"({"command": "googlePlay.verifyPurchase", "error": {"code": 7, "message": "busy"}})");
    openCoinShop();
    for (const auto& [pack, title] : {std::pair("c_coins_2", "On its way"), {"c_coins_1", "Purchase failed"}}) {
        game.tap(std::string(pack) + ".ButtonBuy");
        waitUntilOpened(PURCHASE_FAILED_DIALOG.id);
        const auto& shown = dynamic_cast<display::TextField&>(*game.find("PurchaseFailedTemplate.MainBgPopup.tfTitle"));
        EXPECT_EQ(shown.text(), title);
        game.picture(std::string("not-bought-") + pack);
        game.tap("PurchaseFailedTemplate.ButtonContinue");
        game.waitUntilGone(PURCHASE_FAILED_DIALOG.id);
        store().next("purchase", {.outcome = Outcome::Cancel});
    }
    game.log.takeErrors();
}

TEST_F(OnlineShops, coinsAreBoughtOnceAfterACancelAndAnError) {
    openCoinShop();
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Error}) {
        store().next("purchase", {.outcome = outcome});
        game.tap("c_coins_2.ButtonBuy");
        waitUntilOpened(PURCHASE_FAILED_DIALOG.id);
        game.tap("PurchaseFailedTemplate.ButtonContinue");
        game.waitUntilGone(PURCHASE_FAILED_DIALOG.id);
    }
    game.log.takeErrors();
    EXPECT_EQ(coinsOwned(), coinsBefore);

    store().next("purchase", {.delay = 1});
    trigger("c_coins_2.ButtonBuy");
    trigger("c_coins_2.ButtonBuy");
    waitUntilOpened(PURCHASE_SUCCESS_DIALOG.id);
    EXPECT_FALSE(dialogManager().hasWindow(PURCHASE_FAILED_DIALOG.id));
    waitUntilIdle();
    EXPECT_EQ(store().calls("purchase").size(), 3);
    ASSERT_THAT(heard, ElementsAre("bought c_coins_2"));
    EXPECT_EQ(coinsOwned(), coinsBefore + 650);
}

TEST_F(OnlineShops, theSavingOfASaleDoesNotCoverItsLivesAndCoins) {
    User::instance().billingAction()->parse(
        Value::map({{"actionId", 1}, {"itemId", "sale_pack"}, {"actionType", "Universal"}}));
    openCoinShop();
    const auto boxOf = [&](std::string_view name) { return game.waitFor(name).getBounds(display::Stage::globalStage); };
    EXPECT_FALSE(boxOf("BubbleSale").intersects(boxOf("ContainerSale")));
}

TEST_F(OnlineShops, aShopThatIsClosedWhileTheStoreIsSilentLosesNothingPaid) {
    openCoinShop();
    store().next("purchase", {.delay = 20});
    game.tap("c_coins_2.ButtonBuy");
    game.waitUntil("the store is asked", [] { return !store().calls("purchase").empty(); });
    dialogManager().closeAll();
    EXPECT_THAT(heard, ElementsAre("closed c_coins_2"));
    waitUntilIdle();
    EXPECT_EQ(coinsOwned(), coinsBefore + 650);
    EXPECT_EQ(heard.size(), 1);
}

TEST_F(OnlineShops, unlimitedLivesAreBoughtAfterACancelAlsoWithoutALife) {
    M3LocalUserModule& record = M3LocalUserModule::instance();
    record.addLife(-record.getLives()["lives"].asInt());
    record.setLivesRestored(TimeUtil::instance().serverTimeMs());
    User::instance().updateData(Value::map({{"lives", record.getLives()}}));
    openLivesShop();
    store().next("purchase", {.outcome = Outcome::Cancel});
    game.tap("BlockUnlimLives.ButtonBuy");
    game.tap("PurchaseLifeFailedTemplate.ButtonContinue");
    game.waitUntilGone(PURCHASE_LIFE_FAILED_DIALOG.id);

    server.script(R"({"command": "user.getCustomParams", "path": ["lives", "lives"], "value": 0})");
    store().next("purchase", {.delay = 1});
    game.tap("BlockUnlimLives.ButtonBuy");
    trigger("BlockUnlimLives.ButtonBuy");
    waitUntilOpened(PURCHASE_LIFE_SUCCESS_DIALOG.id);
    EXPECT_THAT(heard, testing::IsEmpty());
    game.waitUntilGone(PURCHASE_LIFE_SUCCESS_DIALOG.id);
    EXPECT_THAT(heard, ElementsAre("lives"));
    EXPECT_EQ(M3User::instance().lives().lives(), 0);
    EXPECT_TRUE(M3User::instance().lives().hasUnlimitedLife());
    EXPECT_EQ(store().calls("purchase").size(), 2);
    EXPECT_NE(game.find("RewardEffectsLayer.PanelAddLifes"), nullptr);
}

TEST_F(OnlineShops, aRequestThatIsLostLetsTheLivesShopGoOn) {
    openLivesShop();
    server.script(R"({"drop": "request"})");
    store().next("purchase", {.outcome = Outcome::Cancel});
    game.tap("BlockUnlimLives.ButtonBuy");
    game.waitUntil("the player is told", [] { return dialogManager().currentWindow()->name() != SHOP_LIFE_DIALOG.id; });
    game.waitUntil("the player's retries get through", [&] {
        if (auto* const retry = dynamic_cast<ui::UIElement*>(game.find("ConnectDialog.ButtonUpdate"));
            retry && dialogManager().currentWindow()->opened() && !dialogManager().currentWindow()->closed()) {
            retry->triggered();
        }
        return dialogManager().isWindowOpened(PURCHASE_LIFE_FAILED_DIALOG.id);
    });
    game.tap("PurchaseLifeFailedTemplate.ButtonContinue");
    game.waitUntil("the purchase has ended", [] { return !BillingApi::getInstance().hasActiveTransactions(); });
    EXPECT_FALSE(dialogManager().isWaitViewVisible());
    EXPECT_TRUE(dialogManager().isWindowOpened(SHOP_LIFE_DIALOG.id));
    game.log.takeErrors();
}

TEST_F(OnlineShops, aCancelledVideoBringsNothingAndAWatchedOneALife) {
    User::instance().updateData(test::json(R"({"lives": {"lives": 0, "maxLives": 5, "livesRestored": 9e12}})"));
    openLivesShop();
    game.picture("lives-video");
    StandInScript& ads = dynamic_cast<StandInAdsSdk&>(context::AppContext::get<IAdsSdk>()).script;
    ads.next("show", {.outcome = Outcome::Cancel});
    game.tap("BlockFreeLives.ButtonVideo");
    game.player().seconds(1);
    EXPECT_EQ(dialogManager().currentWindow()->name(), SHOP_LIFE_DIALOG.id);
    ads.next("show", {});
    game.tap("BlockFreeLives.ButtonVideo");
    game.waitFor("LifeEffect");
    game.waitUntilGone("LifeEffect");
    EXPECT_THAT(heard, ElementsAre("lives"));
    EXPECT_EQ(M3Repository::getInstance().buyLivesByVideo, 1);
}

TEST_F(OnlineShops, aBonusLocationThatIsBoughtIsOpenOnTheDeviceAndOnTheServer) {
    constexpr int BONUS_LOCATION = 1002;
    constexpr int ITS_FIRST_LEVEL = 100201;
    const auto stars = make<NoStarsWindowParams>();
    stars->bonusLocation = BONUS_LOCATION;
    stars->needStars = 30;
    stars->onSuccessCallback = decltype(stars->onSuccessCallback)::closure(
        owner.get(), [this](int location) { heard.push_back(std::to_string(location)); });
    dialogManager().createWindow(NO_STARS_DIALOG, stars);
    waitUntilOpened(NO_STARS_DIALOG.id);
    game.tap("PopupCanvas.ButtonBuy");
    game.waitUntil("the opener is told", [this] { return !heard.empty(); });
    EXPECT_THAT(heard, ElementsAre("1002"));
    EXPECT_TRUE(M3User::instance().findLocation(BONUS_LOCATION));
    EXPECT_TRUE(M3User::instance().findLevel(ITS_FIRST_LEVEL));

    const Value onServer = server.player(game.deviceId());
    EXPECT_TRUE(std::ranges::any_of(onServer["locations"].items(),
                                    [](const Value& record) { return record["location"] == BONUS_LOCATION; }));
    game.restart();
    EXPECT_TRUE(M3User::instance().findLevel(ITS_FIRST_LEVEL));
}

TEST_F(OnlineShops, aBonusLocationThatArrivesLaterIsAnnouncedAndNotSoldAgain) {
    const auto stars = make<NoStarsWindowParams>();
    stars->bonusLocation = 1002;
    stars->needStars = 30;
    dialogManager().createWindow(NO_STARS_DIALOG, stars);
    waitUntilOpened(NO_STARS_DIALOG.id);
    server.script(R"({"command": "googlePlay.verifyPurchase", "error": {"code": 7, "message": "busy"}})");
    game.tap("PopupCanvas.ButtonBuy");
    waitUntilOpened(PURCHASE_FAILED_DIALOG.id);
    game.log.takeErrors();

    SocialApi::getInstance().verifyPendingPayments();  // as when the connection is back
    waitUntilOpened(BONUS_LOCATION_OPEN_DIALOG.id);
    game.picture("bonus-location-arrived");
    game.tap("PopupBonusLocOpen.ButtonOk");
    waitUntilIdle();
    EXPECT_TRUE(M3User::instance().findLocation(1002));
    EXPECT_EQ(store().calls("purchase").size(), 1);
}

TEST_F(OnlineShops, inABrowserTheShopAlsoListsThePhonePacksOfEachCountry) {
    shell::PlatformInfo::setGameRunType(shell::PlatformInfo::CANVAS);
    M3Repository::getInstance().socialUser.canPayWithMobile = true;
    openCoinShop();
    game.player().seconds(1);
    game.picture("shop-browser");
    const auto packShown = [&](const char* name) {
        return game.find(std::string("ScrollContainer.") + name) != nullptr;
    };
    server.script(R"({"command": "billing.getMobileShopData", "response": {"items": [
        {"name": "de_1", "country": "DE", "type": 1, "count": 300, "priceFb": 99, "pricepoint_id": "11"},
        {"name": "fr_1", "country": "FR", "type": 1, "count": 320, "priceFb": 99, "pricepoint_id": "12"},
        {"name": "fr_2", "country": "FR", "type": 1, "count": 640, "priceFb": 199, "pricepoint_id": "13"}]}})");
    game.tap("ButtonMobilePay");
    game.waitFor("ScrollContainer.de_1");
    game.picture("shop-browser-phone");
    EXPECT_FALSE(packShown("c_coins_1") || game.find("ButtonMobilePay"));

    game.tap("ButtonChooseCountry");
    game.player().seconds(0.3);
    game.picture("shop-browser-countries");
    game.tap("CountryContainer.CountryButton");  // the topmost, which is the last
    game.waitFor("ScrollContainer.fr_2");
    game.picture("shop-browser-france");
    EXPECT_FALSE(packShown("de_1") || game.find("CountryDropdown"));

    game.tap("ButtonBack");
    game.waitFor("ScrollContainer.c_coins_1");
    game.tap("ButtonMobilePay");
    game.waitFor("ScrollContainer.fr_2");
}

struct OfflineShops : testing::Test {
    void openLivesShopWithoutLives(int coins) {
        LocalUserProcessor::instance().addCoins(coins - coinsOwned());
        User::instance().updateData(
            Value::map({{"currency", LocalUserProcessor::instance().getCurrency()},
                        {"lives", test::json(R"({"lives": 0, "maxLives": 5, "livesRestored": 9e12})")}}));
        game.dialogs().createWindow(SHOP_LIFE_DIALOG, make<BuyLifesWindowParams>(Delegate<void()>::closure(
                                                          owner.get(), [this] { ++successes; })));
        game.player().seconds(1);
    }
    /// The coins on each tile of the open shop.
    static std::vector<std::string> packsShown() {
        std::vector<std::string> packs;
        for (const auto& tile : dialogManager()
                                    .currentWindow()
                                    ->getElement<ui::UIGridScrollController>("ItemsContainer.ScrollContainer")
                                    ->tiles()) {
            packs.push_back(
                dynamic_cast<ui::UIElement&>(*tile).getTextField("MainBgPopup.SingleCoinsBlock.tfPackPrice")->text());
        }
        return packs;
    }

    test::EmptyGame game;
    Ref<Object> owner = make<Object>();
    int successes = 0;
};

TEST_F(OfflineShops, aRefillIsPaidOnceAndTheOpenerHearsWhenTheHeartLands) {
    openLivesShopWithoutLives(250);
    EXPECT_EQ(game.textAt("ShopLifeTemplate.tfTitle.tfTitle"), "Out of lives");
    auto& button = dynamic_cast<ui::UIElement&>(game.waitFor("BlockBuyLives.ButtonBuy"));
    button.triggered();
    button.triggered();
    game.waitFor("LifeEffect");
    game.player().seconds(0.3);
    game.picture("lives-heart");
    EXPECT_EQ(successes, 0);
    game.waitUntilGone("LifeEffect");
    EXPECT_EQ(successes, 1);
    EXPECT_EQ(coinsOwned(), 150);
    EXPECT_EQ(M3User::instance().lives().lives(), 5);
    EXPECT_EQ(game.textAt("ShopLifeTemplate.tfTitle.tfTitle"), services::T::text("shopLife_txtTitle"));
    EXPECT_FALSE(button.enabled());
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST_F(OfflineShops, aPlayerWhoCannotPayIsToldWhatIsMissing) {
    openLivesShopWithoutLives(99);
    game.tap("BlockBuyLives.ButtonBuy");
    game.waitFor("ConnectDialog");
    EXPECT_EQ(game.textAt("ConnectDialog.tfText.tfText"), services::T::text("connectDialog_coins_are_missing"));
    game.tap("ConnectDialog.ButtonUpdate");
    game.waitUntil("there is still no connection", [&] { return game.dialogs().isWindowOpened("ConnectDialog"); });
    game.tap("ConnectDialog.ButtonClose");
    game.player().seconds(1);
    EXPECT_EQ(game.dialogs().currentWindow()->name(), SHOP_LIFE_DIALOG.id);
    EXPECT_EQ(coinsOwned(), 99);
    game.log.takeErrors();
}

TEST_F(OfflineShops, closingDuringTheHeartsFlightKeepsTheLivesAndFreesTheScreen) {
    openLivesShopWithoutLives(100);
    game.tap("BlockBuyLives.ButtonBuy");
    game.waitFor("LifeEffect");
    game.dialogs().closeAll();
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
    EXPECT_EQ(game.find("RewardEffectsLayer"), nullptr);
    EXPECT_EQ(game.find("LifeEffect"), nullptr);
    EXPECT_EQ(M3User::instance().lives().lives(), 5);
}

TEST_F(OfflineShops, theShopShowsFivePacksInTheOrderOfThePlayersKind) {
    game.openStore();
    const auto show = [&](int packs, int profile) {
        Value catalogue = Value::list();
        for (int i = packs; i >= 1; --i) {
            catalogue.append(test::json(fmt::format(
                R"({{"name": "c_coins_{0}", "shopType": 1, "priceFb": 99, "rewards": [{{"name": "coins", "count": {0}}}]}})",
                i)));
        }
        BillingItemManager::getInstance().parse(catalogue);
        User::instance().updateShopProfileType(profile);
        game.dialogs().closeAll();
        game.dialogs().createWindow(SHOP_COIN_DIALOG);
        return packsShown();
    };
    EXPECT_THAT(show(7, 1), ElementsAre("1", "2", "3", "4", "5"));
    EXPECT_THAT(show(1, 1), ElementsAre("1")) << "There is no second pack to measure savings against";
    EXPECT_THAT(show(7, 221), ElementsAre("7", "6", "5", "4", "3"));
}

TEST_F(OfflineShops, videoOffersTakeTurnsAlsoWithALimitOfZero) {
    BillingItemManager::getInstance().parse(
        test::json(R"([{"id": 1, "name": "lives_video_a"}, {"id": 2, "name": "lives_video_b"}])"));
    const auto offerAt = [](int limit, int openings) {
        context::AppContext::get<M3GameConfig>().prefailLotShowLimit = limit;
        M3Repository::getInstance().buyLivesOpeningCount = openings;
        const auto video = make<widgets::LivesVideoOffer>();
        video->offer();
        return video->item()->id();
    };
    EXPECT_THAT((std::array{offerAt(2, 1), offerAt(2, 2), offerAt(2, 4), offerAt(0, 1)}), ElementsAre(2, 1, 2, 1));
}

}  // namespace
}  // namespace game::dialogs
