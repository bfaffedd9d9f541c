/*
 * Checks how catalogue records become items: their prices, discounts, reward texts and stored
 * parameters, and which offers a player's groups select. Most cases build a BillingItem or a
 * BillingItemManager straight from JSON. The last test uses a game with a server instead, because
 * the local price texts and the availability of an action depend on what arrives with the
 * connection.
 */
#include <gtest/gtest.h>

#include "platform/engine/Clock.h"
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItem.h"
#include "player/billing/BillingItemManager.h"
#include "services/storage/LocalData.h"
#include "shell/Repository.h"
#include "tests/player/ShopServer.h"

namespace game::player {
namespace {

using test::json;

// A space follows each name, the last one too, so the expected lists below end in a space.
std::string namesOf(const BillingItemManager::Items& items) {
    std::string names;
    for (const Ref<BillingItem>& item : items) {
        names += item->nameItem() + " ";
    }
    return names;
}

TEST(BillingItem, TakesItsPriceFromTheFirstPricePointThatHasOne) {
    test::HeadlessPlayer game;
    const struct {
        const char* record;
        bool isReal;
        float price;
        int discount;
    } cases[] = {{R"({"priceFb": 499, "priceOk": 7, "priceCoins": 9})", true, 4.99F, 0},
                 {R"({"priceOk": 199, "priceOkOld": 398, "priceFbOld": 999})", true, 1.99F, 50},
                 {R"({"priceCoins": 60, "priceCoinsOld": 100})", false, 60, 40},
                 {R"({"priceCoins": 60, "priceCoinsOld": 100, "discount": 25})", false, 60, 25},
                 {"{}", false, 0, 0}};
    for (const auto& c : cases) {
        const BillingItem item(json(c.record));
        EXPECT_EQ(std::tuple(item.isRealPayment(), item.price(), item.discount()),
                  std::tuple(c.isReal, c.price, c.discount))
            << c.record;
    }

    shell::Repository::getInstance()->socialUser.exchangeRate =
        shell::ExchangeRate(json(R"({"currency_offset": 100, "usd_exchange_inverse": 2, "user_currency": "NZD"})"));
    // The inverse rate doubles the price, 4.99 to 9.98. A record that has a pricepoint_id, as in
    // the next line, is not converted.
    EXPECT_FLOAT_EQ(BillingItem(json(R"({"priceFb": 499})")).price(), 9.98F);
    EXPECT_FLOAT_EQ(BillingItem(json(R"({"priceFb": 499, "pricepoint_id": ""})")).price(), 4.99F);
}

TEST(BillingItem, FillsItsRewardsIntoTexts) {
    const BillingItem item(json(R"({"rewards": [{"name": "unlimitedLives", "count": 5400},
        {"name": "coins", "count": 400, "extraCount": 100}], "reward": {"buy": [{"items": [{"item": "paw", "q": 2}]}]}})"));
    // Coins include the extra ones, 400 + 100, and 5400 seconds of lives become 1.5 hours. Of
    // three braces the outer pair stays as text. An unknown reward leaves a visible note, while a
    // name with a space and an unclosed brace are left alone.
    EXPECT_EQ(item.textByRewards("{{coins}}+{{{paw}}} {{unlimitedLives}}h {{wand}} {{a b}} {{"),
              "500+{2} 1.5h ('wand' not found) {{a b}} {{");
    // The count is that of the coins without the extra 100, even though another reward comes
    // first.
    EXPECT_EQ(item.count(), 400);
}

TEST(BillingItem, KeepsItsClientParametersForALaterRun) {
    test::HeadlessPlayer game;
    // Builds a new item on every call, so whatever it returns can only have come from storage.
    const auto restored = [] {
        BillingItem item(json(R"({"name": "piggy_bank"})"));
        item.restoreClientParams();
        return Value(item.getClientParams());
    };
    BillingItem item(json(R"({"name": "piggy_bank"})"));
    item.addClientParam("multiplier", 40);
    item.saveClientParams();
    game.restart();
    EXPECT_EQ(restored(), json(R"({"multiplier": 40})"));
    item.clearCliendParams();
    EXPECT_TRUE(restored().isNull());
    // Damaged text under the item's name must read as no parameters instead of raising an error.
    services::LocalData::getInstance().setString("piggy_bank", "{damaged");
    EXPECT_TRUE(restored().isNull());
}

TEST(BillingItemManager, FallsBackFromThePlayersGroupsToEverybodys) {
    BillingItemManager catalogue;
    catalogue.parse(json(R"([
        {"name": "offer_all", "isShopItem": true}, {"name": "offer_ab3", "shopType": 1, "testAB": 3},
        {"name": "offer_g2", "shopType": 1, "profileGroup": 2}, {"name": "also_g2", "shopType": 1, "profileGroup": 2},
        {"name": "offer_ab4_g2", "shopType": 1, "testAB": 4, "profileGroup": 2}, {"name": "money", "shopType": 2}])"));
    const std::tuple<int, int, const char*> cases[] = {
        {4, 2, "offer_ab4_g2 "}, {3, 2, "offer_g2 also_g2 "}, {3, 1, "offer_ab3 "}, {9, 9, "offer_all "}};
    for (const auto& [testAB, group, expected] : cases) {
        const BillingItemManager::Items packs = catalogue.getShopCoins(testAB, group, BillingItem::ShopType::Coins);
        EXPECT_EQ(namesOf(packs), expected);
        // The search by name prefix must follow the same ranking, so it finds the first pack of
        // each list.
        EXPECT_EQ(catalogue.getOfferByName("offer", testAB, group), packs.front());
    }

    // Parsing is all or nothing: one bad record rejects the whole list, and the earlier catalogue
    // stays, so money is still found while good is not.
    EXPECT_THROW(catalogue.parse(json(R"([{"name": "good"}, {"name": "bad", "reward": {"buy": 1}}])")),
                 std::invalid_argument);
    EXPECT_TRUE(catalogue.getItemById("money") && !catalogue.getItemById("good"));
}

TEST(BillingItem, GetsItsLocalPricesFromTheStore) {
    test::ShopServer server;
    test::HeadlessPlayer game(server.serving({.config = R"({"billingItems": [
        {"name": "small", "priceFb": 199, "rewards": [{"name": "coins", "count": 100}]},
        {"name": "big", "priceFb": 999, "priceFbOld": 1999, "rewards": [{"name": "coins", "count": 1000}]},
        {"name": "empty", "priceFb": 99}]})"}));
    const auto item = [](const char* name) { return BillingItemManager::getInstance().getItemById(name).get(); };
    const auto isOnSale = [](int actionId, int64_t expires) {
        return BillingAction(Value::map({{"actionId", actionId}, {"itemId", "big"}, {"expires", expires}})).available();
    };
    // Until the connection is made no local price is known, and an action for the item is not
    // available either.
    EXPECT_EQ(item("big")->priceText(), "Not found");
    EXPECT_FALSE(isOnSale(1, 0));

    server.connect(game);
    EXPECT_EQ(item("big")->priceTextWithoutCurrecy(), "9.99");
    EXPECT_EQ(item("big")->oldPriceTextWithoutCurrecy(), "19.99");
    EXPECT_EQ(item("small")->oldPriceTextWithoutCurrecy(), "");
    // Compares the price per coin: 9.99 for 1000 against 1.99 for 100 is about 49.8 percent less,
    // rounded to 50. The reverse comparison gives 0 instead of a negative number, and so does an
    // item without coins.
    EXPECT_EQ(BillingItem::getDiscount(item("big"), item("small")), 50);
    EXPECT_EQ(BillingItem::getDiscount(item("small"), item("big")), 0);
    EXPECT_EQ(BillingItem::getDiscount(item("big"), item("empty")), 0);

    const int64_t now = game.player().game().clock().utcMilliseconds();
    // An expiry of 0 means no end. Otherwise the action runs until just before the given
    // millisecond, so one that expires now is already over; an actionId of 0 is never on sale.
    EXPECT_TRUE(isOnSale(1, 0) && isOnSale(1, now + 1000));
    EXPECT_FALSE(isOnSale(1, now) || isOnSale(0, 0));
}

}  // namespace

}  // namespace game::player
