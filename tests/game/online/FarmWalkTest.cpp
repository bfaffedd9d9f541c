// Random commands on the game's own farm, while the connection comes and goes, the server misbehaves and the game is
// restarted. WALKS=200 is the long run.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "devtools/packedLevelDifficulty.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/Methods.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardResult.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::farm {
namespace {

using net::ApiConnector;

/// What the player owns, as the screens see it.
Value wealth() {
    const FarmUser& user = FarmUser::instance();
    Value owned = user.inventory().getJsonData();
    for (const char* name : {"farmMoney", "farmStars", "inventorySize"}) {
        owned.set(name, *user.getUserValue(name));
    }
    owned.set("coins", player::User::instance().currency().coins);
    return owned;
}

/// Books each drop that a local answer applies. A reply, an upload or a restart that makes wealth() differ from it has
/// paid or granted something twice, or lost it.
struct Ledger : Object, player::ILocalProcessor {
    void applyRewardsDrop(const player::RewardResults& drop) override {
        for (const player::RewardResult& result : drop) {
            player::addToCount(booked, result.itemName, result.quantity);
        }
    }

    Value booked = wealth();
};

/// What must be the same on the device and on the server: a farm without its ids, times and counts of changes.
Value essentialsOfFarm(const Value& farm) {
    Value picked = Value::map();
    for (const char* key : {"farmMoney", "farmStars", "xp", "farmLevel", "inventorySize", "inventory", "skin"}) {
        picked.set(key, farm[key]);
    }
    for (const Value& effect : farm["effects"].items()) {
        picked.set(effect["name"].asString(), effect["q"]);
    }
    picked.set("entities", farm["buildEntities"].size());
    for (const Value& entity : farm["buildEntities"].items()) {
        Value params = entity["params"].clone();
        for (Value& contract : ValueList(params["contracts"].items())) {
            contract.remove("endTime");
        }
        picked.set(fmt::format("{} at {}, {}", textOf(entity["tName"]), entity["x"].asDouble(), entity["y"].asDouble()),
                   Value::list({textOf(entity["utName"]), params}));
    }
    return picked;
}

class FarmWalk : public Object {
public:
    explicit FarmWalk(unsigned seed) : _random(seed), _game(_server.url(), {.isConnected = below(2) == 0}) {}

