#include "tests/farm/model/FarmBot.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "farm/model/FactoryEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "net/ApiConnector.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/GameConfig.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "player/tasks/TasksManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "tests/player/ShopServer.h"

namespace game::test {

using namespace farm;
using player::RewardData;
using player::RewardManager;

namespace {

constexpr const char* LOOTBOX = "lootbox_medium";

FarmUser& farmUser() {
    return FarmUser::instance();
}

const FarmGameConfig& farmConfig() {
    return FarmGameConfig::instance();
}

player::TasksManager& tasks() {
    return player::User::instance().tasks();
}

bool canPay(const RewardData& reward, std::string_view action = FarmAction::CREATE) {
    return RewardManager::getInstance().checkRewardRequirements(reward, action, nullptr, false);
}

int costOf(const RewardData& reward, std::string_view item) {
    return RewardManager::getRequirementQuantity(reward, FarmAction::CREATE, item);
}

int freePlaces() {
    return farmUser().inventorySize() - farmUser().inventory().getTotalPlacesTaken();
}

bool isRevealed(const BuildingDO& building) {
    return std::ranges::all_of(groundCorners(building),
                               [](Point corner) { return farmUser().zonesManager().isRevealed(corner); });
}

/// A copy, because commands add and replace entities.
std::vector<Ref<FarmBuilding>> placedEntities() {
    std::vector<Ref<FarmBuilding>> entities;
    for (const auto& [id, entity] : farmUser().entities()) {
        entities.push_back(entity);
    }
    return entities;
}

/// The levels of buildings and the animals: all that has a price to be built.
std::vector<const BuildingDO*> allUpgrades() {
    std::vector<const BuildingDO*> upgrades = farmConfig().buildingInfo.all();
    std::erase_if(upgrades, [](const BuildingDO* info) {
        return info->level == 0 || !info->reward.hasAction(FarmAction::CREATE);
    });
    return upgrades;
}

/// The producers that offer the contract at the player's level. Those that run by themselves take no contracts.
std::vector<Ref<FarmBuilding>> producersOf(const ContractData& contract) {
    std::vector<Ref<FarmBuilding>> producers;
    if (costOf(contract.reward, "farmLevel") <= farmUser().level()) {
        for (const auto& [id, entity] : farmUser().entities()) {
            if (!entity->info->autoFactory() && std::ranges::count(entity->info->contracts, &contract) > 0) {
                producers.push_back(entity);
            }
        }
    }
    return producers;
}

/// The contract that makes the item; null while the farm can't make it.
const ContractData* contractFor(std::string_view item) {
    for (const ContractData* contract : farmConfig().listContractsData.all()) {
        if (contract->produceRewardItem.itemName == item) {
            return producersOf(*contract).empty() ? nullptr : contract;
        }
    }
    return nullptr;
}

bool wantsCollectionItems() {
    return farmUser().getFarmBuildingCountByTag("museum", 1) > 0 &&
           !std::ranges::all_of(farmUser().collection().collections(), &Collection::completed);
}

}  // namespace

std::vector<Point> groundCorners(const BuildingDO& building) {
    std::vector<Point> corners;
    for (const float x : {building.initalX, building.initalX + building.w}) {
        for (const float y : {building.initalY, building.initalY + building.l}) {
            corners.push_back({2000 + 75 * (x - y), 340 + 25 * (x + y)});
        }
    }
    return corners;
}

FarmBot::FarmBot(HeadlessFarm& game) : _game(game) {
    _game.states.state.name = shell::StateIds::FARM;
}

FarmBot::~FarmBot() {
    _market->stop();
}

FarmBot::Milestone FarmBot::now() const {
    const double milliseconds = player::TimeUtil::instance().serverTimeMs() - HeadlessPlayer::START_TIME_MS;
    return {static_cast<int>(milliseconds / 1000), _puzzleLevels, _orders, farmUser().farmMoney()};
}

void FarmBot::takeTurn() {
    finishWork();
    claimTasks();
    trade();
    completeCollections();
    build();
    settle();
    produce();
    milestones.emplace(farmUser().level(), now());
    wait();
}

std::vector<std::string> FarmBot::remaining() const {
    std::vector<std::string> names;
    const auto require = [&](bool isDone, const std::string& name) {
        if (!isDone) {
            names.push_back(name);
        }
    };
    require(farmUser().level() + 1 == farmConfig().farmLevels.maxLevel().level, "the next farm level");
    for (const Ref<player::TaskData>& task : player::GameConfig::instance().tasks.taskArray()) {
        // Tasks that count the stars of puzzle levels are not the farm's.
        require(tasks().checkTaskFinished(task->name) || task->getGoalByName("stars", {}), task->name);
    }
    for (const ContractData* contract : farmConfig().listContractsData.all()) {
        require(_produced.contains(contract->produceRewardItem.itemName), contract->name);
    }
    for (const BuildingDO* upgrade : allUpgrades()) {
        require(farmUser().getFarmBuildingCountByTag(upgrade->tag, upgrade->level) > 0, upgrade->name);
    }
    for (const CollectionData* collection : farmConfig().listCollectionsData.all()) {
        require(farmUser().collection().isCompleted(collection->name), collection->name);
    }
    require(farmUser().zonesManager().getOpenedZones().size() == farmConfig().zones.all().size(), "a zone");
    require(_hasBoughtBoosters, "a booster pack");
    return names;
}

void FarmBot::claimTasks() {
    for (bool hasClaimed = true; std::exchange(hasClaimed, false);) {
        tasks().checkAllProgress();
        settle();
        for (const Ref<player::UserTask>& task : tasks().getActiveTasks()) {
            if (task->completed()) {
                task->sendComplete();
                settle();
                hasClaimed = true;
            } else if (const player::TaskDataGoal* goal = task->config->getGoalByName({}, "onfield")) {
                const BuildingDO& target = *farmConfig().buildingInfo.getByTag(goal->name, goal->level);
                EXPECT_TRUE(isRevealed(target)) << task->name() << " points into the fog";
                EXPECT_LE(costOf(target.reward, "farmLevel"), farmUser().level()) << task->name();
            }
        }
    }
}

void FarmBot::finishWork() {
    for (const Ref<FarmBuilding>& entity : placedEntities()) {
        while (!entity->params.contracts.empty() && entity->params.contracts.front().completed()) {
            collect(entity);
        }
        if (entity->upgradeInfo && entity->timeRemain() == 0) {
            _game.call(make<MethodBuildFinish>(entity->id));
        }
    }
}

void FarmBot::collect(const Ref<FarmBuilding>& factory) {
    const player::RewardItem product = factory->params.contracts.front().contract->produceRewardItem;
    makeRoom(product.q * farmConfig().getInventorySizeMultiplier(product.itemName));
    _game.call(make<MethodContractFinish>(factory->id, 0));
    _produced.insert(product.itemName);
    // In the game, the factory's object on the field tells the tasks.
    farmUser().dispatchEvent(FactoryEvent::resourceProduced(product.itemName, product.q));
}

void FarmBot::makeRoom(int places) {
    while (places > 0 && freePlaces() < places) {
        const std::vector<FarmInventoryItem> items = farmUser().inventory().allItems();
        const FarmInventoryItem mostSpare = std::ranges::max(items, {}, [this](const FarmInventoryItem& item) {
            return std::pair(_spare[item.info->name] * item.info->size(), item.getTotalPlace());
        });
        const std::string& name = mostSpare.info->name;
        if (!_market->sellStorageResources(name, std::clamp(std::exchange(_spare[name], 0), 1, mostSpare.q))) {
            throw std::runtime_error("The storage doesn't sell " + name);
        }
        settle();
    }
}

bool FarmBot::mayBuild(const BuildingDO& building) const {
    const Ref<FarmBuilding> placed = farmUser().getFarmBuildingByTag(building.tag);
    const bool isNext = placed ? !placed->upgradeInfo && placed->info->upgradeDO == &building : building.level == 1;
    return isNext && costOf(building.reward, "farmLevel") <= farmUser().level() &&
           player::GlobalChecker::instance().check(building.requirements) && isRevealed(building);
}

void FarmBot::build() {
    for (const BuildingDO* upgrade : allUpgrades()) {
        if (!mayBuild(*upgrade)) {
            continue;
        }
        while (farmUser().farmStars() < costOf(upgrade->reward, "farmStars") && _puzzleLevels < PUZZLE_LEVELS) {
            _game.win(++_puzzleLevels, STARS_PER_LEVEL);
        }
        if (!canPay(upgrade->reward)) {
            continue;
        }
        if (const Ref<FarmBuilding> placed = farmUser().getFarmBuildingByTag(upgrade->tag)) {
            _game.call(make<MethodBuildStart>(placed->id, *upgrade));
        } else {
            _game.call(make<MethodBuildStart>(std::nullopt, upgrade->parentDO ? *upgrade->parentDO : *upgrade));
        }
    }
}

void FarmBot::trade() {
    const Ref<const MarketDO> state = _market->marketDo();
    for (int slot = 0; state && slot < std::ssize(state->sellLotsArray); ++slot) {
        const Ref<const MarketPackConfigDO> order = state->getSellLots(slot);
        if (!order || state->isSellPackCancelled(slot)) {
            continue;
        }
        if (MarketManager::haveEnoughResources(order->resources)) {
            _market->sellPack(*order);
            ++_orders;
            settle();
        }
    }
    for (int slot = 0; state && slot < std::ssize(state->buyResourcesArray); ++slot) {
        const MarketResourceConfigDO lot = state->buyResourcesArray[static_cast<size_t>(slot)];
        if (!lot.isSold() && _lacking.contains(lot.name) && lot.getInventorySize() <= freePlaces() &&
            MarketManager::haveEnoughMoneyForBuyResource(lot)) {
            _market->buyResourse(lot, slot);
            settle();
        }
    }
    if (!_hasBoughtBoosters && _market->hasBoosterForSale() && _market->haveEnoughMoneyForBoosters()) {
        _market->buyBoosters();
        _hasBoughtBoosters = true;
        settle();
    }
}

void FarmBot::completeCollections() {
    if (!wantsCollectionItems()) {
        return;
    }
    if (canPay(player::BillingItemManager::getInstance().getItemById(LOOTBOX)->reward(), "buy")) {
        const auto buyer = make<Buyer>();
        buyer->buy(LOOTBOX);
        _game.player().waitFor([&] { return !buyer->heard.empty(); });
        EXPECT_EQ(buyer->heard, std::vector<std::string>{"success"});
    }
    for (const Ref<Collection>& collection : std::vector(farmUser().collection().collections())) {
        const Ref<Collection> next = collection->next.lock();
        if (next && !next->completed && next->availableComplete() && !Collection::locked()) {
            next->complete();
            settle();
        }
    }
}

void FarmBot::produce() {
    _spare.clear();
    _coming.clear();
    _lacking.clear();
    for (const FarmInventoryItem& item : farmUser().inventory().allItems()) {
        _spare[item.info->name] = item.q;
    }
    for (const auto& [id, entity] : farmUser().entities()) {
        for (const Contract& running : entity->params.contracts) {
            _coming[running.contract->produceRewardItem.itemName] += running.contract->produceCount();
        }
    }

    std::set<std::string> toMake;
    for (const Ref<player::UserTask>& task : tasks().getActiveTasks()) {
        for (const player::UserTaskCounter& counter : task->counters()) {
            if (counter.config.event == FactoryEvent::RESOURCE_PRODUCED && !counter.completed()) {
                toMake.insert(counter.config.name);
            }
        }
    }
    if (wantsCollectionItems()) {
        toMake.insert("rune");
    }
    for (const ContractData* contract : farmConfig().listContractsData.all()) {
        const std::string& item = contract->produceRewardItem.itemName;
        if ((toMake.contains(item) || !_produced.contains(item)) && _coming[item] == 0 && contractFor(item)) {
            run(*contract);
        }
    }
    for (const BuildingDO* upgrade : allUpgrades()) {
        if (mayBuild(*upgrade)) {
            provideCosts(upgrade->reward);
        }
    }
    if (const Ref<const MarketDO> state = _market->marketDo()) {
        for (const Ref<const MarketPackConfigDO>& order : MarketDO::Orders(state->sellLotsArray)) {
            for (size_t i = 0; order && i < order->resources.size(); ++i) {
                provide(order->resources[i].name, order->resources[i].count);
            }
        }
    }
    // Beds that nothing else needs grow the quickest crop, which is always of use.
    if (const ContractData* wheat = contractFor("wheat"); wheat && _spare["wheat"] + _coming["wheat"] < 6) {
        run(*wheat);
    }
}

bool FarmBot::provide(const std::string& item, int amount) {
    const auto take = [&amount](int& from) {
        const int taken = std::min(amount, from);
        from -= taken;
        amount -= taken;
    };
    take(_spare[item]);
    if (amount == 0) {
        return true;
    }
    take(_coming[item]);
    if (amount > 0) {
        _lacking.insert(item);
    }
    const ContractData* const contract = contractFor(item);
    while (contract && amount > 0) {
        run(*contract);
        take(_coming[item]);
    }
    return false;
}

bool FarmBot::provideCosts(const RewardData& reward) {
    bool hasAll = true;
    for (const player::RewardItem& cost : reward.items(FarmAction::CREATE)) {
        if (farmConfig().buildingInfo.getByName(cost.itemName)) {
            hasAll = provide(cost.itemName, -cost.q) && hasAll;
        }
    }
    return hasAll;
}

void FarmBot::run(const ContractData& contract) {
    _coming[contract.produceRewardItem.itemName] += contract.produceCount();
    if (!provideCosts(contract.reward)) {
        return;
    }
    for (const Ref<FarmBuilding>& producer : producersOf(contract)) {
        if (!producer->upgradeInfo && std::ssize(producer->params.contracts) < producer->params.slotsCount) {
            _game.call(make<MethodContractStart>(producer->id, contract.name, false));
            return;
        }
    }
}

void FarmBot::settle() {
    _game.player().frames();
    _game.player().waitFor([] { return net::ApiConnector::getInstance().isIdle(); });
}

void FarmBot::wait() {
    // A player watches the first beds grow, and looks in less and less often later.
    const int level = farmUser().level();
    const int shortest = level <= 2 ? 1 : level * level * level;
    int seconds = 3600;
    for (const auto& [id, entity] : farmUser().entities()) {
        if (entity->upgradeInfo) {
            seconds = std::min(seconds, entity->timeRemain());
        }
        if (!entity->params.contracts.empty()) {
            seconds = std::min(seconds, secondsUntil(entity->params.contracts.front().endTime));
        }
    }
    _game.skipTime(std::max(shortest, seconds + 1));
    settle();
}

}  // namespace game::test
