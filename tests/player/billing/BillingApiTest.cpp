#include <gtest/gtest.h>

#include "platform/engine/Files.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/BillingTransactionBase.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/PlatformInfo.h"
#include "tests/player/ShopServer.h"
#include "tests/support/OrdinaryRights.h"

namespace game::player {
namespace {

using Texts = std::vector<std::string>;

constexpr const char* SERVER_ERROR = R"({"error": {"code": 7, "message": "no"}})";

// The order of the members matters: game is built from what server.serving returns, so server must
// be declared first, and it is destroyed after game. The constructor connects the two once both
// exist.
class BillingApiTest : public testing::Test {
protected:
    BillingApiTest() { server.connect(game); }

    /// The coins that the screens show, which must be those that a restart would find.
    static int coins() {
        EXPECT_EQ(LocalUserProcessor::instance().getCurrency()["coins"], User::instance().currency().coins);
        return User::instance().currency().coins;
    }
    static size_t pendingInStore() { return StandInStore::pendingPurchases().size(); }

    void settle(double seconds = 1) { game.player().seconds(seconds); }
    void buy(const char* item) {
        buyer->buy(item);
        settle();
    }
    /// What the buyer's callbacks have reported. Also expects that nothing of the purchase is left.
    Texts outcome() {
        EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
        EXPECT_FALSE(BillingApi::getInstance().hasActiveTransactions());
        return std::exchange(buyer->heard, {});
    }

