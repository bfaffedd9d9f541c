// The market's records, prices and draws, without a manager.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>

#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/market/marketGeneration.h"
#include "farm/model/market/marketRewards.h"
#include "player/rewards/RewardManager.h"
#include "tests/farm/model/HeadlessFarm.h"
#include "tests/farm/model/market/smallMarket.h"

namespace game::farm {
namespace {

using test::json;
using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// Each test builds its own farm from SMALL_MARKET, at level 5 with 3 wheat. At that level both
// factors of sellResourceExpData are 1, so prices show the plain sums.
struct MarketRules : testing::Test {
    MarketRules() { seedRandom(1); }

    static MarketDO stateOf(std::string_view text) {
        MarketDO state;
        state.parse(json(text));
        return state;
    }
    static std::string itemsOf(const player::RewardData& reward, const char* action = "finish") {
        std::string text;
        for (const player::RewardItem& item : reward.items(action)) {
            text += item.itemName + " " + std::to_string(item.q) + "; ";
        }
        return text;
    }
    void setLevel(int level) { game.user().consoleChange(level, 0); }
    void configure(const char* key, std::string_view value) {
        game.config().parse(Value::map({{"builder", Value::map({{key, json(value)}})}}));
    }

    test::HeadlessFarm game{test::SMALL_MARKET, R"({"farmLevel": 5, "inventory": {"wheat": 3}})"};
    // A reference, so it shows what configure loads later. It must stay below game, because
    // members are initialised in the order of their declaration.
    const MarketGameBalance& balance = game.config().marketBalance;
};

TEST_F(MarketRules, aStateIsWrittenAsItWasReadAndPricedOnReading) {
    const char* const market = R"({"buy": [[2, 3], [1, 0]], "boosters": [{"name": "wand", "count": 2}],
        "boostersId": 21, "boostersPos": 1, "extraBuySlots": 1, "buyUpdateTime": 77})";
    const char* const board = R"({"sell": [[0], [12, 1, 5, 3, 2]], "sellSlotsCancellTime": {"1": 88}})";
    MarketDO state = stateOf(market);
    state.merge(stateOf(board));
    // Merging fills only what is still unset: this state brings other lots, slots and orders, and
    // none of them shows up below.
    state.merge(stateOf(R"({"buy": [[3, 2]], "extraBuySlots": 4, "sell": [[11, "1", "2"]]})"));

    EXPECT_EQ(json(state.serializeToObfuscatedJSON("market")), json(market));
    EXPECT_EQ(json(state.serializeToObfuscatedJSON("board")), json(board));
    EXPECT_EQ(state.serializeToObfuscatedJSON("barn"), "{}");
    EXPECT_EQ(state.buyBoostersPrice + state.buyBoostersDiscount, 100);
    EXPECT_EQ(itemsOf(state.buyResourcesArray[0].getRewardData()), "farmMoney -60; inventorySize -6; corn 3; ");
    // By basePrice the order is worth 5 x 10 + 2 x 25 = 100, of which it pays 45 at level 5. The
    // xp is milk's alone: milking gives 10 for 4, so 2 milk bring 5.
    EXPECT_EQ(itemsOf(state.getSellLots(1)->getRewardData()), "farmMoney 45; xp 5; wheat -5; milk -2; ");
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST_F(MarketRules, entriesOfAStateThatAreUnknownOrMalformedAreLeftOut) {
    // Of the lots only [2, 3] has a known id and a count. The last order loses just its unknown
    // resource 9 and keeps wheat, whose id and count may be text.
    const MarketDO state = stateOf(R"({"buy": [[9, 1], [1], 4, [2, 3]], "boostersId": 29, "boosters": [{"name": "a"}],
        "sell": [[19, 1, 2], [], [11, 1], [11, 9, 1, "1", "4"]], "extraBuySlots": 2000000000})");
    EXPECT_EQ(json(state.serializeToObfuscatedJSON("board"))["sell"], json("[[11, 1, 4]]"));
    EXPECT_EQ(json(state.serializeToObfuscatedJSON("market"))["buy"], json("[[2, 3]]"));
    EXPECT_TRUE(state.buyBoostersArray.empty());
    EXPECT_THAT(game.log.takeErrors(),
                AllOf(HasSubstr("MarketDO :: parse, can't find a resourse with UniqueId = 9"),
                      HasSubstr("can't find a boosters config with UniqueId = 29"),
                      HasSubstr("can't find a pack with UniqueId = 19"), HasSubstr("from pack with UniqueId = 11:9"),
                      HasSubstr("a lot lacks"), HasSubstr("an order lacks"), HasSubstr("2000000000 extra slots")));
}

