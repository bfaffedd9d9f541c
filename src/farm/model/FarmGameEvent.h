#pragma once

#include "platform/events/Event.h"

namespace game::farm {

/// What happens on the farm. The events of the model are dispatched on the FarmUser; a remark names an event's data.
class FarmGameEvent : public events::Event {
public:
    // Placed entities: the FarmBuilding.
    static constexpr const char* EN_CREATED = "enCreated";
    static constexpr const char* EN_UPDATED = "enUpdated";
    static constexpr const char* EN_REMOVED = "enRemoved";  ///< the user still has it

    // The player's values. All but the first come after the whole reply is applied.
    static constexpr const char* BEFORE_LEVEL_CHANGED = "beforeLevelChanged";
    static constexpr const char* LEVEL_CHANGED = "levelChanged";
    static constexpr const char* XP_CHANGED = "xpChanged";
    static constexpr const char* FARM_MONEY_CHANGED = "farmMoneyChanged";
    static constexpr const char* FARM_STARS_CHANGED = "farmStarsChanged";
    static constexpr const char* INVENTORY_SIZE_CHANGED = "inventorySizeChanged";
    static constexpr const char* LEAGUE_LEVEL_CHANGED = "leagueLevelChanged";
    static constexpr const char* LEVEL_REWARD = "levelReward";            ///< a FarmLevelRewardData
    static constexpr const char* INVENTORY_UPDATED = "inventoryUpdated";  ///< a map from item name to its change
    static constexpr const char* SKIN_CHANGED = "skinChanged";            ///< the names of the worn clothes
    static constexpr const char* ZONES_CHANGED = "zonesChanged";          ///< the names of the zones that have opened

    static constexpr const char* EFFECTS_UPDATED = "effectsUpdated";
    static constexpr const char* EFFECT_ACTIVATED = "effectActivated";  ///< the FarmEffectInfo
    static constexpr const char* EFFECT_COOLDOWN = "effectCooldown";    ///< the FarmEffectInfo whose cooldown is over

    static constexpr const char* COLLECTIONS_UPDATED = "collectionsUpdated";
    static constexpr const char* COLLECTIONS_ALERT = "collectionsAlert";        ///< a missing item was found
    static constexpr const char* COLLECTION_COMPLETED = "collectionCompleted";  ///< the Collection
    static constexpr const char* COLLECTION_LOOTBOX = "collectionLootbox";      ///< the Collection
    static constexpr const char* ITEMS_FOUND = "itemsFound";                    ///< a map from item name to the gain

    static constexpr const char* MARKET_SELL_PACK = "marketSellPack";  ///< the name of the fulfilled order

    // What the objects on the field raise on the FarmUser.
    static constexpr const char* EN_COMPLETED = "enCompleted";  ///< the object whose construction time is over
    static constexpr const char* BLD_BOOSTED = "bldBoosted";    ///< the building's tag
    static constexpr const char* ANY_BOOSTED = "anyBoosted";    ///< a building's tag or a contract's name
    static constexpr const char* FIELD_RESOURCE_COLLECT = "fieldResourceCollect";  ///< the object and its rewards

    // What is dispatched on the field, mostly with the object that it is about.
    static constexpr const char* BLD_ADDED = "bldAdded";
    static constexpr const char* BLD_UPDATED = "bldUpdated";
    static constexpr const char* BLD_REMOVED = "bldRemoved";
    static constexpr const char* INIT_COMPLETE = "initComplete";
    static constexpr const char* ADD_GLOW = "addGlow";
    static constexpr const char* REMOVE_GLOW = "removeGlow";
    static constexpr const char* FIELD_MENU_SHOW = "fieldMenuShow";
    static constexpr const char* FIELD_MENU_HIDE = "fieldMenuHide";
    static constexpr const char* FIELD_MENU_HILIGHT = "fieldMenuHilight";  ///< the name of a product
    static constexpr const char* HARVEST_MENU_SHOW = "harvestMenuShow";
    static constexpr const char* HARVEST_MENU_HIDE = "harvestMenuHide";
    static constexpr const char* SHOW_TIMER_CONTRACT = "showTimerContract";
    static constexpr const char* PLANT_ACTIVE = "plantActive";
    static constexpr const char* PLANT_DEACTIVE = "plantDeactive";
    static constexpr const char* FIELD_TOOL_SELECTED = "fieldToolSelected";

    explicit FarmGameEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::farm
