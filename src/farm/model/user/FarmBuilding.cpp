/*
 * Reads the state of placed entities and works out how long their contracts and upgrades still
 * take. FarmBuilding::parse hands "params" on to FarmBuildingParams, which builds the contracts
 * anew. Remaining times are taken from the server clock at every call, while stage lengths go
 * through the player's effects manager.
 */
#include "farm/model/user/FarmBuilding.h"

#include <algorithm>
#include <cmath>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

using player::TimeUtil;

int secondsUntil(double endTime) {
    return std::max(toInt(endTime - TimeUtil::instance().serverTimeSeconds()), 0);
}

int secondsUntil(double endTime, int longestWait) {
    const int seconds = secondsUntil(endTime);
    // With a longest wait of 60, 60 seconds left stay 60, but 61 give 0.
    return seconds > longestWait ? 0 : seconds;
}

Contract::Contract(const Value& data)
    : contractName(textOf(data["contract"])),
      contract(FarmGameConfig::instance().listContractsData.getByName(contractName)),
      endTime(data["endTime"].asDouble()),
      effects(textsOf(data["effects"])) {
    // `_ready` is still false here, so this tests the time alone.
    _ready = completed();
}

float Contract::timeLeft() const {
    return static_cast<float>(endTime - TimeUtil::instance().serverTimeSeconds());
}

bool Contract::justStarted() const {
    // A contract of 60 seconds has just started while more than 59 are left.
    return contract && timeLeft() > static_cast<float>(contract->getStageLengthWEffects()) - 1;
}

int Contract::getStageLengthWEffects() const {
    return contract ? FarmUser::instance().effectsManager().getResultTime(effects, contract->stageLength, false) : 0;
}

void FarmBuildingParams::parse(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    contracts.clear();
    for (const Value& contract : player::listEntry(data, "contracts").items()) {
        contracts.emplace_back(contract);
    }
    slotsCount = data["slotsCount"].asInt(1);
    marketState = data["market"];
    // Without a name in the data the old one stays, whereas a missing style clears the current
    // one.
    name = data["name"].asString(name);
    style = data.has("style") ? std::optional(BuildingStyle(textOf(data["style"]))) : std::nullopt;
    styles = textsOf(data["styles"]);
}

bool FarmBuildingParams::hasStyle(std::string_view styleValue) const {
    return std::ranges::count(styles, styleValue) > 0;
}

const Contract* FarmBuildingParams::activeContract() const {
    // The result points into `contracts`, so it is valid until the next parse clears them.
    const auto running = std::ranges::find(contracts, false, &Contract::completed);
    return running != contracts.end() ? &*running : nullptr;
}

void FarmBuilding::parse(const Value& data) {
    id.id = textOf(data["id"]);
    name = textOf(data["tName"]);
    x = static_cast<float>(data["x"].asDouble());
    y = static_cast<float>(data["y"].asDouble());
    rotated = data["r"] == 1;
    endTime = std::trunc(data["endTime"].asDouble());
    effects = textsOf(data["effects"]);
    params.parse(player::mapEntry(data, "params"));
    // Must follow the parse of the params, which sets the count: 1 slot sent and a minimum of 3
    // give 3.
    params.slotsCount = std::max(params.slotsCount, info->minSlots());
    upgradeInfo = FarmGameConfig::instance().buildingInfo.getByName(textOf(data["utName"]));
}

void FarmBuilding::fixPositionBySlot() {
    const BuildingDO* const slot =
        FarmGameConfig::instance().buildingInfo.getByTagAndType(info->tag, EntityType::TYPE_SLOT);
    const BuildingDO& place = slot ? *slot : *info;
    // Coordinates that add up to 0 mean no fixed place, and the entity stays where it is.
    if (place.initalX + place.initalY > 0) {
        x = place.initalX;
        y = place.initalY;
        rotated = place.initalR == 1;
    }
}

int FarmBuilding::getStageLengthWEffects() const {
    const int seconds = (upgradeInfo ? upgradeInfo : info)->stageLength;
    return FarmUser::instance().effectsManager().getResultTime(effects, seconds, false);
}

}  // namespace game::farm
