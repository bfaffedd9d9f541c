/*
 * Turns a player's action into a named command with parameters, and works out its answer on the
 * device. A constructor puts into _params what goes into the request, and emulateServerResponse()
 * mostly reads the same values back and hands them to LocalEntityProcessor or a manager of the
 * player. The result is wrapped in one of two ways: makeResponse() where no refusal is provided
 * for, and answerOrRefuse() where a null value stands for one. A step that can fail for want of
 * goods or money therefore has to yield null.
 */
#include "farm/model/commands/FarmUserCommands.h"

#include "farm/model/market/MarketGameBalance.h"
#include "farm/model/offline/LocalEffectProcessor.h"
#include "farm/model/offline/LocalEntityProcessor.h"
#include "player/offline/LocalGameManager.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

// The price is a parameter in both versions, but the local answer reads it in the old one alone.
MethodStorageSellResource::MethodStorageSellResource(std::string_view resourceName, int resourceCount, int price,
                                                     bool oldVerison)
    : MethodFarm("storage.sell", {{"resource", resourceName}, {"count", resourceCount}, {"price", price}}),
      _oldVerison(oldVerison) {}

Value MethodStorageSellResource::emulateServerResponse() {
    const std::string& name = _params["resource"].asString();
    const int count = _params["count"].asInt();
    return answerOrRefuse(_oldVerison
                              ? LocalEntityProcessor::storageSellResourceV1(name, count, _params["price"].asInt())
                              : LocalEntityProcessor::storageSellResource(name, count));
}

// The request carries the items as text, while the local answer works on a clone, so that a later
// change to the caller's map can't make the two differ.
MethodBuyResources::MethodBuyResources(const Value& itemsToBuy, int coinsPrice, player::RewardData rewardData)
    : MethodFarm("resources.buy", {{"resource", itemsToBuy.toText()}, {"price", coinsPrice}}),
      _itemsToBuy(itemsToBuy.clone()),
      _rewardData(std::move(rewardData)) {}

Value MethodBuyResources::emulateServerResponse() {
    // The reward data takes precedence: with this action neither the price nor _itemsToBuy is
    // read.
    if (_rewardData.hasAction(MarketAction::BUY_IN)) {
        return makeResponse(LocalEntityProcessor::buyResources(_rewardData));
    }
    const int price = _params["price"].asInt();  // negative where a price table of one row is exceeded
    // A price of -1 gives null and so a refusal, before anything is bought; a price of 0 still
    // goes to buyResourcesV1().
    return answerOrRefuse(price < 0 ? Value() : LocalEntityProcessor::buyResourcesV1(_itemsToBuy, price));
}

MethodCollectionComplete::MethodCollectionComplete(std::string_view name)
    : MethodFarm("collection.complete", {{"name", name}}) {}

Value MethodCollectionComplete::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::instance().collectionComplete(_params["name"].asString()));
}

// This class doesn't derive from MethodBuildBase, so it has to pass the reply on to the entities
// itself, after the base's check.
void MethodCollectionComplete::checkServerResponse(Value& reply) {
    MethodFarm::checkServerResponse(reply);
    LocalEntityProcessor::instance().receivedEntityResponse(reply);
}

// The record is kept by reference and its reward is read when the command is answered, so it must
// outlive the command.
MethodBuyEntity::MethodBuyEntity(const BuildingDO& info)
    : MethodFarm("user.buyEntity", {{"name", info.name}}), _info(info) {}

Value MethodBuyEntity::emulateServerResponse() {
    const bool isPaid = player::RewardManager::getInstance().processDrop(_info.reward, player::RewardAction::BUY);
    return answerOrRefuse(isPaid ? LocalEntityProcessor::makeAnswer() : Value());
}

// The pointers must not be null. The list keeps the order given, and an empty one is sent as an
// empty list.
MethodSetSkin::MethodSetSkin(const std::vector<const BuildingDO*>& skin) : MethodFarm("user.setSkin") {
    Value names = Value::list();
    for (const BuildingDO* const item : skin) {
        names.append(item->name);
    }
    _params.set("skin", names);
}

Value MethodSetSkin::emulateServerResponse() {
    return makeResponse(LocalEntityProcessor::setSkin(_params["skin"]));
}

MethodUseEffect::MethodUseEffect(std::string_view name) : MethodFarm("user.useEffect", {{"name", name}}) {}

Value MethodUseEffect::emulateServerResponse() {
    return makeResponse(LocalEntityProcessor::useActiveEffect(_params["name"].asString()));
}

MethodUserEnlargeInventory::MethodUserEnlargeInventory() : MethodFarm("user.enlargeInventory") {}

Value MethodUserEnlargeInventory::emulateServerResponse() {
    return answerOrRefuse(LocalEntityProcessor::userEnlargeInventory());
}

MethodUserAddResources::MethodUserAddResources(std::string_view resource, int count)
    : MethodFarm("user.addResources", {{"resource", resource}, {"count", count}}) {}

Value MethodUserAddResources::emulateServerResponse() {
    player::LocalGameManager::getInstance().applyRewardsDrop(
        {{.itemName = _params["resource"].asString(), .quantity = _params["count"].asInt()}});
    return makeResponse(LocalEntityProcessor::makeAnswer());
}

MethodUserCheat::MethodUserCheat(std::string_view cheat, const Value& data)
    : MethodFarm("user.cheat", {{"cheat", cheat}, {"data", data}}) {}

// Other cheats get the same plain answer and change nothing here; "data" serves the request alone.
Value MethodUserCheat::emulateServerResponse() {
    if (_params["cheat"] == REFRESH_MY_PERKS) {
        LocalEffectProcessor::cheatResetEndTime();
    }
    return makeResponse(LocalEntityProcessor::makeAnswer());
}

}  // namespace game::farm
