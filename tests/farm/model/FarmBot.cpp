#include "tests/farm/model/FarmBot.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/tasks/FarmGoal.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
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

/// Whether the farm can make the good and all that it takes.
bool canMake(const std::string& item) {
    const ContractData* const contract = contractFor(item);
    return contract && std::ranges::all_of(contract->reward.items(FarmAction::CREATE), [](const auto& cost) {
               const BuildingDO* const good = farmConfig().buildingInfo.getByName(cost.itemName);
               return !good || cost.itemName == "water" || canMake(cost.itemName);
           });
}

bool canServe(const MarketPackConfigDO& order) {
    return std::ranges::all_of(order.resources, [](const MarketResourceConfigDO& wanted) {
        return farmUser().inventory().getCountName(wanted.name) >= wanted.count || canMake(wanted.name);
    });
}

/// The counters that the farm's active tasks still have to fill.
std::vector<player::UserTaskCounter> openCounters() {
    std::vector<player::UserTaskCounter> open;
    for (const Ref<player::UserTask>& task : tasks().getActiveTasks()) {
        std::ranges::copy_if(task->counters(), std::back_inserter(open),
                             [](const player::UserTaskCounter& counter) { return !counter.completed(); });
    }
    return open;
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

FarmBot::FarmBot(HeadlessFarm& game, Wants wants) : _game(game), _wants(wants) {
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
    trade();
    completeCollections();
    build();
    settle();
    produce();
    wait();
    finishWork();
    claimTasks();
    milestones.emplace(farmUser().level(), now());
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

std::vector<std::string> FarmBot::tasksToBegin() const {
    std::vector<std::string> names;
    for (const Ref<player::UserTask>& task : tasks().getActiveTasks()) {
        if (std::ranges::any_of(task->counters(),
                                [this](const player::UserTaskCounter& counter) { return canBegin(counter); })) {
            names.push_back(task->name());
        }
    }
    return names;
}

bool FarmBot::canBegin(const player::UserTaskCounter& counter) const {
    const player::TaskDataGoal& goal = counter.config;
    if (counter.completed()) {
        return false;
    }
    if (goal.type == FarmGoal::ON_FIELD) {
        return std::ranges::any_of(allUpgrades(), [&](const BuildingDO* upgrade) {
            return upgrade->tag == goal.name && upgrade->level <= goal.level && mayBuild(*upgrade) &&
                   costOf(upgrade->reward, "farmMoney") <= farmUser().farmMoney();
        });
    }
    if (goal.event == FactoryEvent::RESOURCE_PRODUCED) {
        return canMake(goal.name);
    }
    if (goal.event == FarmGameEvent::MARKET_SELL_PACK) {
        const Ref<const MarketDO> state = _market->marketDo();
        return state && std::ranges::any_of(MarketDO::Orders(state->sellLotsArray),
                                            [](const auto& order) { return order && canServe(*order); });
    }
    return false;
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
            } else if (task->config->getGoalByName({}, FarmGoal::SCENARIO)) {
                hearSpeech(task->name());
                hasClaimed = true;
            } else if (const player::TaskDataGoal* goal = task->config->getGoalByName({}, "onfield")) {
                const BuildingDO& target = *farmConfig().buildingInfo.getByTag(goal->name, goal->level);
                EXPECT_TRUE(isRevealed(target)) << task->name() << " points into the fog";
                EXPECT_LE(costOf(target.reward, "farmLevel"), farmUser().level()) << task->name();
            }
        }
    }
}

void FarmBot::hearSpeech(const std::string& task) {
    ASSERT_TRUE(player::GameConfig::instance().speakConfig.getSpeakData("taskCreated", task)) << task;
    player::M3Repository::getInstance().dispatchEvent(
        player::UIEvent(player::UIEvent::SPEECH_COMPLETE, Value::map({{"event", "taskCreated"}, {"value", task}})));
    settle();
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
    const bool isOpen = isNext && costOf(building.reward, "farmLevel") <= farmUser().level() &&
                        player::GlobalChecker::instance().check(building.requirements);
    EXPECT_TRUE(!isOpen || isRevealed(building)) << building.name << " can be built under the fog";
    return isOpen;
}

bool FarmBot::wantsToBuild(const BuildingDO& building) const {
    return mayBuild(building) && (_wants == Wants::Everything ||
                                  std::ranges::any_of(openCounters(), [&](const player::UserTaskCounter& open) {
                                      return open.config.type == FarmGoal::ON_FIELD &&
                                             open.config.name == building.tag && open.config.level >= building.level;
                                  }));
}

bool FarmBot::wantsOrders() const {
    return _wants == Wants::Everything ||
           std::ranges::any_of(openCounters(),
                               [](const player::UserTaskCounter& open) {
                                   return open.config.event == FarmGameEvent::MARKET_SELL_PACK;
                               }) ||
           std::ranges::any_of(allUpgrades(), [this](const BuildingDO* upgrade) {
               return wantsToBuild(*upgrade) && costOf(upgrade->reward, "farmMoney") > farmUser().farmMoney();
           });
}

void FarmBot::build() {
    for (const BuildingDO* upgrade : allUpgrades()) {
        if (!wantsToBuild(*upgrade)) {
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
    const Ref<const MarketDO> state = wantsOrders() ? _market->marketDo() : nullptr;
    for (int slot = 0; state && slot < std::ssize(state->sellLotsArray); ++slot) {
        const Ref<const MarketPackConfigDO> order = state->getSellLots(slot);
        if (!order || state->isSellPackCancelled(slot)) {
            continue;
        }
        if (MarketManager::haveEnoughResources(order->resources)) {
            _market->sellPack(*order);
            ++_orders;
            settle();
        } else if (!canServe(*order)) {
            _market->cancelSellPack(*order);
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
    if (_wants == Wants::Everything && !_hasBoughtBoosters && _market->hasBoosterForSale() &&
        _market->haveEnoughMoneyForBoosters()) {
        _market->buyBoosters();
        _hasBoughtBoosters = true;
        settle();
    }
}

void FarmBot::completeCollections() {
    if (_wants != Wants::Everything || !wantsCollectionItems()) {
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

    Amounts toMake;
    for (const player::UserTaskCounter& counter : openCounters()) {
        if (counter.config.event == FactoryEvent::RESOURCE_PRODUCED) {
            toMake[counter.config.name] += counter.config.value - counter.value;
        }
    }
    if (_wants == Wants::Everything) {
        if (wantsCollectionItems()) {
            toMake["rune"] += 1;
        }
        for (const ContractData* contract : farmConfig().listContractsData.all()) {
            if (!_produced.contains(contract->produceRewardItem.itemName)) {
                toMake[contract->produceRewardItem.itemName] += 1;
            }
        }
    }
    for (const ContractData* contract : farmConfig().listContractsData.all()) {
        const std::string& item = contract->produceRewardItem.itemName;
        while (_coming[item] < toMake[item] && contractFor(item)) {
            run(*contract);
        }
    }
    for (const BuildingDO* upgrade : allUpgrades()) {
        if (wantsToBuild(*upgrade)) {
            provideCosts(upgrade->reward);
        }
    }
    if (const Ref<const MarketDO> state = wantsOrders() ? _market->marketDo() : nullptr) {
        for (const Ref<const MarketPackConfigDO>& order : MarketDO::Orders(state->sellLotsArray)) {
            for (size_t i = 0; order && i < order->resources.size(); ++i) {
                provide(order->resources[i].name, order->resources[i].count);
            }
        }
    }
    // Beds that nothing else needs grow the quickest crop, which is always of use.
    if (_wants != Wants::Everything) {
        return;
    }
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
