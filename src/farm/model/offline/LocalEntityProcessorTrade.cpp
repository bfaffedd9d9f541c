// The local answers of the market, the storage, collections, perks and clothes.
#include <fmt/format.h>

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/marketRewards.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalEffectProcessor.h"
#include "farm/model/offline/LocalEntityProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/offline/recordEditing.h"
#include "player/rewards/RewardManager.h"

namespace game::farm {

using player::listAt;
using player::mapAt;
using player::RewardAction;
using player::RewardData;
using player::RewardManager;
using player::RewardNames;

// The market.

Value LocalEntityProcessor::marketUpdate(const FarmBuildingID& id, std::string_view state) {
    Value entity = getFarmBuildingById(id.id);
    if (entity.isNull()) {
        return {};
    }
    // The parsed state replaces the former "market" as a whole.
    mapAt(entity, "params").set("market", JsonExtension::jsonToDictionary(state));
    return answerWith(entity);
}

Value LocalEntityProcessor::marketPay(const FarmBuildingID& id, std::string_view state, const RewardData& reward,
                                      std::string_view action) {
    // Stays false if the entry is abandoned before processDrop() returns, which makes the command
    // a refusal.
    bool isPaid = false;
    // A price in an unknown currency must end in a refusal, or the market would keep the change for nothing.
    player::parseEntry(action, [&] {
        // The entity is looked up before paying, because marketUpdate() would refuse an unknown
        // one only after the price was taken.
        isPaid = getFarmBuildingById(id.id).isMap() && RewardManager::getInstance().processDrop(reward, action);
    });
    return isPaid ? marketUpdate(id, state) : Value();
}

Value LocalEntityProcessor::marketBuyResource(const FarmBuildingID& id, std::string_view state,
                                              const RewardData& lotReward) {
    // This has to see the complete lot, with the inventory size still in it. marketPay() below
    // gets only the remaining items.
    if (!RewardManager::getInstance().checkRewardRequirements(lotReward, RewardAction::FINISH, nullptr, false)) {
        return {};
    }
    // The inventory size is only a requirement: the storage must have the room, but nothing is deducted for it.
    std::vector<player::RewardItem> items = lotReward.items(RewardAction::FINISH);
    std::erase_if(items, [](const player::RewardItem& item) { return item.itemName == RewardNames::INVENTORY_SIZE; });
    return marketPay(id, state, rewardOf(items), RewardAction::FINISH);
}

Value LocalEntityProcessor::marketSellResourcesPack(const FarmBuildingID& id, std::string_view state,
                                                    const RewardData& orderReward) {
    // The successful case ends here. What follows only finds out for the log what was lacking; the
    // answer is null in any case.
    if (Value response = marketPay(id, state, orderReward, RewardAction::FINISH); response.isMap()) {
        return response;
    }
    player::RewardRequirements missing;
    // Wrapped as in marketPay(), since the same reward is read again and may hold the same unknown
    // currency.
    player::parseEntry(RewardAction::FINISH, [&] {
        RewardManager::getInstance().checkRequirements(
            RewardManager::getRequirements(orderReward, RewardAction::FINISH), &missing);
    });
    // The list can be empty although the sale failed, for instance when the entity was not found;
    // then nothing is logged.
    if (!missing.empty()) {
        Cc::errorch(CHANNEL, "Error while emulating market.sell! Missing: ");
    }
    for (const auto& [name, amount] : missing) {
        Cc::error(fmt::format(" :: {} => {}", name, amount));
    }
    return {};
}

// The storage.

Value LocalEntityProcessor::storageSellResource(const std::string& name, int count) {
    const FarmGameConfig& config = FarmGameConfig::instance();
    const BuildingDO* const info = config.buildingInfo.getByName(name);
    // The goods are taken first, and the yield is granted only if there were enough of them.
    if (!info || !take(name, count)) {
        return {};
    }
    // Without a stored level the farm counts as level 1. The yield depends on the resource, the
    // count and this level, and the caller has no say in it.
    const int farmLevel = FarmLocalUserModule::instance().builder()["farmLevel"].asInt(1);
    const auto [reward, action, multiplier] = config.marketBalance.getResourcesStorageSellArgs(*info, count, farmLevel);
    RewardManager::getInstance().processDrop(reward, action, multiplier);
    return makeAnswer();
}

Value LocalEntityProcessor::storageSellResourceV1(const std::string& name, int count, int price) {
    // Here the caller sets the price, and a single drop stands for the whole sale, so its result
    // alone decides. A negative count is refused beforehand.
    const bool isSold =
        count >= 0 && RewardManager::getInstance().processDrop(
                          createRewardDataForStorageResourceSell(name, count, price), RewardAction::FINISH);
    return isSold ? makeAnswer() : Value();
}

Value LocalEntityProcessor::userEnlargeInventory() {
    const RewardData& prices = FarmGameConfig::instance().enlargeInventorySize;
    // Past the last configured step the last price is used again: with 5 actions, stage 4 leads to
    // "enlarge5", and so does stage 5.
    const int stage = std::min(prices.getActionsCount(), clampedSum(FarmUser::instance().invEnlargeStage(), 1));
    if (!RewardManager::getInstance().processDrop(prices, fmt::format("enlarge{}", stage))) {
        return {};
    }
    // Stored only after payment, so a refused enlargement leaves the next price unchanged.
    FarmLocalUserModule::instance().setEnlargeStage(stage);
    return makeAnswer();
}

Value LocalEntityProcessor::buyResources(const RewardData& rewardData) {
    RewardManager::getInstance().processDrop(rewardData, MarketAction::BUY_IN);
    return makeAnswer();
}

Value LocalEntityProcessor::buyResourcesV1(const Value& items, int coins) {
    // The price is an item with a negative count: 50 coins become -50. Negating as a double avoids
    // the overflow that the lowest int would cause.
    std::vector<player::RewardItem> trade{{RewardNames::COINS, toInt(-static_cast<double>(coins))}};
    for (const auto& [name, count] : items.entries()) {
        trade.push_back({name, count.asInt()});
    }
    RewardManager::getInstance().processDrop(rewardOf(trade), RewardAction::FINISH);
    return makeAnswer();
}

// Collections, perks and clothes.

Value LocalEntityProcessor::collectionComplete(const std::string& name) {
    const CollectionData* const collection = FarmGameConfig::instance().listCollectionsData.getByName(name);
    // The CREATE action is processed first, and its refusal leaves the entity and its list
    // untouched.
    if (!collection || !RewardManager::getInstance().processDrop(collection->reward, FarmAction::CREATE)) {
        return {};
    }
    Value entity = getFarmBuildingByName(EntityName::COLLECTION);
    // The completed collections are kept in the "params" of one entity, which is created at 0, 0
    // the first time.
    if (entity.isNull()) {
        entity = constructEntity(EntityName::COLLECTION, 0, 0, 0);
    }
    // These calls return the stored maps and list themselves, so the append below changes the
    // entity.
    Value completed = listAt(mapAt(mapAt(entity, "params"), "collections"), "completed");
    // Must be determined before the append, after which every name would look repeated.
    const bool isRepeated = std::ranges::count(completed.items(), Value(name)) > 0;
    if (isRepeated) {
        Cc::logch(CHANNEL, "Collection completed exist! name: " + name);
    } else {
        completed.append(name);
    }
    // The first completion grants FINISH, and each later one COLLECTION_FINISH. The name is listed
    // only once.
    RewardManager::getInstance().processDrop(collection->reward,
                                             isRepeated ? FarmAction::COLLECTION_FINISH : RewardAction::FINISH);
    return answerWith(entity);
}

Value LocalEntityProcessor::useActiveEffect(std::string_view name) {
    // useEffect() reports nothing back, so the answer is the same whether or not the effect was
    // usable.
    LocalEffectProcessor::useEffect(name);
    return makeAnswer();
}

Value LocalEntityProcessor::setSkin(const Value& skin) {
    FarmLocalUserModule::instance().setSkin(skin);
    // The skin goes back in the builder, as it belongs to the player and not to an entity; no
    // "sync" is counted.
    return makeAnswer(Value::map({{"skin", skin}}));
}

}  // namespace game::farm
