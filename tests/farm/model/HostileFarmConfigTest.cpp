// A good farm configuration and good market states, damaged at random. SPOILED=2000 is the long run.
#include <gmock/gmock.h>

#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/market/marketRewards.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/random.h"
#include "player/M3Repository.h"
#include "player/offline/recordEditing.h"
#include "player/user/User.h"
#include "tests/farm/model/HeadlessFarm.h"
#include "tests/farm/model/market/smallMarket.h"
#include "tests/support/withWrongShape.h"

namespace game::farm {
namespace {

using test::json;

/// What the small market's configuration lacks.
constexpr const char* OTHER_LISTS = R"({
    "timePriceData": [{"time": 60, "price": 1}, {"time": 3600, "price": 10}],
    "contractTimePriceData": [{"time": 60, "price": 2}],
    "defaultRewardBoost": {"boost": [{"items": [{"item": "coins", "q": -1, "m": 1}]}]},
    "enlargeInventorySize": {"enlarge1": [{"items": [{"item": "inventorySize", "q": 5}]}]},
    "farmLevel": [{"farmLevel": 5, "xp": 1}, {"farmLevel": 6, "xp": 1, "reward": [
        {"finish": [{"items": [{"item": "xp", "q": 1}]}]}, {"finish": [{"roll": 3, "items": [{"item": "box", "q": 1}]}]}]}],
    "effects": [{"name": "oil", "tag": "speed", "power": 0.25, "cooldown": 60, "params": {"level": 1},
                 "reward": {"effectFinish": [{"items": [{"item": "resource", "q": 1}]}]}}],
    "collections": [{"name": "shells", "params": {"type": "sea", "level": 1}, "reward": {
        "create": [{"items": [{"item": "wheat", "q": -9}]}], "finish": [{"items": [{"item": "oil", "q": 1}]}]}}],
    "zones": [{"name": "meadow", "requirements": [{"type": "building", "tag": "market", "level": 1, "value": 1}],
               "data": [{"x": 1, "y": 2, "r": 3}]}],
    "leagues": [{"id": 1, "level": 1}],
    "farmMoneyFactor": {"shopFactor": 2},
    "barnButton": {"showButtonRequirement": [{"type": "collection", "name": "shells"}]}})";

// Kept apart from the other lists because they are appended to the market's own buildEntities
// instead of being merged with them.
constexpr const char* OTHER_ENTITIES = R"([
    {"name": "box", "type": "roll", "reward": {"universalAdd": [{"items": [{"item": "corn", "q": 2}]}]}},
    {"name": "hero", "type": "character", "params": {"styles": ["a.b"], "diapasons": [{"radius": "2", "center": {}}]}},
    {"name": "cow", "type": "factory", "tag": "cow", "level": 1, "uName": "cow_2", "stageLength": 9, "effects": ["oil"],
     "contracts": ["milking"], "params": {"parentId": "cowshed", "minSlots": 1}},
    {"name": "cow_2", "tag": "cow", "level": 2, "reward": {"finish": [{"items": [{"item": "oil", "q": 1}]}]}}])";

// The first state is the buying side and the second the selling side. farmWith relies on this
// order.
constexpr const char* STORED_STATES = R"([
    {"buy": [[1, 4], [2, 3]], "boosters": [{"name": "wand", "count": 2}], "boostersId": 21, "boostersPos": 1,
     "extraBuySlots": 1, "buyUpdateTime": 1614945600},
    {"sell": [[11, 1, 3], [12, 2, 3, 3, 2], [0]], "sellSlotsCancellTime": {"1": 1614945600}}])";

Value wholeConfiguration() {
    Value builder = json(test::SMALL_MARKET);
    player::mergeEntries(json(OTHER_LISTS), builder);
    // Held in a variable so that the parsed entities outlive the loop over them; a temporary
    // inside the range expression could be gone too early.
    const Value entities = json(OTHER_ENTITIES);
    for (const Value& entity : entities.items()) {
        builder.edit("buildEntities").append(entity);
    }
    return builder;
}

// Starts at level 5 with money, goods and a running contract, so that the market has something to
// trade and level 6 is within reach.
Value farmWith(const Value& states) {
    Value farm = json(R"({"full": true, "farmLevel": 5, "farmMoney": 500, "inventorySize": 50,
        "inventory": {"wheat": 6, "corn": 3}, "effects": {"oil": 1}, "buildEntities": [
        {"id": 1, "tName": "market_1", "params": {}}, {"id": 2, "tName": "board", "params": {}},
        {"id": 3, "tName": "cow", "params": {"contracts": [{"contract": "milking"}]}},
        {"id": 4, "tName": "collection", "params": {"collections": {"completed": []}}}]})");
    // The same index picks the state and the building: market_1 gets state 0 and board gets state
    // 1. Keep those two first in the list.
    for (const int side : {0, 1}) {
        farm.edit("buildEntities").edit(side).edit("params").set("market", states[side]);
    }
    return farm;
}

