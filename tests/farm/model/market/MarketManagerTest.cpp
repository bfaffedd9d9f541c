// The running market, with its commands answered on the device.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/MarketManager.h"
#include "platform/base/random.h"
#include "player/M3Repository.h"
#include "player/rewards/RewardManager.h"
#include "player/user/User.h"
#include "tests/farm/model/HeadlessFarm.h"
#include "tests/farm/model/market/smallMarket.h"
#include "tests/support/heap.h"

namespace game::farm {
namespace {

using test::json;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pair;

// The saved times of the market are in whole seconds, while the headless player counts its start
// in milliseconds.
constexpr int START = test::HeadlessPlayer::START_TIME_MS / 1000;

/// A farm of level 5 with 100 farm money and 3 wheat.
struct OpenMarket {
    /// By default the lots are 4 wheat and 3 corn, and the orders ask for 3 wheat and for 3 corn.
    struct Setup {
        int coins = 30;
        // A lot is a pair of resource id and count, and a count of 0 marks it as sold. The doubled
        // braces are the format's escape for single ones. The update time is the start, so the
        // lots have their full wait before them.
        std::string market = fmt::format(R"({{"buy": [[1, 4], [2, 3]], "boostersId": 21, "buyUpdateTime": {},
            "boosters": [{{"name": "wand", "count": 9}}]}})",
                                         START);
        // An order is the id of its pack followed by a resource id and the count asked for.
        std::string board = R"({"sell": [[11, 1, 3], [11, 2, 3]]})";
        const char* marketName = "market_1";
    };

    // The two sides are inserted as raw JSON, so "null" stands for a side with nothing saved. Only
    // braces in the format string are doubled; those in the inserted texts stay as they are.
    explicit OpenMarket(const Setup& setup)
        : game({.config = fmt::format(R"({{"builder": {}}})", test::SMALL_MARKET),
                .user = fmt::format(R"({{"currency": {{"coins": {}}}, "builder": {{"full": true, "farmLevel": 5,
                    "farmMoney": 100, "inventorySize": 50, "inventory": {{"wheat": 3}}, "buildEntities": [
                    {{"id": 1, "tName": "{}", "params": {{"market": {}}}}},
                    {{"id": 2, "tName": "board", "params": {{"market": {}}}}}]}}}})",
                                    setup.coins, setup.marketName, setup.market, setup.board)}) {
        // Must come before open(), where the manager may already draw lots and orders: a fixed
        // seed gives the same draw in each run.
        seedRandom(1);
        open();
    }
    // Delegates instead of giving the other constructor a default argument, because the default
    // values of the nested Setup can't be used there before OpenMarket is complete.
    OpenMarket() : OpenMarket(Setup()) {}

    void open() {
        // The manager is made before the listeners, so what it dispatches while being constructed
        // is not recorded; what follows in settle() is.
        manager = make<MarketManager>();
        heard.emplace(player::M3Repository::getInstance().eventDispatcher(),
                      std::initializer_list<const char*>{MarketEvent::MARKET_UPDATED, MarketEvent::MARKET_BUY_COMPLETED,
                                                         MarketEvent::MARKET_CANCEL, MarketEvent::MARKET_SELL_BEGIN,
                                                         MarketEvent::MARKET_SELL_COMPLETED});
        settle();
    }
    // Gives the commands that were sent the frames in which their answers arrive and the manager
    // acts on them.
    void settle() { game.player().frames(8); }
    void restart() {
        // The manager and the listeners belong to the running game, so both are dropped before it
        // restarts, and open() makes new ones. Events not yet taken are lost here.
        manager = nullptr;
        heard.reset();
        game.restart();
        open();
    }

    // The state in the form in which it is saved, either "market" for the lots or "board" for the
    // orders.
    Value side(const char* type) const { return json(manager->marketDo()->serializeToObfuscatedJSON(type)); }
    const MarketResourceConfigDO& lot(int slot) const { return manager->marketDo()->buyResourcesArray.at(slot); }
    // Gives a reference into the manager's current state. A test that needs the pack after its
    // slot is refilled has to hold a Ref or a copy.
    const MarketPackConfigDO& order(int slot) const { return *manager->marketDo()->sellLotsArray.at(slot); }
    static int amountOf(const char* name) { return player::User::instance().getUserValue(name); }

    /// Expects that a restart finds the same state.
    void expectSaved() {
        const Value before = Value::list({side("market"), side("board")});
        restart();
        EXPECT_EQ(Value::list({side("market"), side("board")}), before);
        EXPECT_THAT(heard->take(), IsEmpty());
    }

    // Declared first so that it is destroyed last, after the listeners and the manager that work
    // on it.
    test::HeadlessFarm game;
    Ref<MarketManager> manager;
    std::optional<test::HeardEvents> heard;
};

