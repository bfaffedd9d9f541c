#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "farm/model/config/EntityParams.h"
#include "platform/geom/Point.h"
#include "player/rewards/RewardData.h"
#include "player/tasks/GlobalRequirements.h"

namespace game::farm {

struct ContractData;

/// The values of BuildingDO::type.
struct EntityType {
    static constexpr std::string_view TYPE_SLOT = "slot";
    static constexpr std::string_view TYPE_BUILDIG = "build";
    static constexpr std::string_view TYPE_FACTORY = "factory";
    static constexpr std::string_view TYPE_ROAD = "road";
    static constexpr std::string_view TYPE_CHICKEN = "chicken";
    static constexpr std::string_view TYPE_CHARACTER = "character";
    static constexpr std::string_view TYPE_RESOURCE = "resource";
    static constexpr std::string_view TYPE_CLOTHES = "clothes";
    static constexpr std::string_view TYPE_COLLECTION = "collection";
    static constexpr std::string_view TYPE_COLLECTION_ITEM = "collection_item";
    static constexpr std::string_view TYPE_ROLL = "roll";

    /// TYPE_BUILDIG for a text that is none of these.
    static std::string_view fromString(std::string_view text);
};

struct EntityName {
    /// The "tName" of the placed entity that lists the player's completed collections.
    static constexpr std::string_view COLLECTION = "collection";
};

/// What a booster resource speeds up: its parameter "boosterType".
struct BuildingBoosterType {
    static constexpr std::string_view BUILD_BOOSTER = "buildBooster";
    static constexpr std::string_view CONTRACT_BOOSTER = "contractBooster";

    static std::string_view fromString(std::string_view text) {
        return text == CONTRACT_BOOSTER ? CONTRACT_BOOSTER : BUILD_BOOSTER;
    }
};

/// The names of the farm's reward actions, beside those of player::RewardAction.
struct FarmAction {
    static constexpr const char* CREATE = "create";
    static constexpr const char* BOOST = "boost";
    static constexpr const char* EFFECT_FINISH = "effectFinish";
    static constexpr const char* COLLECTION_FINISH = "collectionFinish";
};

/// One look of a decoration, from a text "armature.frame.icon". A part that is missing is the one before it.
struct BuildingStyle {
    explicit BuildingStyle(std::string text);

    std::string value;
    std::string artArm;
    std::string artFrame;
    std::string iconName;
};

/// Where a character stays between two tasks.
struct CharacterDiapason {
    std::string taskStart;
    std::string taskFinish;
    std::optional<Point> position;
    std::optional<Point> center;
    float radius = 0;
};

/// The configuration of one kind of entity at one level. An entity is anything that can stand on the farm or be owned
/// there: a building, an animal, a resource, a piece of clothing. Texts that the configuration lacks are empty.
struct BuildingDO {
    explicit BuildingDO(const Value& data);

    /// `reward` where it has the action, else the configuration's default.
    const player::RewardData& getBuySlotReward(std::string_view action) const;
    const player::RewardData& boostReward() const;
    /// `stageLength` after the effects that the player can use now.
    int getStageLengthWEffects() const;
    /// Whether the inventory counts it, so that it can be a cost.
    bool isInventoryItem() const {
        return type == EntityType::TYPE_RESOURCE || type == EntityType::TYPE_CLOTHES ||
               type == EntityType::TYPE_COLLECTION_ITEM;
    }
    /// The level that the player is shown.
    int viewLevel() const;

    // Parameters.

    bool craft() const { return params.isSet("craft"); }
    bool hide() const { return params.isSet("hide"); }
    /// Whether it is a construction site. Sites take the lowest levels of their building's tag.
    bool construct() const { return params.isSet("construct"); }
    /// Whether it runs its first contract by itself, again and again.
    bool autoFactory() const { return params.isSet("auto"); }
    /// The storage places that one unit takes.
    int size() const { return params.getParam("size").asInt(); }
    int minSlots() const { return params.getParam("minSlots").asInt(); }
    int maxSlots() const { return params.getParam("maxSlots").asInt(); }
    /// A resource's price in farm money, before the market's factors.
    int basePrice() const { return params.getParam("basePrice").asInt(); }
    /// For how many farm levels a resource counts as new in the market; 0 for the balance's default.
    int isNewDuration() const { return params.getParam("isNewDuration").asInt(); }
    /// The tag of the building that it belongs to, such as an animal's shed.
    std::string parentId() const { return textOf(params.getParam("parentId")); }
    std::string icon() const;

    std::string type;
    /// Unique. Commands and placed entities ("tName") refer to the record by it.
    std::string name;
    /// What all levels of one building share.
    std::string tag;
    int level = 0;
    /// Ids of translations.
    std::string title;
    std::string description;
    /// The footprint in tiles, along the field's x and y.
    float w = 0;
    float l = 0;
    /// The place of an entity that always stands in one; there is none unless x + y is above 0.
    float initalX = 0;
    float initalY = 0;
    int initalR = 0;
    /// The seconds that building or upgrading into this record takes, and the effects, by name or tag, that shorten it.
    int stageLength = 0;
    std::vector<std::string> effects;
    /// The art: library, armature and animation.
    std::string lib;
    std::string arm;
    std::string frame;
    player::GlobalRequirements requirements;
    player::RewardData reward;
    EntityParams params;
    std::vector<BuildingStyle> availableStyles;
    std::vector<CharacterDiapason> diapasons;
    std::string upgradeName;
    std::vector<std::string> contractsNames;

    // Set by EntityDOManager::update().

    /// The record of the same tag one level lower; may be null.
    const BuildingDO* parentDO = nullptr;
    /// May be null.
    const BuildingDO* upgradeDO = nullptr;
    /// The end of the chain of upgrades; the record itself where it has none.
    const BuildingDO* lastUpgradeDO = nullptr;
    std::vector<const ContractData*> contracts;
    /// The items that it makes, or that the animals of the cowshed make.
    std::vector<std::string> productNames;
};

}  // namespace game::farm
