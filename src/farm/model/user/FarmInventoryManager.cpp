/*
 * Holds the counts of what the player owns, keyed by item name. Every parse builds a complete new
 * inventory beside the old one, which supplies the previous counts and the marks for new items.
 * The new one then takes its place, and an update announces the differences.
 */
#include "farm/model/user/FarmInventoryManager.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::farm {

void FarmInventoryManager::parse(const Value& data, bool isUpdate) {
    if (data.isNull()) {
        return;
    }
    OrderedMap<std::string, FarmInventoryItem> next;
    Value difference = Value::map();
    for (const auto& [name, count] : data.entries()) {
        const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(name);
        if (!info) {
            Cc::warnch("farm", "missing entityDO: " + name);
            continue;
        }
        const FarmInventoryItem* const old = _inventory.find(name);
        // A known item keeps its mark; one that wasn't held is marked only by an update, so the
        // first load marks nothing.
        const FarmInventoryItem item{info, count.asInt(), old ? old->isNew : isUpdate};
        // Going from 5 to 8 is entered as 3, and from 5 to 0 as -5. The 64-bit type keeps the
        // subtraction from overflowing.
        if (const int64_t change = int64_t{item.q} - (old ? old->q : 0); change != 0) {
            difference.set(name, change);
        }
        // An item at 0 is dropped together with its mark, so it counts as new when a later update
        // brings it back.
        if (item.q != 0) {
            next.set(name, item);
        }
    }
    // Must come before the event, whose listeners may ask for the new counts.
    _inventory = std::move(next);
    if (isUpdate) {
        _farmUser.dispatchEvent(FarmGameEvent(FarmGameEvent::INVENTORY_UPDATED, difference));
    }
}

Value FarmInventoryManager::getJsonData() const {
    Value counts = Value::map();
    for (const auto& [name, item] : _inventory) {
        counts.set(name, item.q);
    }
    return counts;
}

int FarmInventoryManager::getCountName(std::string_view name) const {
    const FarmInventoryItem* const item = _inventory.find(name);
    return item ? item->q : 0;
}

bool FarmInventoryManager::hasItemSelector(const IInventorySelector& selector) const {
    return std::ranges::any_of(_inventory, [&](const auto& entry) { return selector(entry.second); });
}

std::vector<FarmInventoryItem> FarmInventoryManager::allItems() const {
    std::vector<FarmInventoryItem> items;
    for (const auto& [name, item] : _inventory) {
        if (item.q > 0) {
            items.push_back(item);
        }
    }
    return items;
}

int FarmInventoryManager::getTotalPlacesTaken() const {
    // Summed as a double, since the 64-bit places of many items may exceed an int.
    double places = 0;
    for (const auto& [name, item] : _inventory) {
        places += static_cast<double>(item.getTotalPlace());
    }
    return toInt(places);
}

bool FarmInventoryManager::isNewItem(const BuildingDO& info) const {
    const FarmInventoryItem* const item = _inventory.find(info.name);
    return item && item->isNew;
}

void FarmInventoryManager::resetNew(const BuildingDO& info) {
    // An item that isn't held is ignored. The cleared mark survives later parses for as long as
    // the item stays in the inventory.
    if (FarmInventoryItem* const item = _inventory.find(info.name)) {
        item->isNew = false;
    }
}

}  // namespace game::farm
