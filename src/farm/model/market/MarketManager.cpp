// The manager's life, its renewal in every frame, and its slots. MarketManagerActions.cpp has what the player does.
#include "farm/model/market/MarketManager.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketEvent.h"
#include "farm/model/market/marketGeneration.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Juggler.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

namespace {

// The renewal runs in every frame, so a fill check that has failed is not repeated before this
// pause is over.
constexpr double FILL_CHECK_PAUSE_MS = 5000;

// The reference is weak, so the context doesn't keep the manager alive; once its owners let go,
// instance() returns null.
struct CurrentMarketManager : Object {
    Weak<MarketManager> manager;
};

/// Runs a costly check, unless it has failed a short while ago.
template <class Check>
bool checkUnlessJustFailed(double& failureTime, Check check) {
    const double now = player::TimeUtil::localTime();
    // A failure time of 0 means that no failure is on record. After a failure at 1000 ms, a call
    // at 4000 ms returns false without running the check, and a call at 6000 ms runs it again.
    if (failureTime != 0 && now - failureTime < FILL_CHECK_PAUSE_MS) {
        return false;
    }
    const bool passed = check();
    failureTime = passed ? 0 : now;
    return passed;
}

}  // namespace

Ref<MarketManager> MarketManager::instance() {
    const Ref<MarketManager> manager = context::AppContext::getOrAdd<CurrentMarketManager>().manager.lock();
    // A stopped manager may live on while someone still holds a reference, but it counts as absent
    // here.
    return manager && !manager->_isStopped ? manager : nullptr;
}

const MarketGameBalance& MarketManager::marketBalance() {
    return FarmGameConfig::instance().marketBalance;
}

// Must run once the object is owned by a shared pointer, because shared_from_this fails in a
// constructor. The manager constructed last becomes the one that instance() returns.
void MarketManager::construct() {
    context::AppContext::getOrAdd<CurrentMarketManager>().manager =
        std::static_pointer_cast<MarketManager>(shared_from_this());
    tween::Juggler::current->add(this);

    FarmUser& farmUser = FarmUser::instance();
    // Buildings that already stand are looked up directly; those that are created or changed later
    // come in through the two events below.
    trackBuilding(farmUser.getFarmBuildingByTag(MarketType::MARKET));
    trackBuilding(farmUser.getFarmBuildingByTag(MarketType::BOARD));
    for (const char* const type : {FarmGameEvent::EN_CREATED, FarmGameEvent::EN_UPDATED}) {
        _listening.push_back(farmUser.listen(type, {this, &MarketManager::entityCreateHandler}));
    }
}

// Besides ending the renewal and the listening, this sets the flag that makes instance() return
// null and keeps announce silent, so work that finishes late raises no market event.
void MarketManager::stop() {
    leaveJuggler();
    _listening.clear();
    _isStopped = true;
}

void MarketManager::entityCreateHandler(events::Event& event) {
    trackBuilding(event.data().asObject<FarmBuilding>());
}

void MarketManager::trackBuilding(const Ref<FarmBuilding>& building) {
    // A lookup may find no building, hence the null test. A building whose info is marked as
    // construct is not tracked yet; a later update event can bring it in.
    if (!building || building->info->construct()) {
        return;
    }
    if (building->info->tag == MarketType::MARKET) {
        _marketBuilding = building;
    } else if (building->info->tag == MarketType::BOARD) {
        _sellBuilding = building;
    }
}

void MarketManager::announce(const char* eventType) const {
    if (!_isStopped) {
        player::M3Repository::getInstance().eventDispatcher().dispatchEvent(MarketEvent(eventType));
    }
}

// The renewal.

void MarketManager::initializeOrUpdate() {
    // Without either building there is nothing to renew, and no state is created.
    if (!_marketBuilding && !_sellBuilding) {
        return;
    }
    // Saved state is taken over only while there is none. The market comes first, and what the
    // board holds is merged into it.
    if (!_marketDo) {
        updateStateFromMarketBuilding(_marketBuilding);
        updateStateFromMarketBuilding(_sellBuilding);
    }
    const bool isNewState = !_marketDo;
    // Still no state means that neither building had one saved. The empty state is then announced
    // even if no lot could be generated.
    if (isNewState) {
        _marketDo = std::make_shared<MarketDO>();
    }
    // Both sides are renewed before anything is sent or announced, so a listener to MARKET_UPDATED
    // finds both up to date. The results are stored separately, so a change on the buy side
    // doesn't skip the sell side.
    const bool buySideChanged = _marketBuilding && renewBuySide();
    const bool sellSideChanged = _sellBuilding && renewSellSide();
    if (buySideChanged) {
        serverRequestMarketUpdate(MarketType::MARKET);
    }
    if (sellSideChanged) {
        serverRequestMarketUpdate(MarketType::BOARD);
    }
    if (isNewState || buySideChanged || sellSideChanged) {
        announce(MarketEvent::MARKET_UPDATED);
    }
}

