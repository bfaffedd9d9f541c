/*
 * Checks shop tiles by putting them on an otherwise empty game and reading texts, positions and
 * scales of their children through dotted paths. A test parses a pack from JSON, shows a named
 * tile, fills it, and then looks up paths that start with that name. The fixture opens the store
 * before anything else and gathers in one list the ids that the tiles report when they are tapped.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/tween/Tweens.h"
#include "player/billing/BillingItemManager.h"
#include "shell/Repository.h"
#include "shell/config/PlatformInfo.h"
#include "tests/game/EmptyGame.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/ui/inspectScreen.h"
#include "widgets/shop/ShopActionItem.h"
#include "widgets/shop/ShopCoinItem.h"

namespace game::widgets {
namespace {

using player::BillingItem;
using testing::ElementsAre;

struct ShopItems : testing::Test {
    ShopItems() { game.openStore(); }

    /// The store prices it by its name: c_coins_1 at 0.99, c_coins_3 at 4.99.
    static Ref<BillingItem> pack(int number, std::string_view fields) {
        // Doubled braces are literal ones for fmt, while the fields are inserted as they are.
        // pack(1, R"("priceFb": 99)") reads {"name": "c_coins_1", "priceFb": 99}. The fields may
        // not be empty, as a comma stands before them.
        return make<BillingItem>(test::json(fmt::format(R"({{"name": "c_coins_{}", {}}})", number, fields)));
    }

    template <class Item>
    Ref<Item> showTile(const std::string& name) {
        const auto tile = make<Item>();
        // The name is the first part of every path to the tile's children, so tiles of one test
        // need different names.
        tile->setName(name);
        tile->setCallback(
            IShopItem::Callback::closure(tile.get(), [this](const std::string& id) { taps.push_back(id); }));
        // The tiles stand at x 20, 420 and 820. A fourth would cover the first, as the height
        // stays the same.
        game.show(tile, {20 + static_cast<float>(_tiles % 3) * 400, 40});
        ++_tiles;
        return tile;
    }

    test::EmptyGame game;
    std::vector<std::string> taps;

private:
    int _tiles = 0;
};

TEST_F(ShopItems, aPackShowsOneOfItsLooks) {
    const auto standard = pack(1, R"("priceFb": 99, "rewards": [{"name": "coins", "count": 300}])");
    const auto plain = showTile<ShopCoinItem>("Plain");
    // The pack is compared with itself, so there is no saving and no DiscountPlate.
    plain->setContent(standard, 1, standard.get());
    EXPECT_EQ(game.textAt("Plain.SingleCoinsBlock.tfPackPrice"), "300");
    EXPECT_EQ(game.find("Plain.DiscountPlate"), nullptr);
    EXPECT_EQ(game.find("Plain.ButtonBuy")->y(), game.find("Plain.BtnAlignContainer")->y());

    const auto lives = showTile<ShopCoinItem>("Lives");
    lives->setContent(
        pack(
            3,
            R"("priceFb": 499, "rewards": [{"name": "coins", "count": 2016}, {"name": "unlimitedLives", "count": 7200}])"),
        4, standard.get());
    EXPECT_EQ(game.find("Lives.SingleCoinsBlock"), nullptr);
    // 7200 seconds are two hours. Only the start of the text is checked, which leaves the format
    // of the rest open.
    EXPECT_THAT(game.textAt("Lives.tfLifesTimer"), testing::StartsWith("2"));
    // At the standard price of 300 coins for 0.99, 2016 coins would cost about 6.65. The pack
    // costs 4.99, which is 75% of that.
    EXPECT_EQ(game.textAt("Lives.DiscountPlate.tfLabel"), "Save 25%");
    EXPECT_EQ(game.textAt("Lives.tfPackName"), "Barrel of coins");

    const auto sale = showTile<ShopCoinItem>("Sale");
    // An old price above the present one selects the sale look. These coins are cheaper than
    // standard ones too, yet that look has no DiscountPlate.
    sale->setContent(pack(3, R"("priceFb": 499, "priceFbOld": 999, "rewards": [{"name": "coins", "count": 3600}])"), 5,
                     standard.get());
    EXPECT_EQ(game.textAt("Sale.FreeCoinsBlock.tfPackPrice"), "3600");
    EXPECT_EQ(game.find("Sale.DiscountPlate"), nullptr);

    // The bubble's scale swings between 1 and 0.9: it is near 0.9 after this step and back at 1
    // after the next one of the same length.
    game.player().seconds(0.7);
    game.picture("shop-items");
    EXPECT_THAT(ui::inspectScreen(*plain->parent()->parent()), testing::IsEmpty());
    EXPECT_NEAR(game.find("Sale.BubbleSale")->scaleX(), 0.9, 0.01);
    game.player().seconds(0.7);
    EXPECT_NEAR(game.find("Sale.BubbleSale")->scaleX(), 1, 0.01);
    // Counted while the bubble still pulses. Removing the tile has to end its tweens, or they
    // would go on for a tile that has left the screen. Other tweens may be running, so the test
    // only asks for fewer.
    const size_t pulsing = tween::Tweens::count();
    sale->removeFromParent(true);
    game.player().seconds(1);
    EXPECT_LT(tween::Tweens::count(), pulsing);
}

TEST_F(ShopItems, inABrowserTheSaleShowsTheOldPrice) {
    const auto tile = showTile<ShopCoinItem>("Sale");
    // The run type is static and outlives the test, so it is set back to MOBILE below. That
    // happens before the next frame, so the tile has to choose its look within setContent().
    shell::PlatformInfo::setGameRunType(shell::PlatformInfo::CANVAS);
    tile->setContent(pack(3, R"("priceFb": 499, "priceFbOld": 599, "rewards": [{"name": "coins", "count": 1800}])"), 3,
                     nullptr);
    shell::PlatformInfo::setGameRunType(shell::PlatformInfo::MOBILE);
    game.player().frames();
    game.picture("shop-sale");
    EXPECT_EQ(game.textAt("Sale.SalePromo.tfSalePercent"), "-50%");
    EXPECT_NE(game.find("Sale.OldPriceBlock"), nullptr);
    EXPECT_EQ(game.find("Sale.FreeCoinsBlock"), nullptr);
}

TEST_F(ShopItems, aPopularPackShowsOnlyThatPlateAndItsButtonNamesIt) {
    const auto standard = pack(1, R"("priceFb": 99, "rewards": [{"name": "coins", "count": 300}])");
    // The pack is marked as popular and as profitably, and the first wins. Its plate also carries
    // the saving, 25% by the same sum as in the first test.
    showTile<ShopCoinItem>("Pack")->setContent(
        pack(3,
             R"("priceFb": 499, "popular": true, "profitably": true, "rewards": [{"name": "coins", "count": 2016}])"),
        3, standard.get());
    EXPECT_EQ(game.textAt("Pack.PopularPlate.tfLabel"), "Popular! Save 25%");
    EXPECT_EQ(game.find("Pack.BestValuePlate"), nullptr);
    game.tap("Pack.ButtonBuy");
    EXPECT_THAT(taps, ElementsAre("c_coins_3"));
}

TEST_F(ShopItems, aSaleShowsItsChiefRewardsLargeAndItsSaving) {
    // The offer below is made from an item that the manager looks up by name, so the list has to
    // be parsed first.
    player::BillingItemManager::getInstance().parse(
        test::json(R"([{"name": "c_coins_3", "priceFb": 499, "priceFbOld": 999, "rewards": [
        {"name": "coins", "count": 900}, {"name": "wand", "count": 1}, {"name": "unlimitedLives", "count": 7200},
        {"name": "paw", "count": 2}, {"name": "move", "count": 3}, {"name": "lollipop", "count": 4}]}])"));
    const auto tile = showTile<ShopActionItem>("Offer");
    tile->showAction(
        *player::BillingAction::fakeComebackOffer(player::BillingItemManager::getInstance().getItemById("c_coins_3")));
    game.player().frames();
    game.picture("shop-action");
    // 4.99 instead of 9.99 is half the price.
    EXPECT_EQ(game.textAt("Offer.tfSalePercent"), "-50%");
    EXPECT_NE(game.find("Offer.IconPlus"), nullptr);
    // Two of the six rewards are shown elsewhere on the tile, which leaves four here. Children 0
    // and 1 make the upper row, 2 and 3 the lower.
    const auto& others = *tile->getContainer("MainBgPopup.ContainerSaleItems");
    // An assertion that ends the test, since the next lines take children by their index.
    ASSERT_EQ(others.numChildren(), 4);
    EXPECT_EQ(others.getChildAt(0)->x(), others.getChildAt(2)->x()) << "Four rewards stand in two columns";
    EXPECT_LT(others.getChildAt(0)->y(), others.getChildAt(2)->y());
}

}  // namespace
}  // namespace game::widgets
