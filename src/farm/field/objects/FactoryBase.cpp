/*
 * Runs a factory's queue of contracts, from starting and timing them to boosting and collecting,
 * and sells further slots. A player's action is checked here first and then sent as a command; its
 * events and most of its statistics follow in the callback. The end of a contract's time is
 * noticed by the tick instead, which compares the active contract with the one it saw before.
 * Since replies replace the queue's records, what must outlast a reply is held as a ContractData
 * pointer or a copied value.
 */
#include "farm/field/objects/FactoryBase.h"

#include <fmt/format.h>

#include <algorithm>

#include "farm/field/BuilderField.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/FactoryEvent.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/notifications/FarmNotificationsModule.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/analytics/session/SessionManager.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

using player::RewardAction;
using player::RewardManager;

// The queue.

void FactoryBase::tick() {
    contractTick();
    BuildingBase::tick();
}

// Completed contracts are marked first, so that the active one found next is the first that still
// needs time.
void FactoryBase::contractTick() {
    for (Contract& contract : data().params.contracts) {
        if (contract.completed()) {
            contract.setReady();  // it stays so when the device's clock is set back
        }
    }
    const Contract* const active = activeContract();
    _contractTimeRemain = active ? secondsUntil(active->endTime) : 0;
    // Takes what the last tick saw and leaves the member empty, so it stays empty when nothing is
    // active. The new value is stored before onContractFinished runs, so its handlers don't meet
    // the old one.
    const std::optional<Running> seen = std::exchange(_currentActiveContract, std::nullopt);
    if (active) {
        // Copied out of the record, because a pointer to the record itself might not survive until
        // the next tick.
        _currentActiveContract = Running{active->contract, active->endTime};
    }
    if (seen && seen->contract && !isRunning(*seen)) {
        onContractFinished(*seen->contract);
    }
}

/// Whether the contract that was seen still runs. A reply may have moved its end, because of a booster or the server's
/// own clock. A successor of the same kind is recognised by its end, which is a whole stage away.
bool FactoryBase::isRunning(const Running& seen) const {
    const Contract* const active = activeContract();
    if (!active || active->contract != seen.contract) {
        return false;
    }
    // The seen end has passed, so the contract is over even if one of the same kind is now active.
    // Seen with end 1000, at time 1000 it counts as finished, although its successor runs until
    // 1600.
    if (seen.endTime <= player::TimeUtil::instance().serverTimeSeconds()) {
        return false;
    }
    // The seen end still lies ahead, but a boost may have completed the contract early. Say it was
    // to end at 1000 and is boosted at 700: the next of its kind, 600 seconds long, now ends at
    // 1300, stands behind the completed one and has just started. All three signs are needed,
    // since a moved end alone may be the same contract with a corrected time.
    const bool followsOneJustBoosted =
        active != &contracts().front() && active->endTime != seen.endTime && active->justStarted();
    return !followsOneJustBoosted;
}

void FactoryBase::onContractFinished(const ContractData& contract) {
    _events->dispatchEvent(FactoryEvent(FactoryEvent::CONTRACT_TIME_END, contract.name));
    updateArrowPosition();
    if (FarmNotificationsModule::instance().contractRemove(farmKey(), contract.name)) {
        scheduleNotification();  // one of the same name may have been for the queue's last contract
    }
}

/// Announces the end of the queue's last contract.
void FactoryBase::scheduleNotification() const {
    // A last contract with a stage of 60 seconds or less gets no notification. The test looks at
    // that stage alone, not at the wait for the whole queue: two contracts of 50 seconds give
    // none.
    constexpr int SHORTEST_NOTIFIED_STAGE = 61;
    constexpr int NOTIFICATION_LAG = 3;
    const std::vector<const Contract*> active = activeContracts();
    if (!active.empty() && active.back()->contract && active.back()->contract->stageLength >= SHORTEST_NOTIFIED_STAGE) {
        // The last contract in the queue ends last, as they run one after another. With 120
        // seconds to go, the delay is 123.
        FarmNotificationsModule::instance().contractAdd(farmKey(), player::TimeUtil::instance().serverTimeSeconds(),
                                                        secondsUntil(active.back()->endTime) + NOTIFICATION_LAG,
                                                        *active.back()->contract);
    }
}

// Keeps the queue's order, so the front is the one running and the back the one added last.
std::vector<const Contract*> FactoryBase::activeContracts() const {
    std::vector<const Contract*> active;
    for (const Contract& contract : contracts()) {
        if (!contract.completed()) {
            active.push_back(&contract);
        }
    }
    return active;
}

bool FactoryBase::isContractFinished(int index) const {
    // The bounds are tested before the access, so an index of -1 or one past the end simply gives
    // false. std::ssize is signed, which keeps the comparison with a negative index right.
    return index >= 0 && index < std::ssize(contracts()) && contracts()[static_cast<size_t>(index)].completed();
}