TEST(MarketManager, fillsAFreshMarketOnceAndThenAllocatesNothing) {
    OpenMarket market({.market = "null", .board = "null"});
    EXPECT_THAT(market.heard->take(), ElementsAre("market_updated"));
    EXPECT_EQ(market.side("market")["buy"].size(), 2);
    EXPECT_EQ(market.manager->getPurchaseBoostersPrice(), 70);
    EXPECT_FALSE(market.manager->hasEmptySellSlots());
    market.expectSaved();

    // Leaves a cancelled order waiting, so the measured frame also passes through the check of a
    // wait that is not over.
    market.manager->cancelSellPack(market.order(0));
    // Nothing may stand between this count and the call, or its allocations would be counted as
    // the manager's.
    const size_t allocations = test::allocationCount();
    market.manager->advanceTime(0.02F);
    EXPECT_EQ(test::allocationCount(), allocations);
    EXPECT_EQ(market.game.log.takeErrors(), "");
}

// The two sides have waits of their own: a cancelled order is replaced after 300 s, the lots after
// 1000 s. Time is skipped to just before the first limit, then over it, then over the second.
TEST(MarketManager, renewsEachSideWhenItsWaitIsOver) {
    OpenMarket market;
    market.manager->cancelSellPack(market.order(0));
    // Holding the Ref keeps the old pack alive, so a new one can't get its address and the
    // comparisons of addresses below are reliable.
    const Ref<const MarketPackConfigDO> cancelled = market.manager->marketDo()->getSellLots(0);
    EXPECT_FALSE(market.manager->haveAvailableToSellLot());
    market.game.skipTime(298);
    market.settle();
    EXPECT_THAT(market.heard->take(), ElementsAre("market_cancel", "market_updated"));
    EXPECT_EQ(&market.order(0), cancelled.get());

    market.game.skipTime(2);
    market.settle();
    EXPECT_NE(&market.order(0), cancelled.get());
    EXPECT_EQ(market.order(0).resources.at(0).name, "wheat") << "corn is asked for in the other slot";
    EXPECT_EQ(market.side("board")["sellSlotsCancellTime"], Value::map());
    // The new order must not renew the lots along with it, so their update time is still the
    // start.
    EXPECT_EQ(market.side("market")["buyUpdateTime"], START);

    market.game.skipTime(700);
    market.settle();
    EXPECT_EQ(market.side("market")["buyUpdateTime"], START + 1000);
    // The saved pack had 9; a smaller count shows that the boosters were drawn again with the
    // lots.
    EXPECT_LT(market.side("market")["boosters"][0]["count"].asInt(), 9);
    market.expectSaved();
}

TEST(MarketManager, replacesACorruptedSideButOverlooksAnEmptySlotBeforeTheLast) {
    OpenMarket market({.market = fmt::format(R"({{"buy": [[1, 0], [2, 4]], "buyUpdateTime": {}}})", START - 5),
                       .board = R"({"sell": [[0], [11, 2, 3]]})"});
    // The saved time was 5 s before the start, so a time equal to the start shows that this side
    // was drawn anew. The board keeps its empty first slot, written as [0].
    EXPECT_EQ(market.side("market")["buyUpdateTime"], START);
    EXPECT_EQ(market.side("board")["sell"], json("[[0], [11, 2, 3]]"));

    Value config = json(test::SMALL_MARKET);
    // The values are handles into config, so setting a field of corn changes what is parsed below.
    // Equal limits leave 7 as the one possible count.
    Value corn = config.edit("market").edit(1);
    corn.set("countFrom", 7);
    corn.set("countTo", 7);
    market.game.config().parse(Value::map({{"builder", config}}));
    market.settle();
    EXPECT_THAT(market.side("board")["sell"].items(), Contains(testing::Eq(json("[11, 2, 7]"))));
}

