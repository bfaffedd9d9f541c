// Purchases and dialogs over a real level, against the stand-in server, store and video provider.

#include <gmock/gmock.h>

#include <cstdlib>

#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"
#include "flow/StateManager.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/levels/FieldBuilderDO.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/Methods.h"
#include "player/dialogs/levelDialogs.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "player/store/StandInStore.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/level/hud/BoostersPanel.h"
#include "screens/level/hud/GameFieldUI.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::screens {
namespace {

using player::BillingApi;
using player::M3Repository;
using player::M3User;
using test::LevelPlayer;

constexpr const char* MOVES_FOR_COINS = "ContainerMovesBlocks_left.MovesBuyBlock";

class LevelPurchases : public testing::Test {
protected:
    using Moment = std::pair<const char*, std::function<void()>>;

    /// Coins come as presents: who has paid is offered no videos.
    LevelPurchases() {
        constexpr int PRESENTS = 10;
        int taken = 0;
        const auto onPresent = [&taken](const Value& reply) {
            player::User::instance().updateData(reply["response"]);
            ++taken;
        };
        for (int i = 0; i < PRESENTS; ++i) {
            net::ApiConnector::getInstance().call(
                player::Methods::useSpecialOffer("comeback_gift"),
                Delegate<void(const Value&)>::closure(&M3Repository::getInstance(), onPresent));
        }
        game.waitUntil("the presents are taken", [&] { return taken == PRESENTS; });
    }

    static player::StandInScript& store() {
        return dynamic_cast<player::StandInStore&>(player::MobileBillingApi::getInstance().store()).script;
    }
    static player::StandInScript& ads() {
        return dynamic_cast<player::StandInAdsSdk&>(context::AppContext::get<player::IAdsSdk>()).script;
    }
    void buy(std::string_view item) {
        game.waitUntil("the store is ready", [] { return player::SocialApi::getInstance().isBillingReady(); });
        BillingApi::getInstance().buy(player::BillingItemManager::getInstance().getItemById(item), {}, {});
        game.waitUntil("the item is bought", [] { return !BillingApi::getInstance().hasActiveTransactions(); });
    }
    static void raise(const char* type, const Value& data = {}) {
        M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(type, false, false, data));
    }
    void waitForDialog(std::string_view id) {
        game.waitUntil(id, [&] { return game.dialogs().isWindowOpened(id); });
    }

    void reachPrefail() {
        level.open(1);
        LevelPlayer::state()->getCounter()->setCounterValue("has_moves", 0);
        raise(match3::M3GameEvent::LEVEL_FAIL, -1);
        waitForDialog(player::GAME_LOSE_DIALOG.id);
    }
    void giveUp() {
        reachPrefail();
        game.tap("GameLoseTemplate.ButtonClose");
    }
    void reachLivesShop() {
        giveUp();
        waitForDialog(player::RETRY_DIALOGS.normal.id);
        player::User::instance().updateData(
            test::json(R"({"lives": {"lives": 0, "maxLives": 5, "livesRestored": 9e12}})"));
        game.waitUntil("replay is tapped", [this] {
            return game.tapIfPossible("ButtonRetry") || game.tapIfPossible("ButtonRetry_center");
        });
    }
    void buyBoosterInLevel() {
        level.open(1);
        M3User::instance().boosters().parse(Value::map({{"paw", 0}}));
        LevelPlayer::state()->getUI()->boostersPanel().setLockedBoosters({});
        game.tap("BoosterSwordButton");
        game.tap("BoosterShopTemplate.ButtonBuy");
    }

    std::vector<Moment> moments() {
        return {
            {"moves are paid for",
             [this] {
                 reachPrefail();
                 game.tap(MOVES_FOR_COINS);
             }},
            {"the star of the moves flies",
             [this] {
                 reachPrefail();
                 game.tap(MOVES_FOR_COINS);
                 game.waitUntil("the moves are there", [] { return LevelPlayer::movesLeft() > 0; });
             }},
            {"the loss is reported", [this] { giveUp(); }},
            {"a video for a life plays",
             [this] {
                 reachLivesShop();
                 ads().next("show", {.delay = 3});
                 game.tap("BlockFreeLives.ButtonVideo");
             }},
            {"a bought life flies",
             [this] {
                 reachLivesShop();
                 game.tap("BlockBuyLives.ButtonBuy");
                 game.waitFor("LifeEffect");
             }},
            {"a booster is paid for", [this] { buyBoosterInLevel(); }},
            {"a bought booster flies",
             [this] {
                 buyBoosterInLevel();
                 game.waitFor("RewardIcon");
             }},
            {"quitting is reported",
             [this] {
                 level.open(1);
                 M3Repository::getInstance().dispatchEvent(events::Event(match3::M3GameEvent::CLOSE_LEVEL_CLICK));
                 game.tap("GamePauseTemplate.ButtonExit");
             }},
            {"the win is reported",
             [this] {
                 level.open(1);
                 raise(match3::M3GameEvent::LEVEL_COMPLETE);
                 waitForDialog(player::GAME_WIN_DIALOGS.normal.id);
             }},
            // The payment comes last, because it ends the videos.
            {"the store is asked for coins",
             [this] {
                 reachPrefail();
                 game.tap("RewardEffectsLayer.PanelAddCoins");
                 store().next("purchase", {.delay = 3});
                 game.tap("c_coins_1.ButtonBuy");
                 game.player().seconds(1);
             }},
        };
    }