void MarketManager::updateStateFromMarketBuilding(const Ref<FarmBuilding>& marketOrBoard) {
    if (!marketOrBoard) {
        return;
    }
    FarmBuildingParams& params = marketOrBoard->params;
    if (!params.marketDO) {
        if (params.marketState.isNull()) {
            return;
        }
        params.marketDO = std::make_shared<MarketDO>();
        // The raw state is moved out as it is parsed, so it is consumed once and the parsed object
        // takes its place.
        params.marketDO->parse(std::exchange(params.marketState, {}));
    }
    if (_marketDo) {
        _marketDo->merge(*params.marketDO);
        // From here on both buildings point to the same object, so a change made through one is
        // seen through the other.
        params.marketDO = _marketDo;
    } else {
        _marketDo = params.marketDO;
    }
}

bool MarketManager::renewBuySide() {
    MarketDO& state = *_marketDo;
    const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
    const bool isDue = state.getSecondsRemainBeforeBuyUpdate() < 1;
    // One corrupted lot renews the whole buy side. Sold lots are exempt, since nobody can buy them
    // any more.
    const bool renewAll = isDue || std::ranges::any_of(state.buyResourcesArray, [&](const MarketResourceConfigDO& lot) {
                              return !lot.isSold() && lot.isCorrupted(configs);
                          });
    bool changed = false;
    if (renewAll || isAbleToFillEmptyBuySlots()) {
        const bool hadLots = !state.buyResourcesArray.empty();
        generateBuyLots(state, getBuySlotsAvailable(), renewAll);
        // A list that was empty and stays empty is no change; otherwise a market without open lots
        // would be sent to the server for nothing.
        changed = hadLots || !state.buyResourcesArray.empty();
        if (changed) {
            // Clears the recorded failure, so the next empty slot is checked at once and not after
            // the pause.
            _timeCheckToFillEmptyBuySlots = 0;
        }
    }

    const bool hadBoosters = hasBoosterForSale();
    // An id of 0 means that there is no pack. Any other id that the configuration no longer knows
    // calls for a new pack, even before the wait is over.
    const bool isPackGone =
        state.buyBoostersConfigId != 0 && !configs.getBoostersConfigByUniqueID(state.buyBoostersConfigId);
    if (isDue || isPackGone || !hadBoosters) {
        generateBuyBooster(state);
        // Replacing, adding and removing a pack all count as changes; only having none before and
        // none after does not.
        changed = changed || hadBoosters || hasBoosterForSale();
    }
    return changed;
}

bool MarketManager::renewSellSide() {
    const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
    const bool isDue = _marketDo->getSecondsRemainBeforeSellUpdate(MarketDO::EARLIEST_SLOT) < 1;
    // Null entries are empty slots and can't be corrupted, so they are skipped.
    const bool isCorrupted = std::ranges::any_of(
        _marketDo->sellLotsArray, [&](const auto& order) { return order && order->isCorrupted(configs); });
    // The fill check comes last because it is the costly one and is needed only if nothing is due
    // or corrupted. Only corruption forces the generation; a wait that has run out does not.
    return (isDue || isCorrupted || isAbleToFillEmptySellSlots()) && generateOrders(isCorrupted);
}

bool MarketManager::isAbleToFillEmptyBuySlots() {
    return hasEmptyBuySlots() && checkUnlessJustFailed(_timeCheckToFillEmptyBuySlots, [] {
               const MarketDOManager& configs = FarmGameConfig::instance().marketDOManager;
               return !configs.filterAvailableResourceConfigs(FarmUser::instance().level()).empty();
           });
}

bool MarketManager::isAbleToFillEmptySellSlots() {
    const bool isAble = hasEmptySellSlots() && checkUnlessJustFailed(_timeCheckToFillEmptySellSlots, [this] {
                            // Generation is tried on a copy, so the real list of slots stays as it
                            // is. If it succeeds, renewSellSide goes on to generateOrders, which
                            // works on the real state.
                            MarketDO trial = *_marketDo;
                            return generateSellLots(trial, getSellSlotsAvailable(), false, _skippedSellLot.get());
                        });
    if (isAble) {
        Cc::log("MarketManager.isAbleToFillEmptySellSlots(true) [1]");
    }
    return isAble;
}

bool MarketManager::generateOrders(bool force) {
    const bool filled = generateSellLots(*_marketDo, getSellSlotsAvailable(), force, _skippedSellLot.get());
    // The skipped order is passed to the generation until one succeeds, and is then forgotten.
    // After a failure it is kept for the next attempt.
    if (filled) {
        _skippedSellLot = nullptr;
    }
    return filled;
}

void MarketManager::debugReGenerateSellLots(bool forceReGenerateAllItems) {
    if (_marketDo) {
        // Changes the local state only: no request is sent and no event is announced from here.
        generateOrders(forceReGenerateAllItems);
    }
}

// Slots and levels.