// A market_site offers no lots. The reply turns the building into market_2 and raises the farm to
// level 17, and one update then brings six.
TEST(MarketManager, followsTheBuildingAndTheFarmLevel) {
    OpenMarket market({.market = "null", .marketName = "market_site"});
    EXPECT_EQ(market.side("market")["buy"].size(), 0);
    market.game.reply(R"({"buildEntities": [{"id": 1, "tName": "market_2"}], "farmLevel": 17})");
    market.manager->initializeOrUpdate();
    EXPECT_EQ(market.side("market")["buy"].size(), 6);
    EXPECT_THAT(market.manager->getMarketSellSlotsToUnlock(), ElementsAre(19, 21));
    // Each pair is a slot and the market level that opens it: two for level 1 and four more for
    // level 2, which agrees with the six lots above.
    EXPECT_THAT(MarketManager::getMarketsSlotsToLevelMap(1, 9),
                ElementsAre(Pair(1, 1), Pair(2, 1), Pair(3, 2), Pair(4, 2), Pair(5, 2), Pair(6, 2)));
}

TEST(MarketManager, triesSlotsThatItCantFillOnlyEveryFiveSeconds) {
    OpenMarket market;
    market.game.user().consoleChange(9, 0);  // four slots, but only two crops
    // Fills two slots and fails on the others, as two orders don't ask for the same crop. The wait
    // for the next try runs from here.
    market.manager->initializeOrUpdate();
    market.game.user().consoleChange(10, 0);
    market.game.config().parse(json(R"({"builder": {"market": [
        {"type": "resource", "uniqueId": 1, "name": "wheat", "countTo": 9, "farmLevelTo": 99},
        {"type": "resource", "uniqueId": 2, "name": "corn", "countTo": 9, "farmLevelTo": 99},
        {"type": "resource", "uniqueId": 3, "name": "milk", "countTo": 9, "farmLevelTo": 99},
        {"type": "pack", "uniqueId": 11, "resourceTypes": ["lot"], "farmLevelTo": 99},
        {"type": "pack", "uniqueId": 12, "resourceTypes": ["normal"], "farmLevelTo": 99}]}})"));
    // The new configuration could fill the slots at once, but after 4.9 s there are still two
    // orders; 0.2 s later the 5 s are over and there are four.
    for (const auto& [seconds, slots] : {std::pair{4.9, 2}, {0.2, 4}}) {
        market.game.skipTime(seconds);
        market.manager->initializeOrUpdate();
        EXPECT_EQ(market.side("board")["sell"].size(), slots);
    }
}

TEST(MarketManager, sellsALotOnceAndAlsoAfterTheFarmHasClosed) {
    OpenMarket market;
    // The slot given as second argument decides, not the lot: this buys the 3 corn of slot 1 for
    // 60, although the wheat is passed. The next call therefore finds the corn already sold.
    market.manager->buyResourse(market.lot(0), 1);
    market.manager->buyResourse(market.lot(1));
    // No frame has run since the purchase, so its answer comes after the manager has stopped. The
    // goods and the money must still change hands, but without events.
    market.manager->stop();
    EXPECT_EQ(MarketManager::instance(), nullptr);
    market.manager = nullptr;
    market.settle();

    EXPECT_THAT(market.game.log.lines, Contains(HasSubstr("MarketManager.buyResourse() :: Resources in this slot have "
                                                          "been already sold: [MarketResourceConfigDO 'corn'")));
    EXPECT_THAT(market.heard->take(), IsEmpty());
    EXPECT_EQ(market.amountOf("farmMoney"), 40);
    EXPECT_EQ(market.amountOf("corn"), 3);
    // Opens a new manager in the same game, which has to find the corn marked as sold.
    market.open();
    EXPECT_EQ(market.side("market")["buy"], json("[[1, 4], [2, 0]]"));
    market.expectSaved();
}