TEST_F(MarketRules, aReloadReplacesTheRecordsAndRefusesThoseThatCantBeOffered) {
    const std::pair<const char*, const char*> cases[] = {
        {R"("type": "resource", "uniqueId": 2, "name": "rye")", "Invalid resource configuration! 'rye' was not found!"},
        {R"("type": "resource", "uniqueId": 1, "name": "corn")", "repeats the id 1"},
        {R"("type": "resource", "uniqueId": 2, "name": "corn", "randomWeight": -1)", "negative weight"},
        {R"("type": "resource", "uniqueId": 2, "name": "corn", "countFrom": 3, "countTo": 2)", "the counts 3 to 2"},
        {R"("type": "pack", "resourceTypes": ["lot"])", "the id 0"},
        {R"("type": "boosters", "uniqueId": 2, "resourceTypes": {"items": [{"name": "wand", "count": [1]}]})",
         "two counts"},
    };
    const MarketDOManager& configs = game.config().marketDOManager;
    for (const auto& [entry, message] : cases) {
        configure("market", fmt::format(R"([{{"type": "resource", "uniqueId": 1, "name": "milk"}}, {{{}}}])", entry));
        EXPECT_THAT(game.log.takeErrors(), HasSubstr(message));
        // Milk is valid in each case and must survive its bad neighbour, while the records of
        // SMALL_MARKET are gone.
        EXPECT_THAT(configs.configResources(), ElementsAre(testing::Field(&MarketBaseConfigDO::name, "milk")));
        EXPECT_TRUE(configs.configLots().empty() && !configs.getBoostersConfigByUniqueID(2)) << entry;
    }
    configure("marketBalance", R"({"buyUpdateTimeSeconds": 0, "slotsCountMax": 1000000})");
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("out of range"));
    // Both values are refused, and the getters fall back to 14400 and 10, not to the 1000 loaded
    // before.
    EXPECT_EQ(balance.getBuyUpdateTimeSeconds() + balance.getSlotsMaximum(), 14400 + 10);
}

TEST_F(MarketRules, ordersAndSalesArePricedByTheFarmLevel) {
    const MarketPackConfigDO order = *stateOf(R"({"sell": [[12, 1, 5, 3, 2]]})").getSellLots(0);
    Value explanation;
    // Level 10 lies halfway between 5 and 15, so moneyFactor is 1.5 and 45 becomes 67.5.
    EXPECT_EQ(balance.getResourcesSellPackPrice(order, 10, &explanation), 68);  // 67.5, rounded up
    // expFactor grows by 0.2 a level: 5 x 1.2 = 6 here, and 5 x 1.4 = 7 at level 7.
    EXPECT_EQ(balance.getResourcesSellPackXP(order, 6, &explanation), 6);
    EXPECT_EQ(balance.getResourcesSellPackXP(order, 7), 7);
    EXPECT_EQ(explanation["price"]["totalPrice100"], 100);
    EXPECT_EQ(explanation["xp"]["resources"], json(R"([null, {"name": "milk", "count": 2, "xp": 2.5}])"));
    EXPECT_EQ(MarketGameBalance().getResourcesSellPackPrice(order, 10), 1);
    EXPECT_EQ(MarketGameBalance().getResourcesSellPackXP(order, 10), 1);

    const BuildingDO& wheat = game.entity("wheat");
    EXPECT_EQ(balance.getResourcesStorageSellPrice(wheat, 3, 10), 45);
    EXPECT_EQ(getResourcesStorageSellPrice(wheat, 3, 10), 15);  // 4.5 units, rounded up, at 3 each

    MarketPackConfigDO twice = order;
    twice.resources[1].name = "wheat";
    // Two entries of one resource become a single cost of 5 + 2 = 7. The price was set on reading,
    // so the changed name leaves it at 45.
    EXPECT_EQ(itemsOf(twice.getRewardData()), "farmMoney 45; xp 5; wheat -7; ");
}

TEST_F(MarketRules, whatIsMissingIsPricedAsAWhole) {
    const player::RewardItem costs[] = {{"farmMoney", -900}, {"wheat", -5}, {"corn", -2}, {"milk", 0}};
    // With 3 wheat in stock 2 are missing, and the corn is missing whole. Bought one by one
    // through buyIn they cost 2 x 2 + 2 x 5 = 14 coins.
    EXPECT_EQ(itemsOf(getMissingResourcesToBuyRewardData(costs), "buyIn"), "wheat 2; corn 2; coins -14; ");
    EXPECT_EQ(getMissingResourcesToBuyPrice(costs), 14);
    // As a whole the missing items are worth 2 x 10 + 2 x 20 = 60 farmMoney, which the rows of
    // sellResourcePriceData turn into 6 coins.
    EXPECT_EQ(getPriceCoinsToBuyMissingResources(costs), 6);
    EXPECT_EQ(getPriceCoinsToBuyMissingResources({}), 0);

    // The table now has a single row. A command sent with the price that comes out must answer
    // with an error and add no corn.
    configure("marketBalance", R"({"sellResourcePriceData": [{"farmMoney": 10, "coins": 1}]})");
    const int negativePrice = getPriceCoinsToBuyMissingResources(costs);
    EXPECT_TRUE(game.call(make<MethodBuyResources>(json(R"({"corn": 2})"), negativePrice)).has("error"));
    EXPECT_EQ(game.user().inventory().getCountName("corn"), 0);
}

