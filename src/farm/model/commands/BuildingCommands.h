// The commands of constructions and contracts. All are answered on the device. One that the rules refuse, because its
// price can't be paid or its entity isn't in the state that it needs, is not sent, and its callback gets the error
// ApiErrorCodes::REFUSED.
//
// With `tutorial`, a command costs nothing. A `multiplier` is that of the time-price table for the seconds left.
#pragma once

#include <optional>

#include "farm/model/commands/MethodBuildBase.h"

namespace game::farm {

/// Begins the upgrade of a placed entity into `info`. Without an id it places `info` at its fixed place; a slot is then
/// built into its upgrade.
class MethodBuildStart : public MethodBuildBase {
public:
    MethodBuildStart(std::optional<FarmBuildingID> id, const BuildingDO& info);

private:
    Value emulateServerResponse() override;

    const BuildingDO& _info;
    bool _isNew;
};

class MethodBuildFinish : public MethodBuildBase {
public:
    explicit MethodBuildFinish(FarmBuildingID id);

    /// Tells the server the style that the player has chosen. The local answer reads it from the FarmBuilding.
    void setBuildingStyle(const BuildingStyle& style);

private:
    Value emulateServerResponse() override;
};

/// The FarmBuilding must have the style already: the local answer reads it there.
class MethodBuildStyle : public MethodBuildBase {
public:
    MethodBuildStyle(FarmBuildingID id, const BuildingStyle& style);

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
};

/// Ends a construction's wait for coins.
class MethodBuildBoost : public MethodBuildBase {
public:
    MethodBuildBoost(FarmBuildingID id, int multiplier, bool tutorial);

private:
    Value emulateServerResponse() override;
};

/// Shortens a construction's wait with a booster from the inventory.
class MethodBuildUseBoost : public MethodBuildBase {
public:
    MethodBuildUseBoost(FarmBuildingID id, std::string_view resourceName);

private:
    Value emulateServerResponse() override;
};

class MethodBuildBuySlot : public MethodBuildBase {
public:
    explicit MethodBuildBuySlot(FarmBuildingID id);

private:
    Value emulateServerResponse() override;
};

class MethodContractStart : public MethodBuildBase {
public:
    MethodContractStart(FarmBuildingID id, std::string_view contract, bool tutorial);

private:
    Value emulateServerResponse() override;
};

/// Collects the contract at this index of the factory's queue. The sender checks that it is completed.
class MethodContractFinish : public MethodBuildBase {
public:
    MethodContractFinish(FarmBuildingID id, int index);

private:
    Value emulateServerResponse() override;
};

class MethodContractBoost : public MethodBuildBase {
public:
    MethodContractBoost(FarmBuildingID id, int contractIndex, int multiplier, bool tutorial);

private:
    Value emulateServerResponse() override;
};

class MethodContractUseBoost : public MethodBuildBase {
public:
    MethodContractUseBoost(FarmBuildingID id, int contractIndex, std::string_view resourceName);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::farm