bool MarketManager::hasEmptyBuySlots() const {
    return !_marketDo || std::ssize(_marketDo->buyResourcesArray) < getBuySlotsAvailable();
}

bool MarketManager::hasEmptySellSlots() const {
    if (!_marketDo) {
        return true;
    }
    const MarketDO::Orders& orders = _marketDo->sellLotsArray;
    // An empty slot shows either as a null at the end of the list or as a list shorter than the
    // number of open slots.
    return (!orders.empty() && !orders.back()) || std::ssize(orders) < getSellSlotsAvailable();
}

int MarketManager::getBuySlotsAvailable() const {
    // Without a market building one slot is assumed. A building with 4 slots and 2 extra ones
    // gives 6, and the sum is kept between 0 and MOST_SLOTS.
    const int ownSlots = _marketBuilding ? _marketBuilding->info->maxSlots() : 1;
    return std::clamp(clampedSum(ownSlots, _marketDo ? _marketDo->extraBuySlots : 0), 0, MarketGameBalance::MOST_SLOTS);
}

bool MarketManager::isAvailableBuyNewResourceSlot() const {
    // A further slot is on offer only while the present ones are all in use: with 6 slots, 5 lots
    // give false. Sold lots still in the list count as in use.
    return !_marketDo || std::ssize(_marketDo->buyResourcesArray) == getBuySlotsAvailable();
}

int MarketManager::boardLevel() const {
    // The level is found by a search through the buildings, so it is cached until the
    // configuration's version changes.
    if (const int version = FarmGameConfig::instance().version(); version != _boardLevelConfigVersion) {
        _boardLevel = getFarmLevelOfDIscoveringBuilding(MarketType::BOARD);
        _boardLevelConfigVersion = version;
    }
    return _boardLevel;
}

int MarketManager::getSellSlotsAvailable() const {
    return marketBalance().getSlotsCountByFarmLevel(boardLevel(), FarmUser::instance().level());
}

int MarketManager::getFarmLevelToOpenSellSlot(int slotsOpened) const {
    return marketBalance().getFarmLevelOfSlotsCount(boardLevel(), slotsOpened);
}

std::vector<int> MarketManager::getMarketSellSlotsToUnlock() const {
    std::vector<int> levels;
    // With 3 slots open, a maximum of 5, a minimum of 2, half a slot per level and a board level
    // of 5, the result is 9 and 11, for the fourth and fifth slots. It is empty once the maximum
    // is reached.
    for (int slots = getSellSlotsAvailable() + 1; slots <= marketBalance().getSlotsMaximum(); ++slots) {
        levels.push_back(getFarmLevelToOpenSellSlot(slots));
    }
    return levels;
}

std::map<int, int> MarketManager::getMarketsSlotsToLevelMap(int slotsFrom, int slotsTo) {
    // The bounds are narrowed first because the second loop visits each number between them.
    slotsFrom = std::max(slotsFrom, 0);
    slotsTo = std::min(slotsTo, MarketGameBalance::MOST_SLOTS);
    std::map<int, int> levels;
    for (const BuildingDO* const info :
         FarmGameConfig::instance().buildingInfo.getAllBuildingsByTag(MarketType::MARKET)) {
        if (slotsFrom <= info->maxSlots() && info->maxSlots() <= slotsTo) {
            // emplace returns the existing entry if there is one, so the reference is to the
            // lowest level found so far for this slot count.
            int& lowest = levels.emplace(info->maxSlots(), info->level).first->second;
            lowest = std::min(lowest, info->level);
        }
    }
    for (int slots = slotsFrom; slots <= slotsTo; ++slots) {
        // Gaps take the level of the next larger slot count. If level 1 has 2 slots and level 2
        // has 5, then 1 and 2 map to level 1, and 3 to 5 map to level 2. Counts above the largest
        // found get no entry.
        if (const auto next = levels.lower_bound(slots); next != levels.end()) {
            levels.emplace(slots, next->second);
        }
    }
    return levels;
}

int MarketManager::getFarmLevelOfDIscoveringBuilding(std::string_view tagOfBuilding) {
    const BuildingDO* highest = nullptr;
    for (const BuildingDO* const info : FarmGameConfig::instance().buildingInfo.getAllBuildingsByTag(tagOfBuilding)) {
        // Infos marked as construct and those with a level of 0 or less are passed over, and of
        // two with equal levels the first is kept. If none remains, the answer is 1.
        if (!info->construct() && info->level > (highest ? highest->level : 0)) {
            highest = info;
        }
    }
    return highest ? player::RewardManager::getRequirementQuantity(highest->reward, FarmAction::CREATE,
                                                                   player::RewardNames::FARM_LEVEL)
                   : 1;
}

int MarketManager::getGameplayMarketBuildingLevel(int level) const {
    // Without a market building the answer is 1, whatever level is asked for.
    return _marketBuilding
               ? FarmGameConfig::instance().buildingInfo.getGameplayBuildingLevel(*_marketBuilding->info, level)
               : 1;
}

}  // namespace game::farm