    void construct() override {
        enterFarm();
        for (const char* name : {"farmMoney", "farmStars", "coins", "xp", "inventorySize"}) {
            send(make<MethodUserAddResources>(name, 100'000));
        }
    }

    /// Commands are not checked first and don't wait for their answers, so many repeat, overlap or are refused.
    void step() {
        const int choice = below(24);
        if (choice < 5) {
            disturb(choice);
        } else if (choice < 17) {
            build();
        } else if (choice < 20) {
            trade();
        } else {
            useTheStorage();
        }
        wait(below(4) / 60.0);
    }

    void expectTheSameFarm() {
        _market = nullptr;
        _server.endFaults();
        _game.settle();
        player::LocalGameManager::getInstance().flush();
        const Value inMemory = LocalFarmProcessor::instance().loadLocalData();
        EXPECT_EQ(player::M3Repository::getInstance().localDataUtil().getSavedResponse(LocalFarmProcessor::STORE_KEY),
                  inMemory);

        const Value serversPlayer = _server.player(test::OnlineGame::deviceId());
        const Value onDevice = essentialsOfFarm(inMemory["builder"]);
        const Value onServer = essentialsOfFarm(serversPlayer["builder"]);
        for (const auto& [key, value] : (onServer.size() > onDevice.size() ? onServer : onDevice).entries()) {
            EXPECT_EQ(onDevice[key], onServer[key]) << key;
        }
        EXPECT_GT(onDevice["entities"].asInt(), 2);
        EXPECT_EQ(test::essentials(test::OnlineGame::record()), test::essentials(serversPlayer));

        // The model takes the server's farm, and nothing changes.
        EXPECT_TRUE(_game.call(make<MethodBuilderGet>(std::nullopt, true)).has("response"));
        checkWealth();
        std::istringstream errors(_game.log.takeErrors());
        for (std::string line; std::getline(errors, line);) {
            EXPECT_THAT(line, testing::ContainsRegex("scripted|signature mistmatch|useBoost|market.sell|:: .* => "));
        }
    }

private:
    int below(size_t count) { return static_cast<int>(_random() % count); }
    template <class List>
    auto anyOf(const List& list) {
        return *std::next(std::begin(list), below(std::size(list)));
    }
    const BuildingDO& anyOfType(std::string_view type) {
        return *anyOf(FarmGameConfig::instance().buildingInfo.getAllWithType(type));
    }
    void send(const Ref<net::Method>& command) { ApiConnector::getInstance().call(command); }

    void wait(double seconds) {
        _game.player().waitFor([this] { return checkWealth(), testing::Test::HasFailure(); }, seconds);
    }
    void checkWealth() {
        const ApiConnector& connector = ApiConnector::getInstance();
        if (connector.isWaiting() || connector.hasMethod("level.end", true)) {
            return;  // a level's reward is in the store, but reaches the model only with the server's reply
        }
        const Value owned = wealth();
        for (const auto& [name, amount] : owned.entries()) {
            EXPECT_EQ(amount, _ledger->booked[name]) << name;
            EXPECT_GE(amount.asInt(), 0) << name;
        }
        const Value& farm = FarmLocalUserModule::instance().builder();
        EXPECT_EQ(farm["farmMoney"], owned["farmMoney"]);
        EXPECT_GE(farm["sync"].asInt(), 0);
        for (const Value& entity : LocalEntityProcessor::instance().toJson().items()) {
            EXPECT_GE(entity["sync"].asInt(), 0) << entity.toText();
        }
    }

    void enterFarm() {
        _market = make<MarketManager>();
        player::LocalGameManager::getInstance().addModule(_ledger);
    }

    void disturb(int how) {
        switch (how) {
            case 0:
                return _game.setConnected(below(3) > 0);
            case 1:
                return below(2) == 0 ? _server.script(anyOf(_server.FAULTS)) : send(make<MethodBuilderGet>());
            case 2:
                return wait(below(60) / 10.0);
            case 3:
                return below(2) == 0 ? send(make<MethodBuilderSync>(below(2) == 0, false)) : win();
            default:
                if (below(3) == 0) {
                    _market = nullptr;
                    _game.restart();
                    enterFarm();
                }
        }
    }

    void win() {
        const int level = player::M3User::instance().findLastLevel();
        send(make<player::MethodLevelBegin>(level, 0, false, false, false, 0));
        send(player::Methods::makeLevelEnd(level, 3000, 3, true, 0, 0, devtools::packedLevelDifficulty(level)));
    }

    void build() {
        const FarmUser::Entities& entities = FarmUser::instance().entities();
        if (entities.empty() || below(6) == 0) {
            const BuildingDO* const market = FarmGameConfig::instance().buildingInfo.getByTagAndType(
                below(2) == 0 ? MarketType::MARKET : MarketType::BOARD, EntityType::TYPE_SLOT);
            const BuildingDO* slot = market && below(3) == 0 ? market : &anyOfType(EntityType::TYPE_SLOT);
            for (int tries = below(8); tries > 0 && slot != market && slot->lastUpgradeDO->contracts.empty(); --tries) {
                slot = &anyOfType(EntityType::TYPE_SLOT);
            }
            return send(make<MethodBuildStart>(std::nullopt, *slot));
        }
        // Mostly one that has something to do.
        Ref<FarmBuilding> entity = anyOf(entities).second;
        for (int tries = below(8); tries > 0 && !entity->upgradeInfo && entity->info->contracts.empty(); --tries) {
            entity = anyOf(entities).second;
        }
        const BuildingDO& info = *entity->info;
        const int index = below(entity->params.contracts.size() + 1);
        if (entity->upgradeInfo) {
            send(below(3) == 0 ? Ref<net::Method>(make<MethodBuildBoost>(entity->id, 1 + below(3), false))
                               : make<MethodBuildFinish>(entity->id));
        } else if (info.upgradeDO && (info.contracts.empty() || below(5) == 0)) {
            send(make<MethodBuildStart>(entity->id, *info.upgradeDO));
        } else if (const int choice = below(6); choice == 0 || info.contracts.empty()) {
            send(make<MethodBuildBuySlot>(entity->id));
        } else if (choice == 1) {
            send(make<MethodContractBoost>(entity->id, index, 1, false));
        } else if (choice < 4 && !entity->params.contracts.empty()) {
            send(make<MethodContractFinish>(entity->id, 0));
        } else {
            send(make<MethodContractStart>(entity->id, anyOf(info.contracts)->name, false));
        }
    }

    void trade() {
        const Ref<const MarketDO> state = _market->marketDo();
        const auto order = state ? state->getSellLots(below(2)) : nullptr;
        if (order && below(2) == 0) {
            for (const MarketResourceConfigDO& wanted : order->resources) {
                send(make<MethodBuyResources>(Value::map({{wanted.name, wanted.count}}), 1));
            }
            return below(4) == 0 ? _market->cancelSellPack(*order) : _market->sellPack(*order);
        }
        if (!state || state->buyResourcesArray.empty()) {
            return;
        }
        switch (const int slot = below(state->buyResourcesArray.size()); below(5)) {
            case 0:
                return _market->buyBuySlot();
            case 1:
                return _market->buyBoosters();
            case 2:
                return _market->speedUpRefreshBuyResources();
            default:
                return _market->buyResourse(state->buyResourcesArray[static_cast<size_t>(slot)], slot);
        }
    }

    void useTheStorage() {
        const std::vector<FarmInventoryItem> items = FarmUser::instance().inventory().allItems();
        switch (below(6)) {
            case 0:
                for (int tap = 0; tap < 2 && !items.empty(); ++tap) {
                    send(make<MethodStorageSellResource>(items.back().info->name, items.back().q, 5, true));
                }
                return;
            case 1:
                return send(make<MethodUserEnlargeInventory>());
            case 2: {
                const BuildingDO& clothes = anyOfType(EntityType::TYPE_CLOTHES);
                send(make<MethodBuyEntity>(clothes));
                return FarmUser::instance().skinManager().wearItem(clothes);
            }
            case 3: {
                const CollectionData& collection = *anyOf(FarmGameConfig::instance().listCollectionsData.all());
                for (const player::RewardItem& item : collection.reward.items(FarmAction::CREATE)) {
                    send(make<MethodUserAddResources>(item.itemName, -item.q));
                }
                send(make<MethodCollectionComplete>(collection.name));
                return send(make<MethodCollectionComplete>(collection.name));
            }
            default:
                return send(make<MethodUserAddResources>(anyOfType(EntityType::TYPE_RESOURCE).name, 1 + below(9)));
        }
    }

    std::mt19937 _random;
    test::StandInProcess _server;
    test::OnlineGame _game;
    Ref<MarketManager> _market;
    Ref<Ledger> _ledger = make<Ledger>();
};

TEST(RandomWalkOnTheFarm, endsWithTheSameFarmInTheStoreInMemoryAndOnTheServer) {
    const char* walks = std::getenv("WALKS");
    const char* firstSeed = std::getenv("SEED");
    for (int i = 0; i < (walks ? parseInt(walks) : 1) && !HasFailure(); ++i) {
        const auto seed = static_cast<unsigned>((firstSeed ? parseInt(firstSeed) : 1) + i);
        SCOPED_TRACE(fmt::format("SEED={}", seed));
        const auto walk = make<FarmWalk>(seed);
        for (int step = 0; step < 200 && !HasFailure(); ++step) {
            walk->step();
        }
        walk->expectTheSameFarm();
    }
}

TEST(FarmOnTwoDevices, theServerReportsAConflictUntilThePlayerForcesTheirFarm) {
    const test::StandInProcess server;
    test::OnlineGame game(server.url(), {});
    const auto serversMoney = [&] {
        return server.player(test::OnlineGame::deviceId()).edit("builder").edit("farmMoney");
    };
    const int money = FarmUser::instance().farmMoney();
    // Another device logs in to the account, and earns some money.
    const Value login = game.call(make<net::Method>("mobile.login", net::Method::Params{{"deviceId", "other"}}));
    ApiConnector::getInstance().updateToken(login["response"]["token"].asString());
    game.call(make<net::Method>("user.addResources", net::Method::Params{{"resource", "farmMoney"}, {"count", 500}}));
    game.setConnected(false);
    game.restart();
    game.call(make<MethodUserAddResources>("farmMoney", 7));
    game.setConnected(true);
    game.restart();

    // A video's reward doesn't bring the other device's farm with it.
    game.call(make<player::MethodCheckVideoReward>("tarnAds", "build_booster_4_hours_video", "1"));
    game.call(make<player::MethodUserGetCustomParams>(std::vector<std::string>{"cbInventory"}));
    const Value farm = test::OnlineGame::record().edit("builder");
    EXPECT_EQ(farm["farmMoney"], money + 7);
    EXPECT_EQ(farm["inventory"]["build_booster_4_hours"], 1);
    EXPECT_EQ(FarmUser::instance().farmMoney(), money + 7);

    EXPECT_EQ(game.call(make<MethodBuilderSync>(true, false))["response"]["progressMobile"]["farmMoney"], money + 500);
    EXPECT_EQ(serversMoney(), money + 500);
    game.call(make<MethodBuilderSync>(true, true));
    EXPECT_EQ(serversMoney(), money + 7);
    EXPECT_EQ(game.call(make<MethodBuilderGet>())["response"]["builder"]["farmMoney"], money + 7);
}

}  // namespace
}  // namespace game::farm