    test::ShopServer server;
    // The prices sit around the starting 500 coins: wands costs exactly that, dear one coin more.
    // The item swap takes paws instead of coins, and broken names an item that does not exist.
    test::HeadlessPlayer game{server.serving({.config = R"({"billingItems": [
        {"name": "pack", "priceFb": 99, "shopType": 1, "rewards": [{"name": "coins", "count": 100}]},
        {"name": "chest", "priceFb": 999, "shopType": 1, "rewards": [{"name": "coins", "count": 2000}]},
        {"name": "wands", "priceCoins": 500, "rewards": [{"name": "wand", "count": 3}]},
        {"name": "dear", "priceCoins": 501, "rewards": [{"name": "wand", "count": 3}]},
        {"name": "swap", "reward": {"buy": [{"items": [{"item": "paw", "q": -4}, {"item": "wand", "q": 1}]}]}},
        {"name": "broken", "reward": {"buy": [{"items": [{"item": "nonsense", "q": -1}]}]}}]})"})};
    Ref<test::Buyer> buyer = make<test::Buyer>();
};

TEST_F(BillingApiTest, BuysWithExactlyEnoughCoins) {
    buy("wands");
    EXPECT_EQ(outcome(), Texts{"success"});
    EXPECT_EQ(coins(), 0);
    // The player starts with 3 wands, and the item adds 3.
    EXPECT_EQ(M3User::instance().boosters().wand(), 6);
    // The buyer hears of success before the server's side is examined. Four more seconds give the
    // command time to arrive, and a repeated one time to show up in the count.
    settle(4);
    EXPECT_EQ(server.count("billing.buyItem"), 1);
    EXPECT_EQ(server.lastParams("billing.buyItem")["place"], "map_state");
}

TEST_F(BillingApiTest, SendsAPlayerWhoLacksCoinsToTheShop) {
    for (const auto& [bought, reason] : {std::pair(false, "coins_cancel"), std::pair(true, "coins_succes")}) {
        buy("dear");
        EXPECT_EQ(std::exchange(game.dialogs.opened, {}), Texts{"ShopCoinTemplate"});
        EXPECT_TRUE(buyer->heard.empty());
        // The cast is unchecked, so it relies on the dialog opened last being the coin shop.
        const auto shop = std::static_pointer_cast<ShopCoinsWindowParams>(game.dialogs.lastParams);
        shop->onClose(bought, nullptr);
        // Closing the shop a second time must not reach the buyer again: one reason is expected
        // per round.
        shop->onClose(bought, nullptr);
        EXPECT_EQ(outcome(), Texts{reason});
    }
    settle(4);
    // Even when the shop reports that coins were bought, the purchase that led there is not
    // carried out by itself. The buyer gets coins_succes, nothing is sent and the 500 coins stay.
    EXPECT_EQ(server.count("billing.buyItem"), 0);
    EXPECT_EQ(coins(), 500);
}

TEST_F(BillingApiTest, EveryCoinPurchaseThatCannotBeMadeEnds) {
    // This item ends with coins_succes without sending the player to the shop: the list of opened
    // dialogs at the end of the test holds ConnectDialog alone.
    buy("swap");
    buy("broken");
    EXPECT_EQ(outcome(), (Texts{"coins_succes", "error"}));

    // Both pass the check; the second finds the coins gone.
    buyer->buy("wands");
    buy("wands");
    EXPECT_EQ(outcome(), (Texts{"success", "error"}));
    EXPECT_EQ(M3User::instance().boosters().wand(), 6);

    // Without a connection the order ends before the coins matter: the player has none left, yet
    // the connection dialog opens and not the shop.
    server.disconnect(game);
    buy("dear");
    EXPECT_EQ(outcome(), Texts{"error"});
    EXPECT_EQ(game.dialogs.opened, Texts{"ConnectDialog"});
}

TEST_F(BillingApiTest, BuysWithRealMoney) {
    test::HeardEvents events(M3Repository::getInstance().eventDispatcher(), {"billingConfirm", "billingSuccess"});
    buyer->buy("pack");
    // The wait screen is up as soon as the order is placed, and outcome later expects it to be
    // released.
    EXPECT_EQ(game.dialogs.waitScreenHolds, 1);
    settle();
    buy("pack");
    EXPECT_EQ(outcome(), (Texts{"success", "success"}));
    // 500 coins and two packs of 100. The same item can be bought again once the earlier order has
    // ended.
    EXPECT_EQ(coins(), 700);
    EXPECT_EQ(pendingInStore(), 0U);
    EXPECT_EQ(events.take(), (Texts{"billingConfirm", "billingSuccess", "billingConfirm", "billingSuccess"}));
}

TEST_F(BillingApiTest, OrdersThatOverlapAreEachCreditedOnce) {
    // The second purchase has the shorter delay, so the store's answers can arrive in another
    // order than the requests.
    test::standInStore().script.next("purchase", {.delay = 0.3});
    test::standInStore().script.next("purchase", {.delay = 0.2});
    server.silentOn = "user.getCustomParams";  // so that only the device's own credit shows
    // One reply without values for each of the two orders that succeed, so that neither is left
    // open when outcome looks for active transactions.
    server.script["user.getCustomParams"] = {R"({"response": {}})", R"({"response": {}})"};
    buyer->buy("pack");
    buyer->buy("chest");
    buy("pack");
    // Of the two orders for pack one is cancelled, so the total is 500 + 100 + 2000. Had both gone
    // through, it would be 2700.
    EXPECT_EQ(outcome(), (Texts{"cancel", "success", "success"}));
    EXPECT_EQ(coins(), 2600);
    EXPECT_EQ(server.coins, 2600);
    EXPECT_EQ(pendingInStore(), 0U);
}

TEST_F(BillingApiTest, AnOrderThatIsNotPaidGrantsNothing) {
    // A general error is passed to the buyer as an error, but code 1504 as a cancellation. These
    // two replies serve the first two orders; the next three get as far as the store.
    server.script["billing.startTransaction"] = {SERVER_ERROR, R"({"error": {"code": 1504}})"};
    test::standInStore().script.next("purchase", {Outcome::Cancel});
    test::standInStore().script.next("purchase", {Outcome::Error});
    test::standInStore().script.next("purchase", {.text = ""});  // no receipt
    for (const char* reason : {"error", "cancel", "cancel", "cancel", "cancel"}) {
        buy("pack");
        EXPECT_EQ(outcome(), Texts{reason});
    }
    // Just the three orders that the server had opened are cancelled there. The two it refused
    // have nothing to cancel, and without a receipt there is nothing to verify.
    EXPECT_EQ(server.count("billing.cancelPayment"), 3);
    EXPECT_EQ(server.count("verifyPurchase"), 0);
    EXPECT_EQ(User::instance().profileType(), 31);
    EXPECT_EQ(coins(), 500);
}

TEST_F(BillingApiTest, PaymentsWhoseCheckHasFailedAreFinishedOneAfterTheOther) {
    // Both a plain error and an answer that the check is not complete leave the payment open: the
    // buyer hears cancel, but the store keeps the purchase for a later attempt.
    server.script["verifyPurchase"] = {SERVER_ERROR, R"({"response": {"completed": false, "reason": "busy"}})"};
    buy("pack");
    buy("chest");
    EXPECT_EQ(outcome(), (Texts{"cancel", "cancel"}));
    EXPECT_EQ(pendingInStore(), 2U);

    BillingApi::getInstance().checkForNotFinishedPurchaes();
    // The repeated call comes while the first check is still under way. It must not credit a
    // payment twice or open a second dialog.
    BillingApi::getInstance().checkForNotFinishedPurchaes();
    settle();
    // The buyer's callbacks were used up by the cancellation, so the late credit is announced by a
    // single dialog for both payments instead.
    EXPECT_EQ(outcome(), Texts());
    EXPECT_EQ(coins(), 2600);
    EXPECT_EQ(pendingInStore(), 0U);
    EXPECT_EQ(game.dialogs.opened, Texts{"PurchaseSuccessTemplate"});
}

TEST_F(BillingApiTest, APaymentThatLosesTheServerLetsThePlayerGoOnAndArrivesWithTheConnection) {
    server.silentOn = "verifyPurchase";
    buyer->buy("pack");
    // The connection must go after the store has taken the money but before the server has
    // answered. The test is pointless without that moment, hence ASSERT.
    ASSERT_TRUE(game.player().waitFor([] { return pendingInStore() > 0; }));
    server.disconnect(game);
    EXPECT_EQ(outcome(), Texts{"cancel"});
    // Losing the server here opens no dialog: the payment is safe in the pending list and needs
    // nothing from the player.
    EXPECT_EQ(game.dialogs.opened, Texts());
    EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
    EXPECT_EQ(coins(), 500);

    server.silentOn.clear();
    // Connecting is enough to finish the payment, with no call from the test to look for
    // unfinished purchases.
    server.connect(game);
    EXPECT_EQ(coins(), 600);
    EXPECT_EQ(pendingInStore(), 0U);
    EXPECT_EQ(game.dialogs.opened, Texts{"PurchaseSuccessTemplate"});
}

TEST_F(BillingApiTest, APaymentIsCreditedOnceWhereverTheGameEnds) {
    int paid = 0;
    // Each round ends the game one frame later than the one before, starting with no frame at all,
    // until a purchase gets far enough to call the buyer back. The limit of 20 keeps a purchase
    // that never ends from looping forever.
    for (int frames = 0; buyer->heard.empty(); ++frames) {
        ASSERT_LT(frames, 20);
        SCOPED_TRACE(frames);
        const int checksBefore = server.count("verifyPurchase");
        buyer->buy("pack");
        game.player().frames(frames);
        // A payment counts once it lies in the store's list or has been sent for checking. The
        // second condition is needed because a confirmed purchase has already left the list. The
        // conditional applies to the whole || expression.
        paid += pendingInStore() > 0 || server.count("verifyPurchase") > checksBefore ? 1 : 0;
        game.restart();
        server.script["user.getCustomParams"] = {R"({"response": {}})"};  // the device must be right by itself
        server.connect(game);
        BillingApi::getInstance().checkForNotFinishedPurchaes();
        settle(5);  // the upload of this start leaves too, and delays no command of the next round
        server.script.clear();
        // After three paid rounds, for instance, both sides must show 800: less means a lost
        // payment, more a double credit.
        EXPECT_EQ(coins(), 500 + 100 * paid);
        EXPECT_EQ(server.coins, 500 + 100 * paid);
        EXPECT_EQ(pendingInStore(), 0U);
    }
    // Guards against a loop that proves nothing: at least three rounds must have been cut off or
    // finished after the payment.
    EXPECT_GT(paid, 2);
}

TEST_F(BillingApiTest, APaymentWhoseVerdictIsLostIsCreditedInTheNextRun) {
    server.silentOn = "verifyPurchase";
    // The server carries out the command but does not answer, so it has 600 coins while the device
    // still waits for the verdict.
    server.worksInSilence = true;
    buy("pack");
    ASSERT_EQ(server.coins, 600);
    game.restart();
    server.silentOn = "user.getCustomParams";
    server.connect(game);
    // The purchase is checked a second time in this run, and the server must recognise it: both
    // sides stay at 600 instead of reaching 700.
    EXPECT_EQ(coins(), 600);
    EXPECT_EQ(server.coins, 600);
    EXPECT_EQ(pendingInStore(), 0U);
}

TEST_F(BillingApiTest, APaymentThatTheStoreReportsAgainIsNotCreditedAgain) {
    server.silentOn = "user.getCustomParams";
    buyer->buy("pack");
    ASSERT_TRUE(game.player().waitFor([] { return pendingInStore() > 0; }));
    // The list has to be copied now, since the next step confirms the purchase and empties it.
    const std::string unconfirmed = StandInStore::pendingPurchases().toText();
    settle();
    ASSERT_EQ(pendingInStore(), 0U);

    // The store's file looks as if the game had ended between saving the credit and confirming it.
    game.player().game().files().write(StandInStore::FILE_NAME, unconfirmed);
    game.restart();
    server.connect(game);
    // One check from the purchase itself and one after the restart. The repeated check is allowed;
    // a repeated credit is not.
    EXPECT_EQ(server.count("verifyPurchase"), 2);
    EXPECT_EQ(coins(), 600);
    EXPECT_EQ(pendingInStore(), 0U);
}

TEST_F(BillingApiTest, FailsAtOnceWithoutAccessToThePendingPaymentsAndLosesNone) {
    // The refusals below need file permissions to be enforced, and those do not hold back a
    // process that runs as root.
    const test::OrdinaryRights rights;
    const engine::Files files = game.player().game().files();
    const auto allow = [&](std::filesystem::perms allowed) {
        // By default the given permissions replace the old ones, so none takes away all access and
        // owner_read leaves the file readable but not writable.
        std::filesystem::permissions(files.folder() / StandInStore::FILE_NAME, allowed);
    };
    buyer->buy("pack");
    ASSERT_TRUE(game.player().waitFor([] { return pendingInStore() > 0; }));
    const std::string pack = StandInStore::pendingPurchases().entries().begin()->first;
    settle();
    EXPECT_EQ(outcome(), Texts{"success"});

    // Puts a payment for pack back into the list under its old key but with another receipt, so
    // that one unfinished payment is at stake while the file is locked.
    files.write(StandInStore::FILE_NAME, Value::map({{pack, "another receipt"}}).toText());
    allow(std::filesystem::perms::none);
    buy("chest");
    EXPECT_EQ(outcome(), Texts{"cancel"});
    game.restart();
    server.connect(game);
    // With an unreadable list billing does not become ready, and the waiting payment is neither
    // credited nor dropped.
    EXPECT_FALSE(SocialApi::getInstance().isBillingReady());
    EXPECT_EQ(server.coins, 600);

    allow(std::filesystem::perms::owner_read);
    game.restart();
    server.connect(game);
    // Reading is enough to recover: the waiting payment adds its 100 coins, and the list ends up
    // empty although the file itself grants no writing.
    EXPECT_EQ(server.coins, 700);
    EXPECT_EQ(pendingInStore(), 0U);
}

TEST_F(BillingApiTest, APurchaseSucceedsThoughItsLastStepFails) {
    // A reply without a response is a failed last step, but the coins have been credited by then,
    // so the buyer must still hear success.
    server.script["user.getCustomParams"] = {"{}"};
    buy("pack");
    EXPECT_EQ(outcome(), Texts{"success"});
    EXPECT_EQ(coins(), 600);

    server.silentOn = "user.getCustomParams";
    buy("pack");
    EXPECT_EQ(game.dialogs.waitScreenHolds, 1);
    // Silence is treated like a failed reply once the timeout is over. Until then the wait screen
    // stays up, as the line above expects.
    settle(BillingTransactionBase::REPLY_TIMEOUT);
    EXPECT_EQ(outcome(), Texts{"success"});
    EXPECT_EQ(coins(), 700);
}

TEST_F(BillingApiTest, OffersToRetryTheLastStepWhenTheConnectionGoes) {
    server.silentOn = "user.getCustomParams";
    buy("pack");
    server.disconnect(game);
    // ASSERT, because the cast below takes the latest dialog parameters for those of
    // ConnectDialog. The wait screen must also be gone, or it would cover the offer.
    ASSERT_EQ(game.dialogs.opened, Texts{"ConnectDialog"});
    EXPECT_EQ(game.dialogs.waitScreenHolds, 0);

    server.silentOn.clear();
    server.connect(game);
    std::static_pointer_cast<ConnectDialogParams>(game.dialogs.lastParams)->onOk();
    settle();
    EXPECT_EQ(outcome(), Texts{"success"});
    EXPECT_EQ(coins(), 600);
}

TEST_F(BillingApiTest, PollsForThePaymentOfAWebNetwork) {
    // Opens the order, lets it settle and only then reports the payment, by dispatching the
    // network's event by hand.
    const auto payPromotion = [&] {
        BillingApi::getInstance().buyPayerPromotion(BillingItemManager::getInstance().getItemById("pack"),
                                                    buyer->onSuccess(), buyer->onFail());
        settle();
        OrderEvent paid(OrderEvent::ORDER_SUCCESS, "order-17");
        paid.signedRequest = "proof";
        SocialApi::getInstance().dispatchEvent(paid);
    };
    shell::SocialUser& socialUser = M3Repository::getInstance().socialUser;
    socialUser.isEligiblePromo = true;

    // A reply without a response ends the polling with an error, and the player stays eligible for
    // the promotion.
    server.script["user.checkFbPayment"] = {"{}"};
    payPromotion();
    settle();
    EXPECT_EQ(outcome(), Texts{"error"});
    EXPECT_TRUE(socialUser.isEligiblePromo);

    server.script["user.checkFbPayment"].assign(4, R"({"response": {"completed": false}})");
    payPromotion();
    // The pause grows by a second after each incomplete answer, so after four of them the next
    // question is due at 1 + 2 + 3 + 4 = 10 seconds. At 9.9 the buyer must not have heard
    // anything.
    settle(1 + 2 + 3 + 4 - 0.1);
    EXPECT_TRUE(buyer->heard.empty());
    settle();
    EXPECT_EQ(outcome(), Texts{"success"});
    EXPECT_EQ(server.lastParams("user.checkFbPayment")["fb_request"], "proof");
    EXPECT_FALSE(socialUser.isEligiblePromo);
}

TEST_F(BillingApiTest, OnOdnoklassnikiTheWaitScreenComesOnlyAfterThePayment) {
    shell::PlatformInfo::setSocialPlatform("OK");
    server.script["user.checkFbPayment"] = {R"({"response": {"completed": false}})"};
    BillingApi::getInstance().buyPayerPromotion(BillingItemManager::getInstance().getItemById("pack"),
                                                buyer->onSuccess(), buyer->onFail());
    settle();
    // On this platform the order alone must not raise the wait screen; the success event does, and
    // polling then runs under it. One incomplete answer costs a pause of one second, which the two
    // seconds below cover.
    EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
    SocialApi::getInstance().dispatchEvent(OrderEvent(OrderEvent::ORDER_SUCCESS, "order-17"));
    EXPECT_EQ(game.dialogs.waitScreenHolds, 1);
    settle(2);
    EXPECT_EQ(outcome(), Texts{"success"});
}

}  // namespace

}  // namespace game::player