bool FactoryBase::existContract(const ContractData& contract) const {
    // Compared by name, not by address, so a copy of the configured contract is accepted too.
    return std::ranges::find(info().contracts, contract.name, &ContractData::name) != info().contracts.end();
}

std::string FactoryBase::farmKey() const {
    std::string key = info().tag;
    // Digits go wherever they stand, not just at the end: "field12" becomes "field" and "a1b2"
    // becomes "ab".
    std::erase_if(key, [](char letter) { return letter >= '0' && letter <= '9'; });
    return key;
}

// Starting.

bool FactoryBase::tryStartContract(const ContractData& contract, bool tutorial) {
    if (!hasFreeSlot() || !existContract(contract)) {
        return false;
    }
    const auto checkParams = make<player::RewardRequirementCheckParams>();
    checkParams->showDialogForce = true;
    // Runs later, once the player has bought what was missing. It holds the contract by reference,
    // so the caller must pass one that outlives the dialog, such as the configuration's own.
    checkParams->successCallback =
        Delegate<void()>::closure(this, [this, &contract] { startContract(contract, false); });
    // A tutorial skips the check, and with it the dialog for missing items.
    if (!tutorial &&
        !RewardManager::getInstance().checkRewardRequirements(contract.reward, FarmAction::CREATE, checkParams)) {
        return false;
    }
    startContract(contract, tutorial);
    return true;
}

void FactoryBase::startContract(const ContractData& contract, bool tutorial) {
    // Tested again although tryStartContract looked for a slot, because the queue may have filled
    // or the factory been locked while the dialog was open.
    if (!hasFreeSlot() || isLocked()) {
        return;
    }
    const auto cost = [&](const char* item) {
        return RewardManager::getRequirementQuantity(contract.reward, FarmAction::CREATE, item);
    };
    FarmSessionManagerModule::getInstance().farmMoneySpentDetails(contract.name, cost("farmMoney"));
    player::SessionManager::coinsSpentDetails(contract.name, cost("coins"));
    send(make<MethodContractStart>(id(), contract.name, tutorial), [this] { onContractStarted(); });
}

void FactoryBase::onContractStarted() {
    playSoundStart();
    // The new contract is the last in the queue. There may be none to announce, if it has already
    // completed or its kind is unknown; then only the sound is played.
    const std::vector<const Contract*> active = activeContracts();
    const ContractData* const started = active.empty() ? nullptr : active.back()->contract;
    if (!started) {
        return;
    }
    _events->dispatchEvent(FactoryEvent(FactoryEvent::CONTRACT_STARTED, started->name));
    FarmSessionManagerModule::getInstance().productionOrderPlace(started->name);
    if (builderField()) {
        builderField()->buildingUIHelper().startedContract(id());
    }
    // The contract just started is now the one that ends last, so the notification is set for it.
    scheduleNotification();
}

// Collecting.

int FactoryBase::getInventorySize(const player::RewardData& reward) {
    int places = 0;
    for (const player::RewardResult& item : RewardManager::getInstance().getAllDrop(reward, RewardAction::FINISH)) {
        // A negative quantity counts as 0 and so can't make room for others. Three items with a
        // multiplier of 2 and an entry of -1 need 3 * 2 + 0 = 6 places.
        places += std::max(item.quantity, 0) * FarmGameConfig::instance().getInventorySizeMultiplier(item.itemName);
    }
    return places;
}

bool FactoryBase::inventoryHasPlace(bool showMissingItems) const {
    const int places = contractData() ? getInventorySize(contractData()->reward) : 0;
    // Products that take no room pass without a check, even in a full storage.
    if (places <= 0) {
        return true;
    }
    // The room is expressed as a cost, a negative quantity of "inventorySize", so that the usual
    // requirement check can judge it and show what is missing. Six places needed become q = -6.
    Value cost = Value::map({{"item", "inventorySize"}, {"q", -places}});
    const player::RewardData room(
        Value::map({{RewardAction::FINISH, Value::list({Value::map({{"items", Value::list({cost})}})})}}));
    return RewardManager::getInstance().checkRewardRequirements(room, RewardAction::FINISH, nullptr, showMissingItems);
}

bool FactoryBase::finishContract(int index) {
    // The storage is asked only about a contract that is really finished, since that check may
    // show missing items to the player.
    if (!isContractFinished(index) || !inventoryHasPlace() || isLocked()) {
        return false;
    }
    const Contract& entry = contracts()[static_cast<size_t>(index)];
    // Kept apart from the record, because the callback below needs the kind after the reply has
    // replaced the queue.
    const ContractData* const contract = entry.contract;
    if (!contract) {
        return false;
    }
    std::vector rewards{contract->reward};
    // Effects on the contract may add a second reward, which is shown together with the basic one.
    if (auto extra = FarmEffectsManager::rewardEffect(entry.effects, contract->reward, RewardAction::FINISH)) {
        rewards.push_back(std::move(*extra));
    }
    // Locked before the event and the command, so a second call meanwhile returns false at the
    // guard and doesn't collect twice. The collected resources are shown at once, ahead of the
    // reply.
    lock();
    FarmUser::instance().dispatchEvent(
        FarmGameEvent(FarmGameEvent::FIELD_RESOURCE_COLLECT, make<ResourceCollectData>(refTo(this), rewards)));
    send(make<MethodContractFinish>(id(), index), [this, contract] { onContractCollected(*contract); });
    return true;
}

