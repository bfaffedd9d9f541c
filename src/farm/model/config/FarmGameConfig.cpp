/*
 * Reads the farm's part of the game configuration into the registries and answers a few questions
 * that need them. Parsing fills the lists first and links the buildings to their contracts
 * afterwards. All users share the one instance held by the application context, and records point
 * at each other, so a reload affects whoever keeps such pointers.
 */
#include "farm/model/config/FarmGameConfig.h"

#include "platform/context/AppContext.h"
#include "shell/config/ApplicationConfig.h"

namespace game::farm {

using player::listEntry;
using player::mapEntry;
using player::rewardEntry;

FarmGameConfig& FarmGameConfig::instance() {
    return context::AppContext::get<FarmGameConfig>();
}

void FarmGameConfig::parse(const Value& data) {
    const Value& builder = mapEntry(data, "builder");
    if (builder.isNull() || builder == _lastParsed) {
        return;  // the same configuration again keeps its records, which live objects point at
    }
    // Keeps a copy of its own, which the next call compares with the incoming data.
    _lastParsed = builder.clone();
    ++_version;

    buildingTimePrice = TimePriceData(listEntry(builder, "timePriceData"), "time", "price");
    // Without prices of their own, contracts use those of buildings, which must therefore be read
    // first.
    contractTimePrice = builder.has("contractTimePriceData")
                            ? TimePriceData(listEntry(builder, "contractTimePriceData"), "time", "price")
                            : buildingTimePrice;
    defaultRewardBoost = rewardEntry(builder, "defaultRewardBoost");
    defaultRewardBuySlot = rewardEntry(builder, "defaultRewardBuySlot");
    enlargeInventorySize = rewardEntry(builder, "enlargeInventorySize");
    buildingStyles = rewardEntry(builder, "buildingStyles");

    marketBalance.parse(mapEntry(builder, "marketBalance"));

    const auto readList = [&builder](auto& registry, const char* key) { registry.parse(listEntry(builder, key), key); };
    readList(listContractsData, "contracts");
    readList(listCollectionsData, "collections");
    readList(buildingInfo, "buildEntities");
    // The market is given the building records, so it comes after "buildEntities".
    marketDOManager.parse(listEntry(builder, "market"), buildingInfo);
    farmLevels.parse(listEntry(builder, "farmLevel"));
    readList(farmEffects, "effects");
    readList(zones, "zones");
    leagues.parse(listEntry(builder, "leagues"));
    // Needs both contracts and buildings, and must run on each reload, since the links would
    // otherwise still refer to the former records.
    buildingInfo.update(listContractsData);

    // Without this object the former factors stay; if it is there but lacks one of the two, that
    // one becomes 1.
    if (const Value& factors = mapEntry(builder, "farmMoneyFactor"); !factors.isNull()) {
        shopFactor = static_cast<float>(factors["shopFactor"].asDouble(1));
        rewardFactor = static_cast<float>(factors["rewardFactor"].asDouble(1));
    }
    manualLvlUp = builder["manualLvlUp"].asBool();
    // Emptied first because `emplace` doesn't overwrite an existing key. Unlike the factors above,
    // former conditions don't outlive a reload that lacks them.
    barnButtonRequirements.clear();
    for (const auto& [key, requirements] : mapEntry(builder, "barnButton").entries()) {
        barnButtonRequirements.emplace(key, requirements);
    }
}

bool FarmGameConfig::isFarmAvaliable() const {
    return buildingInfo.hasEntities() && !shell::ApplicationConfig::getInstance().isMobileCanvas();
}

void FarmGameConfig::setOpenMetaLevel(int level) {
    // Zero stands for "not named yet" and would win each minimum, so the first level is taken as
    // it is. Calls with 12, 8 and 20 leave 8.
    _openMetaLevel = _openMetaLevel == 0 ? level : std::min(_openMetaLevel, level);
}

int FarmGameConfig::getInventorySizeMultiplier(std::string_view resourceName) const {
    const BuildingDO* const item = buildingInfo.getByName(resourceName);
    return item ? item->size() : 0;
}

const player::RewardData& FarmGameConfig::boostRewardOr(const player::RewardData& reward) const {
    return reward.hasAction(FarmAction::BOOST) ? reward : defaultRewardBoost;
}

}  // namespace game::farm