TEST(MarketManager, sellsASlotBoostersAndARenewal) {
    OpenMarket market;
    market.manager->buyBuySlot();
    // Has no effect while the first purchase waits for its answer: one slot is added and 20 of the
    // 30 coins are paid.
    market.manager->buyBuySlot();
    market.settle();
    EXPECT_EQ(market.amountOf("coins"), 10);
    EXPECT_EQ(market.lot(2).name, "milk");
    // The new slot gets its lot without renewing the others or restarting their wait.
    EXPECT_EQ(market.side("market")["buyUpdateTime"], START);

    const int wands = player::RewardManager::getInstance().getRewardItemChecker("wand").currentValue();
    market.heard->take();
    market.manager->buyBoosters();
    market.settle();
    EXPECT_THAT(market.heard->take(), ElementsAre("market_buy_completed", "market_updated"));
    // The boosters cost 70 of the 100 farm money.
    EXPECT_EQ(market.amountOf("farmMoney"), 30);
    EXPECT_EQ(player::RewardManager::getInstance().getRewardItemChecker("wand").currentValue(), wands + 9);

    market.game.skipTime(60);
    market.manager->speedUpRefreshBuyResources();
    market.settle();
    // The renewal takes 8 of the remaining 10 coins, and the wait starts again from the present,
    // 60 s after the start.
    EXPECT_EQ(market.amountOf("coins"), 2);
    EXPECT_EQ(market.side("market")["buyUpdateTime"], START + 60);
    market.expectSaved();
}

TEST(MarketManager, paysForAnOrderAndForASaleFromTheStorage) {
    OpenMarket market;
    test::HeardEvents fulfilled(market.game.user(), {FarmGameEvent::MARKET_SELL_PACK});
    EXPECT_TRUE(market.manager->haveAvailableToSellLot());
    // Passes a copy, so the sale can't depend on the address of the pack. The second call names
    // the same slot and must not be paid again.
    market.manager->sellPack(MarketPackConfigDO(market.order(0)));
    market.manager->sellPack(market.order(0));
    market.settle();
    EXPECT_THAT(fulfilled.take(), ElementsAre("marketSellPack crops"));
    EXPECT_THAT(market.heard->take(), ElementsAre("market_sell_completed", "market_updated"));
    // The order pays 14 and takes the 3 wheat that the farm started with.
    EXPECT_EQ(market.amountOf("farmMoney"), 114);
    EXPECT_EQ(market.amountOf("wheat"), 0);
    EXPECT_NE(&market.order(0), market.manager->getLastSoldPack().get());

    market.manager->buyResourse(market.lot(0));
    market.settle();
    market.heard->take();
    // The farm now holds the 4 wheat of the lot, so 5 is more than it has, and 0 and -1 are no
    // quantities to sell.
    for (const int count : {5, 0, -1}) {
        EXPECT_FALSE(market.manager->sellStorageResources("wheat", count, true));
    }
    EXPECT_TRUE(market.manager->sellStorageResources("wheat", 3, true));
    market.settle();
    EXPECT_THAT(market.heard->take(), ElementsAre("market_sell_begin", "market_sell_completed", "market_updated"));
    // The lot of 4 wheat cost 40, and the 3 sold from the storage bring 30.
    EXPECT_EQ(market.amountOf("farmMoney"), 114 - 40 + 30);
    market.expectSaved();
}

