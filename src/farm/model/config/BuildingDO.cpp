/*
 * Reads one configuration record into typed fields and answers the questions that need more than
 * the record itself. The constructor does all the parsing, and the pointers to other records stay
 * null until they are set from outside. The later getters consult FarmGameConfig or FarmUser at
 * each call, so their results can change while the record doesn't.
 */
#include "farm/model/config/BuildingDO.h"

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/Numbers.h"

namespace game::farm {

namespace {

// Anything but a map gives no point, which keeps a missing position apart from one at 0, 0.
std::optional<Point> pointOf(const Value& data) {
    if (!data.isMap()) {
        return std::nullopt;
    }
    return Point(static_cast<float>(data["x"].asDouble()), static_cast<float>(data["y"].asDouble()));
}

}  // namespace

// The result is a view of a constant and not of the argument, so it outlives the text passed in.
// TYPE_BUILDIG is left out of the list because the fallback yields it anyway.
std::string_view EntityType::fromString(std::string_view text) {
    static constexpr std::string_view ALL[] = {
        TYPE_SLOT,     TYPE_FACTORY, TYPE_ROAD,       TYPE_CHICKEN,         TYPE_CHARACTER,
        TYPE_RESOURCE, TYPE_CLOTHES, TYPE_COLLECTION, TYPE_COLLECTION_ITEM, TYPE_ROLL};
    const auto* const found = std::ranges::find(ALL, text);
    return found != std::end(ALL) ? *found : TYPE_BUILDIG;
}

// Cuts the text at its dots and keeps the last part for fields beyond its end. "a.b" gives "a",
// then "b", after which start is 4, past the size of 3, so iconName is "b" again. An empty part
// counts as present: "a..c" leaves artFrame empty. A fourth part is ignored.
BuildingStyle::BuildingStyle(std::string text) : value(std::move(text)) {
    std::string_view part;
    size_t start = 0;
    for (std::string* const field : {&artArm, &artFrame, &iconName}) {
        if (start <= value.size()) {
            part = std::string_view(value).substr(start, value.find('.', start) - start);
            start += part.size() + 1;
        }
        *field = part;
    }
}

BuildingDO::BuildingDO(const Value& data)
    : type(EntityType::fromString(data["type"].asString())),
      name(textOf(data["name"])),
      tag(textOf(data["tag"])),
      level(data["level"].asInt()),
      title(data["title"].asString()),
      description(data["descr"].asString()),
      w(static_cast<float>(data["w"].asDouble())),
      l(static_cast<float>(data["l"].asDouble())),
      initalX(static_cast<float>(data["x"].asDouble())),
      initalY(static_cast<float>(data["y"].asDouble())),
      initalR(data["r"].asInt()),
      stageLength(data["stageLength"].asInt()),
      effects(textsOf(data["effects"])),
      lib(data["lib"].asString()),
      arm(data["arm"].asString()),
      frame(data["frame"].asString()),
      requirements(player::listEntry(data, "requirements")),
      reward(player::mapEntry(data, "reward")),
      params(player::mapEntry(data, "params")),
      upgradeName(textOf(data["uName"])),
      contractsNames(textsOf(data["contracts"])) {
    // Relies on params, which the initialisers above have filled.
    for (std::string& style : textsOf(params.getParam("styles"))) {
        availableStyles.emplace_back(std::move(style));
    }
    if (type == EntityType::TYPE_CHARACTER) {
        for (const Value& range : params.getParam("diapasons").items()) {
            // A radius that isn't a number becomes 0.
            diapasons.push_back({textOf(range["taskStart"]), textOf(range["taskFinish"]), pointOf(range["position"]),
                                 pointOf(range["center"]),
                                 static_cast<float>(parseNumber(textOf(range["radius"])).value_or(0))});
        }
    }
}

// The choice is for the whole reward data, with no merging of the two. The caller gets a reference
// into this record or the configuration, not a copy.
const player::RewardData& BuildingDO::getBuySlotReward(std::string_view action) const {
    return reward.hasAction(action) ? reward : FarmGameConfig::instance().defaultRewardBuySlot;
}

const player::RewardData& BuildingDO::boostReward() const {
    return FarmGameConfig::instance().boostRewardOr(reward);
}

int BuildingDO::getStageLengthWEffects() const {
    return FarmUser::instance().effectsManager().getResultTime(effects, stageLength);
}

int BuildingDO::viewLevel() const {
    return FarmGameConfig::instance().buildingInfo.getGameplayBuildingLevel(*this);
}

// The parameter "icon" wins. Without it, a resource named "wheat" gives "wheat", and a factory
// named "mill" gives "buildings/mill".
std::string BuildingDO::icon() const {
    return params.getParam("icon").asString(type == EntityType::TYPE_RESOURCE ? name : "buildings/" + name);
}

}  // namespace game::farm
