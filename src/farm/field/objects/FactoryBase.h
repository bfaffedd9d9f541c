#pragma once

#include <optional>

#include "farm/field/objects/BuildingBase.h"
#include "farm/model/config/ContractData.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

/// A building that produces: a bed, a tree, an animal, a workshop. Its contracts are a queue that runs one at a time.
/// A completed contract keeps its slot until the player collects it.
class FactoryBase : public BuildingBase {
public:
    using BuildingBase::BuildingBase;

    /// Dispatches the FactoryEvents of this factory, with the name of the contract, or for a slot with the tag.
    events::EventDispatcher& events() const { return *_events; }
    void tick() override;

    // The queue. Every reply replaces its records, so don't keep pointers to them.

    const std::vector<Contract>& contracts() const { return data().params.contracts; }
    bool isContract() const override { return !contracts().empty(); }
    /// The kind of the first contract; null without one.
    const ContractData* contractData() const { return isContract() ? contracts().front().contract : nullptr; }
    /// The first contract that isn't completed, and its kind; or null.
    const Contract* activeContract() const { return data().params.activeContract(); }
    const ContractData* activeContractData() const { return activeContract() ? activeContract()->contract : nullptr; }
    std::vector<const Contract*> activeContracts() const;
    /// The seconds that the active contract has left, as of the last tick.
    int contractTimeRemain() const { return _contractTimeRemain; }
    bool isContractFinished(int index) const;
    virtual bool hasFreeSlot() const { return std::ssize(contracts()) < data().params.slotsCount; }
    bool existContract(const ContractData& contract) const;
    /// Whether the storage can take the products of the first contract.
    bool inventoryHasPlace(bool showMissingItems = true) const;
    static int getInventorySize(const player::RewardData& reward);
    /// The price of one more slot, in coins.
    int getSlotPrice() const;

    // The player's actions. In a tutorial they cost nothing.

    /// Returns whether the player could pay. If not, a dialog offers what is missing, and buying that starts it.
    virtual bool tryStartContract(const ContractData& contract, bool tutorial = false);
    /// Collects a completed contract. Returns false if it isn't, if the storage is full or while the factory is locked.
    virtual bool finishContract(int index);
    void boostContractWDialog(int index);
    void boostContract(int index, bool tutorial = false);
    void useBoostContract(int index, const std::string& boosterName);
    void buySlot();

protected:
    virtual void contractTick();
    virtual void startContract(const ContractData& contract, bool tutorial);
    virtual void playSoundStart() {}
    // Overrides of these three call the base.
    virtual void onContractStarted();
    /// Its time has run out.
    virtual void onContractFinished(const ContractData& contract);
    virtual void onContractCollected(const ContractData& contract);

private:
    /// What tells a contract from the others across replies.
    struct Running {
        const ContractData* contract;
        double endTime;
    };

    bool isRunning(const Running& seen) const;
    /// Null unless there is a contract of a known kind at the index that isn't completed.
    const ContractData* boostableAt(int index) const;
    void scheduleNotification() const;
    void logBoost(const ContractData& contract) const;
    void dispatchBoostEvent(const ContractData& contract) const;
    /// What all factories of one kind share: the tag without its digits.
    std::string farmKey() const;

    const Ref<events::EventDispatcher> _events = make<events::EventDispatcher>();
    std::optional<Running> _currentActiveContract;
    int _contractTimeRemain = 0;
};

}  // namespace game::farm
