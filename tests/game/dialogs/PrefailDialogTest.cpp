// Running out of moves: which offers are made, and how their purchase ends.

#include <gmock/gmock.h>

#include "dialogs/level_lost/PrefailSession.h"
#include "dialogs/level_lost/movesOffers.h"
#include "match3/ai/BossAIController.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterEvent.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "player/M3Repository.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/social/SocialApi.h"
#include "player/store/StandInStore.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/ShopServer.h"
#include "tests/player/social/SocialPlayer.h"
#include "tests/ui/inspectScreen.h"

namespace game::dialogs {
namespace {

using match3::M3GameEvent;
using player::M3Repository;
using player::M3User;
using player::Outcome;
using player::User;

/// Stands for the level: it counts what the dialog asks for, and answers requests for moves with `answer`, if any.
struct ScriptedLevel : Object {
    void construct() override {
        events::EventDispatcher& level = M3Repository::getInstance().eventDispatcher();
        level.addEventListener(match3::BoosterEvent::BOOSTER, {this, &ScriptedLevel::onBooster});
        level.addEventListener(M3GameEvent::CHANGE_STATE, {this, &ScriptedLevel::onGivenUp});
    }
    void onBooster(events::Event& /*event*/) {
        ++requests;
        if (answer) {
            M3Repository::getInstance().eventDispatcher().dispatchEvent(events::Event(answer));
        }
    }
    void onGivenUp(events::Event& /*event*/) { ++losses; }

