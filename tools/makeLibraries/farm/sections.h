// One function for each section of the farm's sources: it adds what one record of the section stands for. docs/farm.md
// describes the records.
#pragma once

#include "tools/makeLibraries/farm/FarmOutput.h"

namespace game::tools {

/// Fails for a key of the record that is neither a comment nor one of the blank-separated `keys`.
void allowKeys(const FarmOutput& farm, const Value& record, std::string_view keys);

/// Appends each requirement that the list lacks.
void addMissingRequirements(Value& list, const Value& requirements);

// buildingSections.cpp

void addBuilding(FarmOutput& farm, const Value& building);
void addScenery(FarmOutput& farm, const Value& scenery);
void addZone(FarmOutput& farm, const Value& zone);

// itemSections.cpp

void addGood(FarmOutput& farm, const Value& good);
void addSupply(FarmOutput& farm, const Value& supply);
void addRecipe(FarmOutput& farm, const Value& recipe);
void addEffect(FarmOutput& farm, const Value& effect);
void addCollection(FarmOutput& farm, const Value& collection);
void addClothes(FarmOutput& farm, const Value& clothes);
/// Adds the items that stand for a random collection item or piece of clothing of one rarity: "rare_find",
/// "epic_clothes" and so on. Call it after all sections.
void addRandomItems(FarmOutput& farm);

// economySections.cpp

void addLevel(FarmOutput& farm, const Value& level);
void addLeague(FarmOutput& farm, const Value& league);
void addTask(FarmOutput& farm, const Value& task);
void addOrder(FarmOutput& farm, const Value& order);
void addBoosterPack(FarmOutput& farm, const Value& pack);
void addShopItem(FarmOutput& farm, const Value& item);
void addTables(FarmOutput& farm, const Value& tables);
void addRewards(FarmOutput& farm, const Value& rewards);
void addMarketBalance(FarmOutput& farm, const Value& balance);

}  // namespace game::tools
