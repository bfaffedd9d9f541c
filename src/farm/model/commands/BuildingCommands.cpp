/*
 * Defines the commands for constructions and contracts. Each constructor puts the request's
 * parameters together, and emulateServerResponse() has LocalEntityProcessor carry out the same
 * action on the device, with answerOrRefuse() turning the outcome into the reply. Where an action
 * has numbers or names, the local answer mostly reads them back from _params, so the keys in a
 * constructor and its emulateServerResponse() must match.
 */
#include "farm/model/commands/BuildingCommands.h"

#include "farm/model/offline/LocalEntityProcessor.h"

namespace game::farm {

// Constructions.

MethodBuildStart::MethodBuildStart(std::optional<FarmBuildingID> id, const BuildingDO& info)
    : MethodBuildBase("build.start", id.value_or(FarmBuildingID())), _info(info), _isNew(!id) {
    // An upgrade sends the id and the new template. A new entity has no id yet, so only its name
    // is sent, under a key that depends on the type.
    if (id) {
        addIdAnd({{"templateName", info.name}});
    } else {
        // A slot goes out as "slot" and a factory as "templateName"; an entity of another type
        // adds neither.
        addParamIf(info.type == EntityType::TYPE_SLOT, "slot", info.name);
        addParamIf(info.type == EntityType::TYPE_FACTORY, "templateName", info.name);
    }
}

Value MethodBuildStart::emulateServerResponse() {
    // For a new entity buildingId is just a default value, so null is passed in its place. _info
    // is a reference, so the record must outlive the command.
    return answerOrRefuse(LocalEntityProcessor::instance().startBuild(_isNew ? nullptr : &buildingId, _info));
}

MethodBuildFinish::MethodBuildFinish(FarmBuildingID id) : MethodBuildBase("build.finish", std::move(id)) {
    addIdAnd({});
}

Value MethodBuildFinish::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().finishBuild(buildingId));
}

// Changes only the request's parameters, so it must be called before the command is sent.
void MethodBuildFinish::setBuildingStyle(const BuildingStyle& style) {
    _params.set("style", style.value);
}

MethodBuildStyle::MethodBuildStyle(FarmBuildingID id, const BuildingStyle& style)
    : MethodBuildBase("build.style", std::move(id)) {
    addIdAnd({{"style", style.value}});
}

// The chosen style isn't passed on here, so setting it on the building after this call would be
// too late for the local answer.
Value MethodBuildStyle::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().buildStyle(buildingId));
}

/// The reply doesn't name the entity whose change it confirms.
void MethodBuildStyle::checkServerResponse(Value& reply) {
    LocalEntityProcessor& entities = LocalEntityProcessor::instance();
    // The base class handles the reply first; the entity is added only afterwards.
    MethodBuildBase::checkServerResponse(reply);
    // Steps in only if the entity is known locally and the reply brings no entities itself, so
    // that data from the server isn't overridden.
    if (Value entity = entities.getFarmBuildingById(buildingId.id);
        entity.isMap() && reply["response"]["builder"]["buildEntities"].size() == 0) {
        // Wraps the local entity in the same nesting as a server reply, response, builder,
        // buildEntities, so that the usual handler can take it.
        const Value builder = Value::map({{"buildEntities", Value::list({entity})}});
        entities.receivedEntityResponse(Value::map({{"response", Value::map({{"builder", builder}})}}));
    }
}

MethodBuildBoost::MethodBuildBoost(FarmBuildingID id, int multiplier, bool tutorial)
    : MethodBuildBase("build.boost", std::move(id)) {
    // The flag travels as 1 or 0. A multiplier of 3 in the tutorial is stored as 3 and 1, and the
    // local answer reads these back as 3 and true.
    addIdAnd({{"multiplier", multiplier}, {"tutorial", tutorial ? 1 : 0}});
}

Value MethodBuildBoost::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().boostBuild(buildingId, _params["multiplier"].asInt(),
                                                                      _params["tutorial"] == 1));
}

MethodBuildUseBoost::MethodBuildUseBoost(FarmBuildingID id, std::string_view resourceName)
    : MethodBuildBase("build.useBoost", std::move(id)) {
    addIdAnd({{"resource", resourceName}});
}

// The booster's name is read from "resource", the key that the constructor has set.
Value MethodBuildUseBoost::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().useBoostBuild(buildingId, _params["resource"].asString()));
}

// Contracts.

MethodBuildBuySlot::MethodBuildBuySlot(FarmBuildingID id) : MethodBuildBase("build.buyslot", std::move(id)) {
    addIdAnd({});
}

Value MethodBuildBuySlot::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().buySlot(buildingId));
}

MethodContractStart::MethodContractStart(FarmBuildingID id, std::string_view contract, bool tutorial)
    : MethodBuildBase("contract.start", std::move(id)) {
    addIdAnd({{"name", contract}, {"tutorial", tutorial ? 1 : 0}});
}

// The contract's name and the tutorial flag come from the parameters, so the device and the server
// act on the same request.
Value MethodContractStart::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().startContract(buildingId, _params["name"].asString(),
                                                                         _params["tutorial"] == 1));
}

MethodContractFinish::MethodContractFinish(FarmBuildingID id, int index)
    : MethodBuildBase("contract.finish", std::move(id)) {
    // The key is "index" here, but "contractIndex" in the two boost commands below; each must
    // agree with its own local answer.
    addIdAnd({{"index", index}});
}

Value MethodContractFinish::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().finishContract(buildingId, _params["index"].asInt()));
}

MethodContractBoost::MethodContractBoost(FarmBuildingID id, int contractIndex, int multiplier, bool tutorial)
    : MethodBuildBase("contract.boost", std::move(id)) {
    addIdAnd({{"contractIndex", contractIndex}, {"multiplier", multiplier}, {"tutorial", tutorial ? 1 : 0}});
}

// The index picks the contract within the building's queue, so it has to be current when the
// command is answered.
Value MethodContractBoost::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().boostContract(
        buildingId, _params["contractIndex"].asInt(), _params["multiplier"].asInt(), _params["tutorial"] == 1));
}

MethodContractUseBoost::MethodContractUseBoost(FarmBuildingID id, int contractIndex, std::string_view resourceName)
    : MethodBuildBase("contract.useBoost", std::move(id)) {
    addIdAnd({{"contractIndex", contractIndex}, {"resource", resourceName}});
}

// Takes a booster's name where the boost above takes a multiplier, and has no tutorial flag.
Value MethodContractUseBoost::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().useBoostContract(
        buildingId, _params["contractIndex"].asInt(), _params["resource"].asString()));
}

}  // namespace game::farm