    const char* answer = M3GameEvent::APPLY_BOOSTER;
    int requests = 0;
    int losses = 0;
};

void waitForPrefail(test::EmptyGame& game) {
    game.waitFor("GameLoseTemplate");
    game.waitUntil("the dialog takes touches", [&] { return game.dialogs().getWindow("GameLoseTemplate")->touchable; });
}

void openPrefail(test::EmptyGame& game) {
    game.dialogs().createWindow(player::GAME_LOSE_DIALOG, test::SampleLevelState::get()->prefailParams());
    waitForPrefail(game);
}

void tapTwice(test::EmptyGame& game, std::string_view path) {
    auto& element = dynamic_cast<ui::UIElement&>(game.waitFor(path));
    element.triggered();
    element.triggered();
}

int coinsOfPlayer() {
    return User::instance().currency().coins;
}

player::M3GameConfig& movesConfig() {
    return const_cast<player::M3GameConfig&>(player::M3GameConfig::instance());
}

void useCatalogue(const std::vector<std::string>& names) {
    Value items = Value::list();
    for (const std::string& name : names) {
        items.append(Value::map({{"id", static_cast<int>(items.size())}, {"name", name}, {"priceCoins", 60}}));
    }
    player::BillingItemManager::getInstance().parse(items);
}

TEST(PrefailDialog, boughtMovesContinueARealLevelAndClosingLosesIt) {
    test::EmptyGame game;
    movesConfig().firstLevelsWithUnlimitedLife = 0;
    test::LevelPlayer level(game);
    level.open(3);
    const auto runOutOfMoves = [&] {
        level.get<match3::LevelCounter>().setCounterValue("has_moves", level.counter("move_count") + 1);
        level.move();
        waitForPrefail(game);
    };
    runOutOfMoves();
    game.picture("prefail-in-level");
    const int coins = coinsOfPlayer();
    tapTwice(game, "MovesBuyBlock");
    game.waitUntilGone("GameLoseTemplate");
    ASSERT_TRUE(level.waitForBoard());
    EXPECT_EQ(level.movesLeft(), 5);
    EXPECT_EQ(coinsOfPlayer(), coins - 60);
    EXPECT_EQ(M3User::instance().boosters().bonusMoves(), 0);

    runOutOfMoves();
    game.tap("GameLoseTemplate.ButtonClose");
    game.waitFor("LooseLifeTemplate");
    game.waitFor("RetryDialog");
    game.player().seconds(1);
    game.picture("retry-in-level");
}

TEST(PrefailDialog, movesBoughtAfterTheFoxHasWonCanBePlayed) {
    constexpr int COLOURED_CELLS = 90;
    test::EmptyGame game;
    test::LevelPlayer level(game);
    level.open(COLOURED_CELLS);
    int lightCells = 4;
    for (match3::GameCell* cell : level.state()->field()->fieldTable()->selectCells(nullptr)) {
        cell->cellColor = lightCells-- > 0 ? match3::CellColor::LIGHT : match3::CellColor::DARKNESS;
    }
    level.get<match3::BossAIController>().bossCounter()->setCounterValue(match3::CellColor::DARKNESS->nameColor, 0);
    level.get<match3::CellColorController>().setupSource();
    level.move();
    waitForPrefail(game);
    EXPECT_EQ(game.textAt("GameLoseTemplate.tfTitle.tfTitle"), "The dark has won!") << "there are moves left";
    game.tap("MovesBuyBlock");
    game.waitUntilGone("GameLoseTemplate");
    level.move();
    EXPECT_TRUE(level.waitForBoard()) << "the next move has lost the level again";
}

TEST(PrefailDialog, movesThatTheLevelRefusesOrIgnoresArePaidForOnlyOnce) {
    test::EmptyGame game;
    const auto level = make<ScriptedLevel>();
    const int coins = coinsOfPlayer();
    openPrefail(game);
    for (const char* answer : {M3GameEvent::BOOSTER_REFUSED, static_cast<const char*>(nullptr)}) {
        level->answer = answer;
        game.tap("MovesBuyBlock");
        game.player().seconds(1);
        EXPECT_EQ(game.dialogs().getWindow("GameLoseTemplate")->touchable, answer != nullptr);
    }
    level->answer = M3GameEvent::APPLY_BOOSTER;
    game.tap("MovesBuyBlock");
    game.waitUntilGone("GameLoseTemplate");
    EXPECT_EQ(level->requests, 3);
    EXPECT_EQ(coinsOfPlayer(), coins - 60);
    EXPECT_EQ(level->losses, 0);
}

TEST(PrefailDialog, aPlayerWhoCannotPayCanStillGiveUp) {
    test::EmptyGame game;
    const auto level = make<ScriptedLevel>();
    player::BillingItemManager::getInstance().getItemById(PLAIN_MOVES_OFFER)->setDbPrice(9000);
    openPrefail(game);
    game.tap("MovesBuyBlock");
    game.player().seconds(1);
    for (int i = 0; i < 5 && game.dialogs().currentWindow()->name() != "GameLoseTemplate"; ++i) {
        game.dialogs().currentWindow()->close();
        game.player().seconds(1);
    }
    tapTwice(game, "GameLoseTemplate.ButtonClose");
    EXPECT_EQ(level->requests, 0);
    EXPECT_EQ(level->losses, 1);
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("order failed"));
}

TEST(MovesOffers, followThePlayersProfileAndStock) {
    test::EmptyGame game;
    const auto second = [] {
        const MovesOffers offers = chooseMovesOffers(1, false);
        return offers.second ? offers.second->nameItem() : "";
    };
    M3Repository::getInstance().setBoostersAvailability(Value::map({{"paw", 0}}));
    M3User::instance().boosters().setCount("paw", 1);
    EXPECT_EQ(second(), "") << "the player has the booster";
    M3User::instance().boosters().setCount("paw", 0);
    EXPECT_EQ(second(), "bonusMoves_lot2_profile1");
    User::instance().updateShopProfileType(221);
    EXPECT_EQ(second(), "bonusMoves_lot2_profilewhale");
    User::instance().updateProfileType(41);
    User::instance().updateShopProfileType(41);
    EXPECT_EQ(second(), ASK_MOVES_OFFER);
    PrefailSession::getInstance().askedLevels.insert(1);
    EXPECT_EQ(second(), "bonusMoves_lot2_profile4");
}

TEST(MovesOffers, theOfferForAFirstPaymentCostsMoreThanThePlayerHas) {
    test::EmptyGame game;
    Value record = test::OnlineGame::record().clone();
    record.set("availableFirstPayMoves", true);
    M3Repository::getInstance().setUser(record);
    movesConfig().movesActionName = "firstMoves";
    movesConfig().movesActionCoinCondition = 200;
    movesConfig().movesActionMinPrice = 100;
    useCatalogue({"bonusMoves_lot1", "firstMoves"});
    for (const auto& [coins, step, price] : {std::tuple{130, 50, 200}, {150, 50, 200}, {20, 50, 60}, {130, 0, 131}}) {
        movesConfig().movesActionCoinAdd = step;
        User::instance().currency().coins = coins;
        const Ref<player::BillingItem> offer = chooseMovesOffers(1, false).first;
        EXPECT_EQ(offer->nameItem(), "firstMoves");
        EXPECT_EQ(offer->price(), price) << coins;
        EXPECT_EQ(offer->getClientParam("priceCoins").asInt(), price == 60 ? 0 : price);
    }
}

TEST(MovesOffers, besidesTheOneForAFirstPaymentIsAnotherForEveryTypeOfPlayer) {
    test::EmptyGame game;
    Value record = test::OnlineGame::record().clone();
    record.set("availableFirstPayMoves", true);
    M3Repository::getInstance().setUser(record);
    M3Repository::getInstance().setBoostersAvailability(Value::map({{"paw", 0}}));
    M3User::instance().boosters().setCount("paw", 0);
    User::instance().currency().coins = 20;
    PrefailSession::getInstance().askedLevels.insert(1);
    for (const int type : {1, 31, 32, 41, 42}) {
        User::instance().updateProfileType(type);
        User::instance().updateShopProfileType(type);
        const MovesOffers offers = chooseMovesOffers(1, false);
        EXPECT_EQ(offers.first->nameItem(), "firstPaymentMoves") << type;
        EXPECT_TRUE(offers.second) << type;
    }
}

struct PrefailOnline : testing::Test {
    void SetUp() override {
        game.waitUntil("a video is ready", [] { return player::VideoAdManager::getInstance().isAvaliable(); });
    }

