#include <gtest/gtest.h>

#include <algorithm>

#include "player/dialogs/ConnectDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/events/PiggyBankEventController.h"
#include "player/user/User.h"
#include "tests/player/ShopServer.h"

namespace game::player {
namespace {

class PiggyBankTest : public testing::Test {
protected:
    /// The bank begins, and then the connection is gone.
    PiggyBankTest() {
        server.connect(game);
        game.player().seconds(1.2);
        server.disconnect(game);
    }

    static PiggyBankEventController& bank() { return PiggyBankEventController::getInstance(); }
    static int coins() { return User::instance().currency().coins; }

    /// Wins the next level and returns what the bank has earned by it.
    int winNext(int difficulty = 0) {
        EXPECT_TRUE(bank().tryEarCoinsOnLevelEnd(++level, difficulty));
        game.win(level);
        return bank().lastEarnedCoins();
    }
    void buy() {
        bank().buy();
        game.player().seconds(1);
    }

    test::ShopServer server;
    test::HeadlessPlayer game{server.serving({.config = R"({"defaultRewardLevel": null, "events": [{
        "name": "e_piggy_bank", "duration": 200000, "cooldown": 1000,
        "goal": [{"type": "event", "event": "piggyCoinsEarn", "value": 1000000}],
        "params": {"keepCounters": true, "levelCoins": 10, "hardLevelCoins": 20, "superHardLevelCoins": 25}}]})"})};
    int level = 0;
};

TEST_F(PiggyBankTest, FillsWithFirstWinsAndOffersItselfOnceADayAndAtEachMark) {
    const auto isOffered = [this] {
        server.connect(game);
        const bool due = bank().isNeedShowBuyDialog();
        bank().resetShowDialogStatus();
        server.disconnect(game);
        return due;
    };
    EXPECT_TRUE(isOffered());
    const std::tuple<int, int, bool> wins[] = {
        {0, 10, false}, {1, 20, true}, {2, 25, false}, {0, 5, true}, {0, 0, false}};
    for (const auto& [difficulty, earned, offered] : wins) {
        EXPECT_EQ(winNext(difficulty), earned);
        EXPECT_EQ(isOffered(), offered) << level;
    }
    EXPECT_FALSE(bank().tryEarCoinsOnLevelEnd(1, 0)) << "a replay";

    game.restart();
    EXPECT_EQ(bank().getCurCount(), 60);
    EXPECT_FALSE(isOffered());
    game.skipTime(86400);
    EXPECT_TRUE(isOffered());
}

TEST_F(PiggyBankTest, IsBoughtWholeAndThenEmpty) {
    winNext(1);
    server.connect(game);
    buy();
    EXPECT_EQ(server.count("billing.startTransaction"), 0) << "below the minimum";

    winNext(1);
    test::standInStore().script.next("purchase", {Outcome::Cancel});
    buy();
    EXPECT_EQ(bank().getCurCount(), 40);
    buy();
    EXPECT_EQ(game.dialogs.opened, (std::vector<std::string>{"PurchaseFailedTemplate", "PurchaseSuccessTemplate"}));
    EXPECT_EQ(coins(), 540);
    EXPECT_TRUE(bank().isActive());
    EXPECT_EQ(bank().getCurCount(), 0);
}

TEST_F(PiggyBankTest, APaymentThatIsFinishedInTheNextRunGivesAllCoinsAndEmptiesTheBank) {
    winNext(1);
    winNext(1);
    server.connect(game);
    server.script["verifyPurchase"] = {R"({"error": {"code": 7}})"};
    buy();
    game.restart();
    server.silentOn = "user.getCustomParams";
    server.connect(game);
    EXPECT_EQ(coins(), 540);
    EXPECT_EQ(bank().getCurCount(), 0);
}

TEST_F(PiggyBankTest, APaymentThatTakesLongLeavesTheCoinsThatWereWonMeanwhile) {
    winNext(1);
    winNext(1);
    server.connect(game);
    server.script["verifyPurchase"] = {R"({"error": {"code": 7}})"};
    buy();
    server.disconnect(game);
    winNext();
    ASSERT_EQ(bank().getCurCount(), 50);
    server.connect(game);
    EXPECT_EQ(coins(), 540);
    EXPECT_EQ(bank().getCurCount(), 10);
}

TEST_F(PiggyBankTest, AnotherTapOnBuyChangesNothingInThePaymentThatIsOnItsWay) {
    for (const bool isStartedAnew : {false, true}) {
        SCOPED_TRACE(isStartedAnew);
        winNext(1);
        winNext(1);
        const int coinsAfterPayment = coins() + bank().getCurCount();
        server.connect(game);
        server.script["verifyPurchase"] = {R"({"error": {"code": 7}})"};
        buy();
        server.disconnect(game);
        if (isStartedAnew) {
            game.restart();
        }
        winNext();
        buy();
        ASSERT_EQ(game.dialogs.opened.back(), "ConnectDialog");
        std::dynamic_pointer_cast<ConnectDialogParams>(game.dialogs.lastParams)->onCancel();
        game.dialogs.closeAll();
        server.connect(game);
        EXPECT_EQ(coins(), coinsAfterPayment);
        EXPECT_EQ(bank().getCurCount(), 10);
        server.disconnect(game);
    }
}

TEST(PiggyBankOfTheGame, WaitsForAConnectionWithItsCoins) {
    test::ShopServer server;
    test::HeadlessPlayer game{server.serving({})};
    const auto bank = []() -> PiggyBankEventController& { return PiggyBankEventController::getInstance(); };
    const auto isListed = [] {
        const auto events = User::instance().events().getActiveEvents();
        return std::ranges::count(events, PiggyBankEventController::EVENT_NAME, &UserGameEvent::name) > 0;
    };
    for (int level = 1; level <= 12; ++level) {
        game.win(level);
    }
    game.player().seconds(1.2);
    EXPECT_FALSE(bank().getEvent()) << "nobody could open it";

    server.connect(game);
    game.player().seconds(1.2);
    EXPECT_TRUE(bank().isShown() && isListed());
    EXPECT_TRUE(bank().tryEarCoinsOnLevelEnd(13, 0));
    game.win(13);

    game.restart(8 * 86'400);  // its week is over
    game.player().seconds(1.2);
    EXPECT_FALSE(bank().isShown() || bank().isNeedShowBuyDialog() || isListed());
    EXPECT_FALSE(User::instance().events().checkNewEvents(false));
    EXPECT_TRUE(bank().tryEarCoinsOnLevelEnd(14, 0));

    server.connect(game);
    game.player().seconds(1.2);
    EXPECT_TRUE(bank().isShown() && isListed());
    EXPECT_GT(bank().getTimeLeft(), 0);
    EXPECT_EQ(bank().getCurCount(), 160);
}

TEST_F(PiggyBankTest, IsNotSoldOnceItHasExpired) {
    winNext(1);
    winNext(1);
    server.connect(game);
    game.skipTime(200001);
    game.player().seconds(1.2);
    ASSERT_FALSE(bank().isActive());
    buy();
    EXPECT_EQ(server.count("billing.startTransaction"), 0);
}

}  // namespace

}  // namespace game::player