    /// Late answers are given time to arrive; then a touch must reach the ground, and a dialog must be able to open.
    void expectFreeScreen() {
        game.player().seconds(1);
        game.waitUntil("the purchase has ended", [this] {
            return !BillingApi::getInstance().hasActiveTransactions() && !game.dialogs().isWaitViewVisible() &&
                   !game.dialogs().currentWindow() && flow::StateManager::getInstance().isStateStarted();
        });
        game.player().seconds(1);
        const display::Stage& stage = *display::Scenery::current->stage();
        const auto* const hit = dynamic_cast<display::Quad*>(display::Scenery::current->stage()->hitTest(
            {static_cast<float>(stage.stageWidth) / 2, static_cast<float>(stage.stageHeight) / 2}, true));
        EXPECT_TRUE(hit && hit->parent() == shell::ApplicationLayers::getInstance()->gameLayer.get());
        EXPECT_EQ(flow::StateManager::getInstance().currentState()->stateName(), test::EmptyApp::STATE);
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
        EXPECT_FALSE(game.find("RewardEffectsLayer"));
        EXPECT_FALSE(game.find("LifeEffect"));
        game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
        EXPECT_TRUE(game.dialogs().isWindowOpened(shell::ALERT_DIALOG.id));
        game.dialogs().closeAll();
        EXPECT_EQ(game.log.takeErrors(), "");
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
    LevelPlayer level{game};
};

TEST_F(LevelPurchases, leavingInTheMiddleOfOneLeavesTheScreenFree) {
    for (const auto& [name, reach] : moments()) {
        SCOPED_TRACE(name);
        reach();
        flow::StateManager::getInstance().manualStateRequest(test::EmptyApp::STATE, {});
        expectFreeScreen();
    }
}

/// A restart takes long, so it is tried only during the flights, unless ALL_MOMENTS is set.
TEST_F(LevelPurchases, restartingInTheMiddleOfOneLeavesTheScreenFree) {
    for (const auto& [name, reach] : moments()) {
        if (!std::getenv("ALL_MOMENTS") && !std::string_view(name).ends_with("flies")) {
            continue;
        }
        SCOPED_TRACE(name);
        reach();
        const Weak<Object> before = refTo(&M3Repository::getInstance());
        M3Repository::getInstance().reloadPage();
        game.waitUntil("the game has started anew", [&] {
            return before.expired() && shell::Repository::getInstance() &&
                   shell::Repository::getInstance()->gameStarted;
        });
        expectFreeScreen();
    }
}

TEST_F(LevelPurchases, aLifeBoughtFromTheRetryDialogReplaysTheLevel) {
    reachLivesShop();
    const int coins = player::User::instance().currency().coins;
    game.tap("BlockBuyLives.ButtonBuy");
    game.waitUntil("the level is built anew",
                   [] { return LevelPlayer::state() && LevelPlayer::state()->builderDO()->reload; });
    EXPECT_TRUE(level.waitForBoard());
    EXPECT_EQ(player::User::instance().currency().coins, coins - 100);
    EXPECT_FALSE(game.find("RewardEffectsLayer"));
}

TEST_F(LevelPurchases, theServerKeepsWhatMakesALevelEasier) {
    level.open(1);
    const int moves = LevelPlayer::movesLeft();
    giveUp();
    waitForDialog(player::RETRY_DIALOGS.normal.id);
    net::ApiConnector::getInstance().call(player::Methods::makeSimplificationByBooster(1, 1));
    giveUp();
    waitForDialog(player::RETRY_DIALOGS.normal.id);
    game.restart();
    level.open(1);
    EXPECT_EQ(LevelPlayer::movesLeft(), moves + 1);
    EXPECT_EQ(LevelPlayer::get<match3::StoneGenerator>().ease()->key, "medium");
}

TEST_F(LevelPurchases, aStartBoosterWonByAVideoIsPlacedAndCostsNoneOfTheStock) {
    buy("b_makeSuper_3");
    const int stock = M3User::instance().boosters().getCount("makeSuper");
    giveUp();
    M3Repository::getInstance().setBoostersAvailability(
        Value::map({{"makeSuper", -9}, {"makeIceCream", 99}, {"explodeSquare", 99}}));
    M3User::instance().adOffer()->update(
        test::json(R"({"AdsVideoStartBoosterOffer": {"viewedCount": 0, "limitCount": 1}})"));
    ads().next("show", {});
    auto& label = dynamic_cast<display::TextField&>(game.waitFor("RetryDialog.ButtonVideoBooster.tfLabel"));
    game.player().seconds(1);
    game.picture("retry-video-booster");
    const Rectangle booster = game.waitFor("RetryDialog.ButtonVideoBooster.ContainerImage").getBounds(label.stage());
    EXPECT_GT(booster.x - label.localToGlobal({label.textBounds().right(), 0}).x, 4)
        << "the text runs into the picture";
    game.tap("RetryDialog.ButtonVideoBooster");
    game.waitUntil("the level is built anew",
                   [] { return LevelPlayer::state() && LevelPlayer::state()->builderDO()->reload; });
    EXPECT_THAT(LevelPlayer::state()->builderDO()->selectedStartBoosters, testing::ElementsAre("makeSuper_video"));
    level.move();
    game.player().seconds(2);
    EXPECT_EQ(M3User::instance().boosters().getCount("makeSuper"), stock);
}

}  // namespace
}  // namespace game::screens