TEST(MarketManager, aPaidRefillAlwaysBringsAnOrder) {
    OpenMarket market;
    market.manager->cancelSellPack(market.order(0));
    const Ref<const MarketPackConfigDO> cancelled = market.manager->marketDo()->getSellLots(0);
    // Brings the order at once for 5 coins, without the wait of 300 s.
    market.manager->speedUpCancelledSellPackRefresh(*cancelled);
    market.settle();
    EXPECT_NE(&market.order(0), cancelled.get());
    EXPECT_EQ(market.order(0).resources.at(0).name, "wheat") << "corn is asked for in the other slot";
    EXPECT_EQ(market.amountOf("coins"), 25);

    Value config = json(test::SMALL_MARKET);
    // Corn is already asked for in the other slot, so nothing is left that a refill of slot 0
    // could ask for.
    config.edit("market").edit(0).set("farmLevelFrom", 50);  // leaves only corn
    market.game.config().parse(Value::map({{"builder", config}}));
    const Value before = market.side("board");
    market.heard->take();
    market.manager->speedUpCancelledSellPackRefresh(market.order(0));
    // Expected before any frame runs, so the event has to come from the call itself.
    EXPECT_THAT(market.heard->take(), Contains(MarketEvent::MARKET_UPDATED)) << "the board's dialog waits for it";
    market.settle();
    EXPECT_EQ(market.side("board"), before);
    EXPECT_EQ(market.amountOf("coins"), 25) << "what brings nothing costs nothing";
}

// The manager changes its state before the answer comes, so a refusal has to restore it. In each
// case the first action is paid and the second, started before the first is answered, can no
// longer be.
TEST(MarketManager, takesBackWhatTheDeviceRefusesToPay) {
    using Action = void (*)(OpenMarket&);
    // Each pair passes the manager's own checks, but the first action leaves too little for the second.
    const Action buyCorn = [](OpenMarket& market) { market.manager->buyResourse(market.lot(1)); };
    const Action buyBoosters = [](OpenMarket& market) { market.manager->buyBoosters(); };
    const Action buySlot = [](OpenMarket& market) { market.manager->buyBuySlot(); };
    const Action renew = [](OpenMarket& market) { market.manager->speedUpRefreshBuyResources(); };
    const Action refill = [](OpenMarket& market) { market.manager->speedUpCancelledSellPackRefresh(market.order(0)); };
    // The third value is the side that the refused action changes. Of 100 farm money, the boosters
    // take 70 and the corn 60; of 22 coins, a slot takes 20 and a refill 5.
    const std::tuple<Action, Action, const char*> cases[] = {{buyBoosters, buyCorn, "market"},
                                                             {buyCorn, buyBoosters, "market"},
                                                             {refill, buySlot, "market"},
                                                             {buySlot, renew, "market"},
                                                             {buySlot, refill, "board"}};
    for (const auto& [paid, refused, type] : cases) {
        OpenMarket market({.coins = 22});
        // Gives the refill a cancelled order to work on; the other cases run with it too.
        market.manager->cancelSellPack(market.order(0));
        paid(market);
        market.manager->initializeOrUpdate();
        // Taken after the first action has shown its effect, since that one must survive the
        // refusal.
        const Value expected = market.side(type);
        refused(market);
        market.manager->initializeOrUpdate();
        // Proves that the second action did change the state; without this the comparison below
        // would pass even if nothing had happened.
        ASSERT_NE(market.side(type), expected);
        market.settle();
        EXPECT_EQ(market.side(type), expected);
        market.expectSaved();
    }
}

// The slot is added at once and taken back when the answer is an error. The last call runs without
// settling and sees the slot added again, so the failed purchase no longer blocks a new one.
TEST(MarketManager, refusesASlotInAnUnknownCurrencyAndOffersItAgain) {
    OpenMarket market;
    market.game.config().parse(json(R"({"builder": {"marketBalance": {"rewards": {
        "purchaseBuySlot": [{"items": [{"item": "gold", "q": -1}]}]}}}})"));
    market.manager->buyBuySlot();
    market.settle();
    EXPECT_THAT(market.game.log.takeErrors(), HasSubstr("gold"));
    EXPECT_EQ(market.side("market")["extraBuySlots"], 0);
    market.manager->buyBuySlot();
    EXPECT_EQ(market.side("market")["extraBuySlots"], 1);
}

}  // namespace
}  // namespace game::farm
