#include <gtest/gtest.h>

#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "tests/net/FakeTransport.h"
#include "tests/player/ShopServer.h"

namespace game::player {
namespace {

using Texts = std::vector<std::string>;

class MobileBillingApiTest : public testing::Test {
protected:
    test::ShopServer server;
    test::HeadlessPlayer game{server.serving({})};
    MobileBillingApi& billing = MobileBillingApi::getInstance();
    test::HeardEvents heard{SocialApi::getInstance(), {events::Event::COMPLETE, events::Event::ERROR, "orderError"}};
};

TEST_F(MobileBillingApiTest, TriesFiveTimesAndThenWritesToTheSupport) {
    StandInScript& script = test::standInStore().script;
    for (int attempt = 0; attempt < 6; ++attempt) {
        script.next("initialize", {Outcome::Error});
    }
    server.connect(game);
    std::vector<size_t> attemptsBySecond;
    for (int second = 0; second < 12; ++second, game.player().seconds(1)) {
        attemptsBySecond.push_back(script.calls("initialize").size());
    }
    EXPECT_EQ(attemptsBySecond, (std::vector<size_t>{1, 2, 2, 3, 3, 3, 4, 4, 4, 4, 5, 5}));
    game.player().seconds(MobileBillingApi::INITILIZE_TIMEOUT);
    EXPECT_EQ(heard.take(), Texts{"error PurchasingUnavailable"});
    EXPECT_EQ(context::AppContext::get<test::FakeTransport>().immediateRequests.size(), 1U);

    billing.buyProduct("c_coins_1");
    EXPECT_EQ(heard.take(), Texts{"orderError"});
}

TEST_F(MobileBillingApiTest, AStoreThatAnswersAfterTheTimeOutStillCounts) {
    test::standInStore().script.next("initialize", {.delay = 17});
    server.connect(game);
    game.player().seconds(15);
    EXPECT_EQ(heard.take(), Texts{"error timeout"});
    game.player().seconds(2);
    EXPECT_EQ(heard.take(), Texts{"complete"});
    EXPECT_TRUE(billing.initialized());
}

TEST_F(MobileBillingApiTest, AnOldPriceWithoutItsProductIsThatOfTheNextDearerItem) {
    billing.addProduct("new_payer_promotion", true, 99);  // its old price is 499
    billing.addProduct("c_coins_2", true, 199);
    const auto oldPriceWith = [&](const char* product, int price) {
        billing.addProduct(product, true, price);
        billing.initProductList();
        game.player().frames(2);
        return billing.getItemPriceData("new_payer_promotion").localizedOldPrice;
    };
    EXPECT_FLOAT_EQ(oldPriceWith("c_coins_1", 99), 1.99F);
    EXPECT_FLOAT_EQ(oldPriceWith("c_coins_5", 1999), 19.99F);
    EXPECT_FLOAT_EQ(oldPriceWith("c_coins_4", 999), 9.99F);
    EXPECT_FLOAT_EQ(oldPriceWith("new_payer_promotion_oldprice", 500), 5);
}

}  // namespace

}  // namespace game::player