/// Asks the configuration what the farm's screens ask.
void readEverything(const FarmGameConfig& config) {
    for (const BuildingDO* const entity : config.buildingInfo.all()) {
        config.buildingTimePrice.boostPrice(entity->getStageLengthWEffects(), entity->reward);
        config.buildingInfo.getAllBuildingsUnlockAtLevel(entity->viewLevel());
        for (const FarmEffectDO* const effect : config.farmEffects.all()) {
            config.farmEffects.getTotalEffectPowerForInfo(*entity, "finish", *effect);
        }
        // A negative quantity means a cost, so this asks for the price of 7 missing pieces of each
        // entity.
        const player::RewardItem lacking[] = {{entity->name, -7}};
        getMissingResourcesToBuyPrice(lacking);
        getPriceCoinsToBuyMissingResources(lacking);
    }
    for (const ContractData* const contract : config.listContractsData.all()) {
        config.contractTimePrice.boostPrice(contract->getStageLengthWEffects(), contract->reward);
        FarmEffectsManager::rewardEffect({"oil"}, contract->reward, "finish");
    }
    FarmLevelDOManager::getRewardsBetween(FarmUser::instance().nextLevelDO(), 0, 1000);
    FarmUser::instance().zonesManager().isRevealed({1, 1});
}

// Calls the market's actions without looking at their results, since a spoiled farm may well
// refuse them. What matters is that none throws and that the market settles afterwards.
void tradeEverything(MarketManager& market) {
    market.haveAvailableToSellLot();
    market.getMarketSellSlotsToUnlock();
    market.buyResourse({}, 0);
    market.buyBoosters();
    market.buyBuySlot();
    market.speedUpRefreshBuyResources();
    market.sellStorageResources("wheat", 1);
    for (const auto action :
         {&MarketManager::sellPack, &MarketManager::cancelSellPack, &MarketManager::speedUpCancelledSellPackRefresh}) {
        // Looked up anew before each action, because the one before may have replaced or removed
        // the lot. Spoiled states can leave no market or no lot at all.
        if (const auto order = market.marketDo() ? market.marketDo()->getSellLots(0) : nullptr) {
            (market.*action)(*order);
        }
    }
}

// Each round loads a farm, reads and trades on it, lets it run, and then expects silence. The
// asserts end the test at the first round that fails them, so the trace shows the inputs of that
// round.
TEST(HostileFarmConfig, orMarketStateThrowsNothingAndLeavesTheMarketAtRest) {
    // By default six rounds run, one for each amount of damage from none to five.
    const int rounds = std::getenv("SPOILED") ? parseInt(std::getenv("SPOILED")) : 6;
    for (int round = 0; round < rounds; ++round) {
        // Both generators are seeded with the round number, so a failing round repeats with the
        // same damage.
        std::mt19937 random(round);
        seedRandom(round);
        Value configuration = wholeConfiguration();
        Value states = json(STORED_STATES);
        for (int damage = round % 6; damage > 0; --damage) {  // every sixth round is intact
            // About one hit in three goes to the market states, the others to the configuration.
            // Hits add up, because each starts from what the last one left.
            Value& target = random() % 3 == 0 ? states : configuration;
            const Value damaged = test::withWrongShape(target, random);
            // A result with fewer than two entries is thrown away. Otherwise one hit near the root
            // could leave nothing worth testing, such as a single market side.
            target = damaged.size() > 1 ? damaged : target;
        }
        SCOPED_TRACE(fmt::format("round {}: {} {}", round, configuration.toText(), states.toText()));
        // Declared before the game and therefore destroyed after it, so exceptions logged while
        // loading and closing are caught as well. The listener works as long as this object lives.
        const Hold noExceptions =
            log::listen([](const log::Line& line) { EXPECT_NE(line.kind, log::Kind::Exception) << line.text; });

        test::HeadlessFarm game(
            {.config = Value::map({{"builder", configuration}}).toText(),
             .user = Value::map({{"currency", json(R"({"coins": 99})")}, {"builder", farmWith(states)}}).toText()});
        readEverything(game.config());
        const auto market = make<MarketManager>();
        // The market gets two frames before the trades and thirty after them to work off what they
        // set going.
        game.player().frames(2);
        tradeEverything(*market);
        game.player().frames(30);

        // Listening starts only now, so updates caused by the trades don't count. An update in
        // these three frames would mean that the market keeps refreshing itself without cause.
        test::HeardEvents heard(player::M3Repository::getInstance().eventDispatcher(), {MarketEvent::MARKET_UPDATED});
        game.player().frames(3);
        ASSERT_THAT(heard.take(), testing::IsEmpty());
        // Only undamaged input can promise results: no errors, and a level risen from the 5 in the
        // record to 6. Without this check, a market that refused everything would pass too.
        if (round % 6 == 0) {
            ASSERT_EQ(game.log.takeErrors(), "");
            ASSERT_EQ(game.user().level(), 6);
        }
    }
}

}  // namespace
}  // namespace game::farm