    test::StandInProcess server;
    test::EmptyGame game{server.url()};
    Ref<ScriptedLevel> level = make<ScriptedLevel>();
};

TEST_F(PrefailOnline, videoOffersTakeTurns) {
    useCatalogue({"bonusMoves_lot2_video_A", "bonusMoves_lot2_video", "bonusMoves_lot2_video_B"});
    for (const auto& [limit, expected] : {std::pair{2, "ooAABBo"}, {0, "oABoABo"}}) {
        movesConfig().prefailLotShowLimit = limit;
        M3Repository::getInstance().prefailOpeningCount = 0;
        std::string lastLetters;
        for (int opening = 1; opening <= 7; ++opening) {
            lastLetters += chooseMovesOffers(1, true).second->nameItem().back();
        }
        EXPECT_EQ(lastLetters, expected);
    }
}

TEST_F(PrefailOnline, onlyAVideoThatIsWatchedBringsMoves) {
    player::StandInScript& ads = context::AppContext::get<player::StandInAdsSdk>().script;
    openPrefail(game);
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Error, Outcome::Never, Outcome::Success}) {
        EXPECT_EQ(level->requests, 0);
        ads.next("show", {.outcome = outcome});
        tapTwice(game, "ContainerMovesBlocks_right.MovesBuyBlock");
        game.player().seconds(0.5);
        game.waitUntil("the video has ended", [&] { return !game.dialogs().isWaitViewVisible(); }, 400);
        game.dialogs().closeWindow(player::AD_NOT_AVAILABLE_DIALOG.id);
    }
    game.waitUntilGone("GameLoseTemplate");
    EXPECT_EQ(ads.calls("show").size(), 4U);
    EXPECT_EQ(level->requests, 1);
    EXPECT_FALSE(M3User::instance().findLevel(1)->availableSeeAdv);
}

TEST_F(PrefailOnline, aFriendIsAskedForMovesUntilTheRequestGoesOut) {
    player::StandInScript& network = test::SocialPlayer::facebook().script;
    network.next("logIn", {});
    player::SocialApi::getInstance().login();
    game.waitUntil("the login has ended",
                   [] { return test::SocialPlayer::status() == shell::SocNetStatus::SyncComplete; });
    game.dialogs().closeAll();
    User::instance().updateShopProfileType(41);
    openPrefail(game);
    game.picture("prefail-ask");
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Never, Outcome::Success}) {
        EXPECT_EQ(level->requests, 0);
        network.next("appRequest", {.outcome = outcome});
        tapTwice(game, "MovesFreeBlock");
        game.waitUntil("the request has ended", [&] { return !game.dialogs().isWaitViewVisible(); }, 31);
    }
    game.waitUntilGone("GameLoseTemplate");
    EXPECT_EQ(network.calls("appRequest").size(), 3U);
    EXPECT_EQ(level->requests, 1);
    EXPECT_TRUE(PrefailSession::getInstance().askedLevels.contains(1));
}

TEST_F(PrefailOnline, theSaleCanBeBoughtAfterACancelledPayment) {
    game.openStore();
    User::instance().billingAction()->parse(
        Value::map({{"actionId", 1}, {"itemId", "new_payer_promotion"}, {"actionType", "Universal"}}));
    openPrefail(game);
    for (const int width : {360, 950}) {
        game.resize(width, 640);
        game.player().seconds(0.3);
        game.picture("prefail-sale-" + std::to_string(width));
        EXPECT_THAT(ui::inspectScreen(*game.dialogs().currentWindow()), testing::IsEmpty());
    }
    const int coins = coinsOfPlayer();
    for (const Outcome outcome : {Outcome::Cancel, Outcome::Success}) {
        EXPECT_EQ(coinsOfPlayer(), coins);
        test::standInStore().script.next("purchase", {.outcome = outcome});
        tapTwice(game, "SaleBuyBlock.ButtonBuy");
        while (outcome == Outcome::Success && !game.find("RewardIcon")) {
            game.player().frames();
            ASSERT_EQ(game.textAt("PanelAddCoins.tfCoinsCount"), std::to_string(coins)) << "until they have flown";
        }
        game.player().seconds(0.5);
        game.waitUntil("the payment has ended", [&] { return !game.dialogs().isWaitViewVisible(); });
        game.dialogs().closeWindow(player::PURCHASE_FAILED_DIALOG.id);
    }
    EXPECT_GT(coinsOfPlayer(), coins);
    EXPECT_EQ(test::standInStore().script.calls("purchase").size(), 2U);
    game.tap("GameLoseTemplate.ButtonClose");
    EXPECT_EQ(level->losses, 1);
}

}  // namespace
}  // namespace game::dialogs