TEST_F(MarketRules, theBoardGainsASlotEverySecondLevel) {
    std::vector<int> slots;
    for (const int level : {1, 5, 6, 7, 8, 99}) {
        slots.push_back(balance.getSlotsCountByFarmLevel(5, level));
    }
    // Two slots up to level 6, then one more for every two levels past 5. Level 99 would give 2 +
    // 47 = 49 and is cut to the maximum of 10.
    EXPECT_THAT(slots, ElementsAre(2, 2, 2, 3, 3, 10));
    EXPECT_EQ(balance.getFarmLevelOfSlotsCount(5, 4), 9);
}

TEST(MarketDraw, goesByWeightAndGivesABoundaryToTheEarlierRecord) {
    // The random number is scaled by the sum of the weights left: 0.25 x 4 = 1 just reaches the
    // end of record 0, while 0.3 x 4 = 1.2 passes it. Once only zero weights remain, the records
    // follow in their order. The weights of the last case add up to more than an int holds.
    const struct {
        std::vector<int> weights;
        double random;
        std::string order;
    } cases[] = {
        {{1, 3}, 0.25, "01"},
        {{1, 3}, 0.3, "10"},
        {{0, 0, 2, 2}, 0.9, "3201"},
        {{2147483647, 0, 2147483600}, 0.9999999999, "201"},
    };
    for (const auto& each : cases) {
        // Sized at once, because pointers keeps addresses into it that later growth would
        // invalidate.
        std::vector<MarketBaseConfigDO> records(each.weights.size());
        std::vector<const MarketBaseConfigDO*> pointers;
        for (MarketBaseConfigDO& record : records) {
            record.name = std::to_string(pointers.size());
            record.randomWeight = each.weights[pointers.size()];
            pointers.push_back(&record);
        }
        std::string order;
        for (const auto* const drawn : sortResoursesOrLotsRandomlyByWeights(pointers, 9, [&] { return each.random; })) {
            order += drawn->name;
        }
        EXPECT_EQ(order, each.order);
    }
}

TEST_F(MarketRules, lotsRepeatOnlyWhenResourcesRunOutAndBoostersStopBelowTheirUpperCount) {
    std::set<int> milkCounts;
    std::set<int> wandCounts;
    for (int round = 0; round < 100; ++round) {
        MarketDO state;
        generateBuyLots(state, 6, true);
        generateBuyBooster(state);
        const auto& lots = state.buyResourcesArray;
        ASSERT_EQ(lots.size(), 6);
        // Only these three are open at level 5, so six lots must repeat, but not before each was
        // used.
        ASSERT_EQ((std::set{lots[0].name, lots[1].name, lots[2].name}),
                  (std::set<std::string>{"corn", "milk", "wheat"}));
        milkCounts.insert(std::ranges::find(lots, "milk", &MarketBaseConfigDO::name)->count);
        wandCounts.insert(state.buyBoostersArray.at(0).count);
    }
    // Both ends of milk's 2 to 5 are drawn, while the wand's [2, 5] stops at 4. A hundred rounds
    // let each count come up.
    EXPECT_THAT(milkCounts, ElementsAre(2, 3, 4, 5));
    EXPECT_THAT(wandCounts, ElementsAre(2, 3, 4));
}

TEST_F(MarketRules, anOrderNeedsAFreeResourceOfEachOfItsKinds) {
    // Up to level 9 the pack asks for one "lot". From 10 it asks for a "lot" and a "new", so
    // bread, the single new resource, allows one order until it stops being new at 15.
    for (const auto& [level, orders] : {std::pair{9, 2}, {10, 1}, {14, 1}, {15, 0}}) {  // bread is new at 10 to 14
        setLevel(level);
        MarketDO state;
        EXPECT_EQ(generateSellLots(state, 3, false, nullptr), orders > 0);
        // An order that can't be made leaves a null in its slot, so the array keeps its three
        // entries.
        EXPECT_EQ(std::ranges::count(state.sellLotsArray, nullptr), 3 - orders) << level;
    }
    EXPECT_FALSE(isNewCraft(game.entity("wheat"), 0));
}

TEST_F(MarketRules, theFirstOrderAfterAPaidRefillAsksForWhatThePlayerHas) {
    const MarketPackConfigDO skipped = *stateOf(R"({"sell": [[11, 3, 2]]})").getSellLots(0);
    std::set<std::string> asked;
    for (int round = 0; round < 40; ++round) {
        MarketDO state;
        generateSellLots(state, 1, false, &skipped);
        asked.insert(json(state.serializeToObfuscatedJSON("board"))["sell"].toText());
    }
    // The skipped order asked for milk. The new one asks for 2 or 3 wheat, because 3 are in stock,
    // though the record goes up to 6; corn, which the farm lacks, doesn't come up.
    EXPECT_THAT(asked, ElementsAre("[[11,1,2]]", "[[11,1,3]]"));
}

}  // namespace
}  // namespace game::farm
