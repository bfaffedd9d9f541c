#include <gtest/gtest.h>

#include "match3/goals/near_miss/FuuuChecker.h"
#include "player/M3Repository.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserAdOffer.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/player/HeadlessPlayer.h"
#include "ui/elements/UIElementFreezable.h"
#include "widgets/boosters/StartBoosterTile.h"
#include "widgets/boosters/VideoBoosterInfo.h"

namespace game::dialogs {
namespace {

using player::M3Repository;
using player::M3User;
using test::SampleLevelState;

struct HudDialogs : testing::Test, test::EmptyGame {
    static int coins() { return player::User::instance().currency().coins; }
    static int stockOf(std::string_view booster) { return M3User::instance().boosters().getCount(booster); }
    static bool isOpen(std::string_view id) { return dialogs().isWindowOpened(id); }

    Ref<SampleLevelState> pause(int level) {
        const Ref<SampleLevelState> state = SampleLevelState::get("02-two-colours.json", level);
        const auto params = make<player::GamePauseWindowParams>();
        params->state = state;
        params->fuuuChecker = state->injector()->get<match3::FuuuChecker>();
        dialogs().createWindow(player::GAME_PAUSE_DIALOG, params);
        return state;
    }
    void waitUntilClosed(std::string_view id) {
        waitUntil("the dialog has closed", [&] { return !isOpen(id); });
    }
};

/// Tells whether the panels of the game are frozen.
struct ProbePanel : ui::UIElementFreezable {
    void construct() override {
        UIElementFreezable::construct();
        onUIInitialized();
    }
};

TEST_F(HudDialogs, theShopSellsAPackForCoinsAndCloses) {
    const auto panel = make<ProbePanel>();
    for (const bool hasCostInReward : {false, true}) {
        if (hasCostInReward) {
            player::BillingItemManager::getInstance().parse(test::json(R"([{"name": "b_wand_3", "reward": {"buy": [
                {"items": [{"item": "coins", "q": -90}, {"item": "wand", "q": 3}]}]}}])"));
        }
        const int coinsBefore = coins();
        const int wandsBefore = stockOf("wand");
        dialogs().createWindow(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>("wand"));
        waitFor("PopupCanvas.ButtonBuy");
        EXPECT_EQ(textAt("tfBoosterCount.tfBoosterCount"), "x3");
        EXPECT_EQ(textAt("tfCoinsCount.tfCoinsCount"), "90");
        tap("PopupCanvas.ButtonBuy");
        waitFor("UIMessage");
        EXPECT_TRUE(textAt("UIMessage.tfLabel").starts_with("+3 ")) << textAt("UIMessage.tfLabel");
        waitUntilClosed(player::BOOSTER_SHOP_DIALOG.id);
        EXPECT_EQ(coins(), coinsBefore - 90);
        EXPECT_EQ(stockOf("wand"), wandsBefore + 3);
        EXPECT_FALSE(panel->isFreezed());
        waitUntilGone("UIMessage");
    }
    panel->dispose();
}

TEST_F(HudDialogs, aPurchaseThatFailsLeavesTheShopOpenAndThePanelsUnfrozen) {
    openStore();
    player::BillingItemManager::getInstance().getItemById("b_paw_1")->setDbPrice(1'000'000);
    const auto panel = make<ProbePanel>();
    dialogs().createWindow(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>("paw"));
    for (int attempt = 0; attempt < 2; ++attempt) {
        tap("PopupCanvas.ButtonBuy");
        waitUntil("another dialog", [] { return dialogs().currentWindow()->name() != player::BOOSTER_SHOP_DIALOG.id; });
        player().seconds(1);
        dialogs().currentWindow()->close();
        player().seconds(1);
        EXPECT_TRUE(isOpen(player::BOOSTER_SHOP_DIALOG.id));
        EXPECT_FALSE(panel->isFreezed());
        EXPECT_NE(log.takeErrors().find("order failed"), std::string::npos);
    }
    panel->dispose();
}

TEST_F(HudDialogs, aBoosterThatIsNotInTheCatalogueOpensNoShop) {
    dialogs().createWindow(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>("makeLine"));
    player().seconds(1);
    EXPECT_FALSE(isOpen(player::BOOSTER_SHOP_DIALOG.id));
    EXPECT_NE(log.takeErrors().find("b_makeLine_1"), std::string::npos);
}

