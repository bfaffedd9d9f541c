// How collections, their items and their perks are named and pictured.
#pragma once

#include <string>

#include "display/tree/DisplayObjectContainer.h"
#include "farm/model/config/BuildingDO.h"
#include "farm/model/config/CollectionData.h"

namespace game::dialogs {

/// Puts the picture of a collection or of an item around the container's origin.
void addCollectionIcon(display::DisplayObjectContainer& container, const std::string& icon, float size);

/// The texts of the parameters "title" and "description", or else the collection's own.
std::string perkTitle(const farm::CollectionData& collection);
std::string perkDescription(const farm::CollectionData& collection);

/// "common", "rare" or "epic".
std::string rarityOf(const farm::BuildingDO& item);

}  // namespace game::dialogs
