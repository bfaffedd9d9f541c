/*
 * Plays the farm market and the order board through taps on their dialogs, then checks stock,
 * money, coins and slot states. TradingGame first brings a farm to a known state: a level, some
 * buildings and an emptied inventory. The tests share one MarketManager instance with the dialogs,
 * reading expected prices and orders from it and sometimes changing it directly to set up a case.
 * The last test needs no farm and shows a single panel inside a small host.
 */
#include <gmock/gmock.h>

#include "assets/CoreLoaderBase.h"
#include "dialogs/farm/market/DovizudivUIMarketBlockBoosters.h"
#include "dialogs/farm/market/marketTiles.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/market/MarketManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::test {
namespace {

using farm::MarketManager;
using testing::ElementsAre;

struct TradingGame : FarmGame {
    explicit TradingGame(int level = 6, const std::vector<const char*>& buildings = {"board", "market"})
        : FarmGame(Outside) {
        reachLevel(level);
        for (const char* const tag : buildings) {
            build(tag);
        }
        give("inventorySize", 200);
        // Giving the negative of the held amount empties each item: 7 held means -7 given. Orders
        // then start without goods, and later stock checks can expect exact numbers.
        for (const farm::FarmInventoryItem& present : user().inventory().allItems()) {
            give(present.info->name, -present.q);
        }
        enter();
        player().seconds(1);
        dialogs().closeAll();
    }

    static const farm::MarketDO& market() { return *MarketManager::instance()->marketDo(); }
    static int coins() { return player::User::instance().currency().coins; }
    static int stock(const farm::MarketResourceConfigDO& lot) {
        return MarketManager::getResourceAmount(*lot.resourceDO);
    }