// CONTRACT_FINISHED means that the products were collected. The end of the production time has its
// own event, CONTRACT_TIME_END, sent from onContractFinished.
void FactoryBase::onContractCollected(const ContractData& contract) {
    _events->dispatchEvent(FactoryEvent(FactoryEvent::CONTRACT_FINISHED, contract.name));
    FarmUser::instance().dispatchEvent(
        FactoryEvent::resourceProduced(contract.produceRewardItem.itemName, contract.produceRewardItem.q));
    FarmSessionManagerModule::getInstance().productionOrderComplete(contract.name);
    updateArrowPosition();
}

// Speeding up.

const ContractData* FactoryBase::boostableAt(int index) const {
    const bool exists = index >= 0 && index < std::ssize(contracts());
    return exists && !isContractFinished(index) ? contracts()[static_cast<size_t>(index)].contract : nullptr;
}

void FactoryBase::boostContractWDialog(int index) {
    if (boostableAt(index)) {
        player::openDialog(BOOST_CONTRACT_DIALOG, make<MetagameBoostDialogParams>(refTo(this), index), {.top = true});
    }
}

void FactoryBase::boostContract(int index, bool tutorial) {
    const ContractData* const contract = boostableAt(index);
    if (!contract || isLocked()) {
        return;
    }
    // One multiplier serves the check, the price and the command, so the player is charged by the
    // same figure that was checked.
    const int multiplier = FarmGameConfig::instance().contractTimePrice.calculatePriceMultiplier(_contractTimeRemain);
    if (!tutorial && !RewardManager::getInstance().checkRewardRequirements(contract->boostReward(), FarmAction::BOOST,
                                                                           nullptr, true, multiplier)) {
        return;
    }
    const int price = RewardManager::getRequirementQuantity(contract->boostReward(), FarmAction::BOOST, "coins",
                                                            static_cast<float>(multiplier));
    player::SessionManager::coinsSpentDetails("boost_contract_" + contract->name, price);
    logBoost(*contract);
    // Contract and price are captured now, since the reply changes the time left from which the
    // price was worked out.
    send(make<MethodContractBoost>(id(), index, multiplier, tutorial), [this, contract, price] {
        BoostHintUIHelper::contractBoosted(info().tag);
        FarmSessionManagerModule::getInstance().onSpeedUp(contract->name, price);
        dispatchBoostEvent(*contract);
    });
}

void FactoryBase::useBoostContract(int index, const std::string& boosterName) {
    const ContractData* const contract = boostableAt(index);
    const auto command = make<MethodContractUseBoost>(id(), index, boosterName);
    if (!contract || isLocked() || isBoosterInUse(*command)) {
        return;
    }
    logBoost(*contract);
    send(command, [this, contract] { dispatchBoostEvent(*contract); });
}

// Called before the command is sent, so the log shows the time left before the boost.
void FactoryBase::logBoost(const ContractData& contract) const {
    Cc::log(fmt::format("Factory contract boost name: {}, timeRemain: {}", contract.name, _contractTimeRemain));
}

void FactoryBase::dispatchBoostEvent(const ContractData& contract) const {
    FactoryEvent boosted(FactoryEvent::CONTRACT_BOOSTED, contract.name);
    _events->dispatchEvent(boosted);
    // The same event goes to the factory's own listeners and to those of the user. ANY_BOOSTED
    // follows with the contract's name, where a boosted building sends its tag.
    FarmUser::instance().dispatchEvent(boosted);
    FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::ANY_BOOSTED, contract.name));
}

// Slots.

int FactoryBase::getSlotPrice() const {
    // The action is numbered after the slot to be bought: with 3 slots it is "buySlot4". It
    // selects both the reward and the action within it.
    const std::string action = fmt::format("buySlot{}", data().params.slotsCount + 1);
    return RewardManager::getRequirementQuantity(info().getBuySlotReward(action), action, "coins");
}

void FactoryBase::buySlot() {
    if (data().params.slotsCount >= info().maxSlots() || isLocked()) {
        return;
    }
    // The price is worked out when the closure is made, before sending. After the reply the count
    // would be higher, and getSlotPrice would give the price of the following slot: "buySlot5"
    // instead of "buySlot4".
    send(make<MethodBuildBuySlot>(id()), [this, price = getSlotPrice()] {
        _events->dispatchEvent(FactoryEvent(FactoryEvent::BUY_SLOT, info().tag));
        FarmSessionManagerModule::getInstance().onBuySlot(info().name, price);
    });
}

}  // namespace game::farm
