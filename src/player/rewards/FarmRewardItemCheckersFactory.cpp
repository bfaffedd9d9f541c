/*
 * Answers three questions about farm item names: how much the player has, which kind of item it
 * is, and which nested reward it stands for. Names are looked up in fixed tables first, and after
 * that by the farm's entities and effects. Checkers read the Farm singleton when they are asked,
 * not when they are made, so a cached checker still gives the current amount. An empty answer
 * leaves the name to other modules.
 */
#include "player/rewards/FarmRewardItemCheckersFactory.h"

#include <algorithm>

#include "player/farm/Farm.h"
#include "player/rewards/Reward.h"

namespace game::player {

namespace {

// These names get a type here but no checker, because getChecker has no branch for BaseUser.
// "level" also has a type in M3RewardItemCheckersFactory, so the order of the modules decides
// which one counts.
constexpr std::string_view baseUserFields[] = {RewardNames::COINS, "stars", "invites", RewardNames::LEVEL};

struct FarmUserField {
    std::string_view name;
    RewardItemType type;
    int (*amount)(const Farm& farm);
};

// For the inventory size the amount is the number of free places: with a size of 50 and 48 places
// taken it is 2, so a cost of 3 is not met.
constexpr FarmUserField farmUserFields[] = {
    {RewardNames::FARM_MONEY, RewardItemType::Item, [](const Farm& farm) { return farm.user().farmMoney; }},
    {RewardNames::FARM_STARS, RewardItemType::Item, [](const Farm& farm) { return farm.user().farmStars; }},
    {RewardNames::XP, RewardItemType::Item, [](const Farm& farm) { return farm.user().xp; }},
    {RewardNames::INVENTORY_SIZE, RewardItemType::Item,
     [](const Farm& farm) { return farm.user().inventorySize - farm.user().totalPlacesTaken; }},
    {RewardNames::FARM_LEVEL, RewardItemType::Property, [](const Farm& farm) { return farm.user().level; }},
};

// The pointer leads into a constant table that lives as long as the program, so a checker may
// capture it.
const FarmUserField* findFarmUserField(std::string_view name) {
    const auto found = std::ranges::find(farmUserFields, name, &FarmUserField::name);
    return found == std::end(farmUserFields) ? nullptr : found;
}

bool isEntityOfType(std::string_view name, std::initializer_list<std::string_view> types) {
    return std::ranges::count(types, Farm::getInstance().entity(name).type) > 0;
}

}  // namespace

bool FarmRewardItemCheckersFactory::isResourceField(std::string_view fieldName) {
    return isEntityOfType(fieldName, {"resource", "clothes"});
}

bool FarmRewardItemCheckersFactory::isCollectionItemField(std::string_view fieldName) {
    return isEntityOfType(fieldName, {"collection_item"});
}

std::optional<RewardItemType> FarmRewardItemCheckersFactory::getRewardItemType(std::string_view rewardItemName) const {
    if (std::ranges::count(baseUserFields, rewardItemName) > 0) {
        return RewardItemType::BaseUser;
    }
    if (const FarmUserField* field = findFarmUserField(rewardItemName)) {
        return field->type;
    }
    if (isResourceField(rewardItemName)) {
        return RewardItemType::Inventory;
    }
    if (isCollectionItemField(rewardItemName)) {
        return RewardItemType::CollectionItem;
    }
    if (Farm::getInstance().isEffect(rewardItemName)) {
        return RewardItemType::Effect;
    }
    if (isEntityOfType(rewardItemName, {"build", "character"})) {
        return RewardItemType::Building;
    }
    return std::nullopt;
}

std::optional<RewardItemChecker> FarmRewardItemCheckersFactory::getChecker(std::string_view rewardItemName) const {
    // The checkers outlive this call and the caller's text, so their lambdas capture a string of
    // their own.
    const std::string name(rewardItemName);
    if (const FarmUserField* field = findFarmUserField(name)) {
        return RewardItemChecker(name, [field] { return field->amount(Farm::getInstance()); });
    }
    const std::optional<RewardItemType> type = getRewardItemType(name);
    // AlwaysMet makes checkInt pass without looking at the count, even at 0. The count can still
    // be read with currentValue.
    if (type == RewardItemType::Effect) {
        return RewardItemChecker(
            name, [name] { return Farm::getInstance().effectCount(name); }, RewardItemChecker::Rule::AlwaysMet);
    }
    if (type == RewardItemType::Inventory || type == RewardItemType::CollectionItem) {
        return RewardItemChecker(name, [name] { return Farm::getInstance().inventoryCount(name); });
    }
    return std::nullopt;
}

// Only an entity of the type "roll" stands for a nested reward. Null makes RewardManager treat the
// name as a plain item.
const RewardData* FarmRewardItemCheckersFactory::getItemRewardData(std::string_view rewardItemName) const {
    const Farm::Entity entity = Farm::getInstance().entity(rewardItemName);
    return entity.type == "roll" ? entity.reward : nullptr;
}

}  // namespace game::player
