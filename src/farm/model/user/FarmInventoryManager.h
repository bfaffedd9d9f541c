#pragma once

#include <functional>
#include <string>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "platform/base/OrderedMap.h"
#include "platform/events/EventDispatcher.h"

namespace game::farm {

struct FarmInventoryItem {
    /// The storage places that its units take.
    int64_t getTotalPlace() const { return int64_t{q} * info->size(); }

    const BuildingDO* info = nullptr;
    int q = 0;
    /// Whether it came with a reply, and the player hasn't looked at it yet.
    bool isNew = false;
};

/// What the player owns on the farm: resources, products, clothes and the items of collections.
class FarmInventoryManager {
public:
    using IInventorySelector = std::function<bool(const FarmInventoryItem& item)>;

    explicit FarmInventoryManager(events::EventDispatcher& farmUser) : _farmUser(farmUser) {}

    /// Takes the complete inventory, a map from name to count; null changes nothing. An update marks what is new and
    /// raises INVENTORY_UPDATED, which leaves out the items that the map no longer names.
    void parse(const Value& data, bool isUpdate);
    void clear() { _inventory.clear(); }
    Value getJsonData() const;

    int getCountName(std::string_view name) const;
    bool hasItemName(std::string_view name) const { return getCountName(name) > 0; }
    bool hasItem(const BuildingDO& info) const { return hasItemName(info.name); }
    bool hasItemSelector(const IInventorySelector& selector) const;
    /// The items whose count is above 0.
    std::vector<FarmInventoryItem> allItems() const;
    int getTotalPlacesTaken() const;

    bool isNewItem(const BuildingDO& info) const;
    void resetNew(const BuildingDO& info);

private:
    events::EventDispatcher& _farmUser;
    OrderedMap<std::string, FarmInventoryItem> _inventory;
};

}  // namespace game::farm