TEST_F(HudDialogs, theStartBoosterPickerTogglesBuysAndDropsWhatCannotBeTaken) {
    M3Repository& repository = M3Repository::getInstance();
    using Selection = std::map<std::string, bool>;
    repository.setBoostersAvailability(Value::map({{"makeIceCream", 50}}));
    M3User::instance().boosters().parse(Value::map({{"makeSuper", 2}, {"makeIceCream", 2}, {"explodeSquare", 0}}));
    repository.selectedStartBoosters = {
        {"makeSuper", true}, {"makeIceCream", true}, {"explodeSquare", true}, {"makeSuper_video", true}};
    const auto params = SampleLevelState::get()->startParams();
    params->startBoosters = match3::StartBoosterDataSource();
    for (const char* booster : {"makeSuper", "makeIceCream", "explodeSquare"}) {
        params->startBoosters.addData(match3::StartBoosterData(Value::map({{"type", booster}, {"available", true}})));
    }
    dialogs().createWindow(player::GAME_START_DIALOGS.normal, params);
    waitFor("LevelBoosterButton_1.LevelBoosterSelectedBg");
    EXPECT_EQ(repository.selectedStartBoosters, (Selection{{"makeSuper", true}}));
    EXPECT_FALSE(waitFor("LevelBoosterButton_2").touchable);
    EXPECT_EQ(textAt("LevelBoosterButton_2.tfLevel"), "Level 51");
    player().seconds(1);
    picture("start-boosters");

    tap("LevelBoosterButton_1");
    EXPECT_EQ(repository.selectedStartBoosters, Selection{});
    EXPECT_EQ(textAt("LevelBoosterButton_1.tfCount"), "2");

    EXPECT_TRUE(find("LevelBoosterButton_3.LevelBoosterAddBg"));
    tap("LevelBoosterButton_3");
    tap("PopupCanvas.ButtonBuy");
    waitUntilClosed(player::BOOSTER_SHOP_DIALOG.id);
    EXPECT_EQ(repository.selectedStartBoosters, (Selection{{"explodeSquare", true}}));
}

TEST_F(HudDialogs, aVideoOffersOnlyBoostersThatWereUnlockedAWhileAgo) {
    const int level = M3User::instance().findLastLevel();
    M3Repository::getInstance().setBoostersAvailability(
        Value::map({{"makeSuper", level - 4}, {"makeIceCream", level - 3}, {"explodeSquare", level - 4}}));
    match3::StartBoosterDataSource boosters;
    for (const auto& [booster, available] :
         {std::pair{"makeSuper", true}, {"makeIceCream", true}, {"explodeSquare", false}}) {
        boosters.addData(match3::StartBoosterData(Value::map({{"type", booster}, {"available", available}})));
    }
    const widgets::VideoBoosterInfo offer(boosters);
    EXPECT_EQ(offer.availableList(), std::vector<std::string>{"makeSuper"});
    EXPECT_EQ(offer.billingItem()->nameItem(), "makeSuper_video");
    for (const int viewed : {2, 3}) {
        M3User::instance().adOffer()->update(
            Value::map({{"AdsVideoStartBoosterOffer", Value::map({{"viewedCount", viewed}, {"limitCount", 3}})}}));
        EXPECT_EQ(offer.videoAvailable(), viewed < 3);
    }
}

TEST_F(HudDialogs, thePauseGoesOnOrQuitsTheLevelOnce) {
    const Ref<SampleLevelState> state = pause(1);
    tap("PopupCanvas.ButtonContinue");
    waitUntilClosed(player::GAME_PAUSE_DIALOG.id);
    EXPECT_EQ(state->finished, 0);

    waitUntilGone("PopupCanvas");
    pause(1);
    player().seconds(1);
    display::DisplayObject& exit = waitFor("PopupCanvas.ButtonExit");
    exit.dispatchEventWith(display::Event::TRIGGERED);
    exit.dispatchEventWith(display::Event::TRIGGERED);
    waitUntilClosed(player::GAME_PAUSE_DIALOG.id);
    EXPECT_EQ(state->finished, 1);
    const player::LevelResultDO& result = M3Repository::getInstance().levelResult;
    ASSERT_EQ(result.result, "level_quit");
    EXPECT_EQ(result.endedLevel()->level, 1);
}

TEST_F(HudDialogs, aQuitThatIsAnsweredWithAnErrorLeavesTheLevelAllTheSame) {
    const Ref<SampleLevelState> state = pause(70);  // the player has no record of it
    tap("PopupCanvas.ButtonExit");
    waitUntilClosed(player::GAME_PAUSE_DIALOG.id);
    EXPECT_EQ(state->finished, 1);
    EXPECT_EQ(M3Repository::getInstance().levelResult.result, "");
    EXPECT_NE(log.takeErrors().find("end level data error pause"), std::string::npos);
    EXPECT_FALSE(dialogs().isWaitViewVisible());
}

}  // namespace
}  // namespace game::dialogs