    void open(std::string_view tag, std::string_view dialog) {
        tapObject(tag);
        waitFor(dialog);
        player().seconds(0.6);
    }
    void tapAndWait(std::string_view path) {
        tap(path);
        player().seconds(0.6);
    }
    void refuse(std::string_view dialog) {
        waitFor(dialog);
        dialogs().closeWindow(dialog);
        waitUntilGone(dialog);
    }
    std::vector<int> slotsOnTheBoard() {
        std::vector<int> slots;
        // The position in the result is the place on the board and the value is the slot's index,
        // so a first element of 2 means that slot 2 is shown first. A tile of another type makes
        // the reference cast throw.
        for (const auto& tile : dynamic_cast<ui::UIGridScrollController&>(waitFor("OrderItemsContainer")).tiles()) {
            slots.push_back(dynamic_cast<dialogs::DovizudivMarketItemSell&>(*tile).arrayIndex);
        }
        return slots;
    }
    bool isSelected(int slot) const { return find("order" + std::to_string(slot) + ".OrderPaperSelectedBg"); }
};

TEST(MarketDialogs, theMarketSellsLotsBoostersSlotsAndARenewal) {
    TradingGame game;
    game.give("farmMoney", -game.user().farmMoney());
    game.give("coins", 1000);
    game.open("market", farm::MARKET_DIALOG.id);
    // A copy, so price and count stay those of the offer while the market changes its array.
    // Whether the lot is sold has to be read from the market again, as below.
    const farm::MarketResourceConfigDO lot = game.market().buyResourcesArray.at(0);
    game.tap("lot0.ButtonBuy");
    game.refuse(player::LACKS_MONEY_DIALOG.id);
    EXPECT_FALSE(game.market().buyResourcesArray[0].isSold());

    game.give("farmMoney", 5000);
    const int stock = game.stock(lot);
    game.tapAndWait("lot0.ButtonBuy");
    EXPECT_EQ(game.stock(lot), stock + lot.count);
    EXPECT_EQ(game.textAt("PopupCanvas.PanelAddCoins.tfCoinsCount"), std::to_string(5000 - lot.price));
    EXPECT_TRUE(game.find("lot0.tfSold"));

    const int packPrice = game.market().buyBoostersPrice;
    game.tapAndWait("boosters.ButtonBuy");
    game.picture("market-boosters-flying");
    game.waitUntil("the boosters have landed", [&] { return !game.dialogs().isWaitViewVisible(); });
    EXPECT_EQ(game.textAt("PopupCanvas.PanelAddCoins.tfCoinsCount"), std::to_string(5000 - lot.price - packPrice));

    // Lots are numbered from 0, so the old size is the number of the added one: with lots 0 to 3
    // the new slot is lot4.
    const size_t lots = game.market().buyResourcesArray.size();
    const int coins = game.coins();
    game.tapAndWait("newSlot.ButtonBuy");
    EXPECT_TRUE(game.find("lot" + std::to_string(lots)));
    game.tapAndWait("BlockUpdate.ButtonSpeedUp");
    EXPECT_FALSE(game.find("lot0.tfSold"));
    const farm::MarketGameBalance& balance = MarketManager::marketBalance();
    EXPECT_EQ(game.coins(), coins - balance.getPurchaseBuySlotPrice() - balance.getBuySpeedUpPrice());
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

TEST(MarketDialogs, theBoardPutsReadyOrdersFirstAndSendsOne) {
    TradingGame game;
    ASSERT_EQ(game.market().sellLotsArray.size(), 4U);
    const auto order = game.market().getSellLots(2);
    for (const farm::MarketResourceConfigDO& needed : order->resources) {
        game.give(needed.name, needed.count);
    }
    MarketManager& manager = *MarketManager::instance();
    // The orders are random, and the first may happen to ask for the same goods.
    for (int tries = 0; tries < 20 && manager.haveEnoughResources(game.market().getSellLots(0)->resources); ++tries) {
        manager.speedUpCancelledSellPackRefresh(*game.market().getSellLots(0));
    }
    manager.cancelSellPack(*game.market().getSellLots(1));
    manager.cancelSellPack(*game.market().getSellLots(3));
    game.open("board", farm::MARKET_SELL_DIALOG.id);
    game.picture("orders-ready");
    // Slot 2 is ready, slot 0 lacks goods, 1 and 3 are cancelled, and 4 and 5 lie beyond the four
    // sell lots; within a group the lower index comes first.
    EXPECT_THAT(game.slotsOnTheBoard(), ElementsAre(2, 0, 1, 3, 4, 5));
    EXPECT_TRUE(game.isSelected(2) && game.find("order4.BlockLocked"));

    const int money = game.user().farmMoney();
    game.tap("ButtonSend");
    game.waitUntilGone(farm::MARKET_SELL_DIALOG.id);
    EXPECT_GE(game.user().farmMoney(), money + order->price);
    EXPECT_EQ(game.stock(order->resources.front()), 0);
}

TEST(MarketDialogs, anOrderIsDeletedReplacedAndSentWithBoughtGoods) {
    TradingGame game;
    game.give("coins", 5000);
    game.open("board", farm::MARKET_SELL_DIALOG.id);
    game.tapAndWait("order1");
    game.tapAndWait("OrderItem_1");
    game.picture("orders-tooltip");
    EXPECT_TRUE(game.find("tfDescr"));
    // Deleting starts the slot's timer and moves the selection to slot 0, which is why order1 has
    // to be tapped again below.
    game.tapAndWait("ButtonDelete");
    EXPECT_TRUE(game.find("order1.BlockTimer"));
    EXPECT_TRUE(game.isSelected(0));

    game.tapAndWait("order1");
    game.picture("orders-cancelled");
    game.tapAndWait("BlockOrderCancel.ButtonBuy");
    EXPECT_FALSE(game.market().isSellPackCancelled(1));
    EXPECT_TRUE(game.isSelected(1));

    const auto order = game.market().getSellLots(1);
    game.tap("ButtonSend");
    game.tap(std::string(player::NO_RESOURCES_DIALOG.id) + ".ButtonBuy");
    game.waitUntil("the order is sent", [&] { return MarketManager::instance()->getLastSoldPack() == order; });
    game.waitUntil("the board is closed", [&] { return !game.dialogs().getWindow(farm::MARKET_SELL_DIALOG.id); });
}

TEST(MarketDialogs, anOrderIsReplacedAlsoWhenNoOtherCropIsKnown) {
    TradingGame game(2, {"board"});
    ASSERT_EQ(game.user().level(), 2);
    game.open("board", farm::MARKET_SELL_DIALOG.id);
    game.tapAndWait("order0");
    game.tapAndWait("ButtonDelete");
    game.tapAndWait("order0");
    const int coins = game.coins();
    const int price = std::stoi(game.textAt("BlockOrderCancel.ButtonBuy.tfPrice"));
    game.tapAndWait("BlockOrderCancel.ButtonBuy");
    game.picture("orders-replaced");
    EXPECT_TRUE(game.find("order0.BlockNormal"));
    EXPECT_EQ(game.coins(), coins - price);
}

TEST(MarketDialogs, goodsBoughtForAnOrderThatHasGoneSendNoOther) {
    TradingGame game;
    game.give("coins", 5000);
    game.open("board", farm::MARKET_SELL_DIALOG.id);
    game.tap("ButtonSend");
    game.waitFor(player::NO_RESOURCES_DIALOG.id);
    // The order is cancelled behind the open dialog, between its request for goods and the
    // purchase. Buying must still close the dialog but must send nothing.
    MarketManager::instance()->cancelSellPack(*game.market().getSellLots(0));
    game.tap(std::string(player::NO_RESOURCES_DIALOG.id) + ".ButtonBuy");
    game.waitUntilGone(player::NO_RESOURCES_DIALOG.id);
    game.player().seconds(1);
    EXPECT_EQ(MarketManager::instance()->getLastSoldPack(), nullptr);
    EXPECT_TRUE(game.find(farm::MARKET_SELL_DIALOG.id));
}

TEST(MarketDialogs, theWaitScreenGoesWhenNoAnswerIsHeard) {
    TradingGame game;
    game.open("board", farm::MARKET_SELL_DIALOG.id);
    // Stopped after the board has opened, so the deletion gets no answer. The wait view is still
    // up 0.6 seconds after the tap and must be gone 10 seconds later.
    MarketManager::instance()->stop();
    game.tapAndWait("ButtonDelete");
    EXPECT_TRUE(game.dialogs().isWaitViewVisible());
    game.player().seconds(10);
    EXPECT_FALSE(game.dialogs().isWaitViewVisible());
}

// A small parent that can hold the panel. The bound name makes the template's child OrderInfo
// arrive in the panel field, which is null until then, so the test touches it after show.
struct OrderInfoHost : ui::UIOrientation {
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<OrderInfoHost, UIOrientation>("test.OrderInfoHost").bind(&OrderInfoHost::panel, "OrderInfo");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    dialogs::DovizudivUIMarketOrderInfo* panel = nullptr;
};

TEST(MarketDialogs, theBoostersBlockShowsAPackWithItsDiscount) {
    EmptyGame game;
    const auto host = make<OrderInfoHost>();
    host->setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    host->setTemplates({.socialLandscape = "MarketOrderInfo_landscape"});
    game.show(host);
    host->panel->blockOrder->setVisible(false);
    host->panel->blockOrderCancel->setVisible(false);
    dialogs::DovizudivUIMarketBlockBoosters& block = *host->panel->blockBoosters;
    EXPECT_FALSE(game.find("OldPriceBlock"));

    // Tiles are numbered from 1 in list order, so wand with its count of 3 is Booster_2.
    block.setCurrentBoosters(std::vector<farm::MarketBuyBoosterDO>{{"paw", 1}, {"wand", 3}, {"move", 2}});
    block.setBoostersPrice(320);
    block.setBoostersOldPrice(400);
    block.setBoostersBadgeText(block.getBoostersBadgeText(20));
    game.player().seconds(0.3);
    game.picture("market-boosters-block");
    EXPECT_EQ(game.textAt("Booster_2.tfBoosterCount"), "3");
    EXPECT_EQ(game.textAt("tfOldPrice") + game.textAt("tfSalePercent"), "400-20%");
    // The third tile is centred between the first two: with those at 10 and 110 it belongs at 60,
    // since 60 * 2 = 10 + 110.
    EXPECT_FLOAT_EQ(game.waitFor("Booster_3").x() * 2, game.waitFor("Booster_1").x() + game.waitFor("Booster_2").x());

    // A shorter list must fill the first tile and remove the leftovers: move goes from Booster_3
    // to Booster_1, and a discount of 0 takes the badge away.
    block.setCurrentBoosters(std::vector<farm::MarketBuyBoosterDO>{{"move", 1}});
    block.setBoostersBadgeText(block.getBoostersBadgeText(0));
    EXPECT_EQ(block.getUIBlockByBoosterName("move"), game.find("Booster_1"));
    EXPECT_FALSE(block.getUIBlockByBoosterName("wand") || game.find("Booster_2") || game.find("SaleBadge"));
}

}  // namespace
}  // namespace game::test
