/*
 * Holds the player's farm in memory and tells listeners what changes in it. A whole record goes
 * through parse, which raises no events for entities or numbers; later replies go through
 * updateData, which ignores them until parse has run once. Both read the inventory before the
 * entities and finish by checking the tasks and then the zones. In updateData the events for
 * changed numbers come last, so listeners find the farm complete, except that BEFORE_LEVEL_CHANGED
 * goes out early. Lookups and counts of buildings share one map keyed by entity id.
 */
#include "farm/model/user/FarmUser.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/statistics/FarmSessionManagerModule.h"
#include "platform/base/Numbers.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/TasksManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::farm {

using player::listEntry;
using player::mapEntry;
using player::RewardNames;
using player::Trackers;

namespace {

/// A server writes an empty inventory as an empty list.
Value inventoryOf(const Value& builder) {
    // The empty map keeps "nothing owned" apart from a missing inventory, which updateData
    // recognises by its null and skips.
    return builder["inventory"] == Value::list() ? Value::map() : Value(mapEntry(builder, "inventory"));
}

}  // namespace

FarmUser& FarmUser::instance() {
    return context::AppContext::get<FarmUser>();
}

FarmUser::FarmUser() : boostVideoShown(shell::ApplicationConfig::getInstance().cbBoosterAdViewedCount()) {}

void FarmUser::announce(const char* type, const Value& data) {
    dispatchEvent(FarmGameEvent(type, data));
}

// Loading and replies.

void FarmUser::parse(const Value& data) {
    // Set before the null check, so even a record without "builder" lets later replies through
    // updateData.
    _isUserParsed = true;
    const Value& builder = mapEntry(data, "builder");
    if (builder.isNull()) {
        return;
    }
    const Value& entities = listEntry(builder, "buildEntities");
    if (!entities.isNull()) {
        // The farm may be that of another account than before, so nothing stays that the record doesn't mention.
        dropEntitiesNotIn(entities);
        _inventory.clear();
        _effects->clear();
        _skinManager.clear();
        _collection->clear();
        _zonesManager.clear();
    }
    // If the record has no list of entities, nothing was cleared above, and this reads into the
    // inventory as it stands.
    _inventory.parse(inventoryOf(builder), false);
    if (!entities.isNull()) {
        parseEntities(entities, false);
    }
    _effects->parse(builder["effects"]);
    player::TasksManager& tasks = player::User::instance().tasks();
    tasks.parse(listEntry(builder, "tasks"));

    _inventorySize = builder["inventorySize"].asInt();
    _invEnlargeStage = builder["invEnlargeStage"].asInt();
    _farmMoney = builder["farmMoney"].asInt();
    _farmStars = builder["farmStars"].asInt();
    _xp = builder["xp"].asInt();
    _level = builder["farmLevel"].asInt();
    _leagueLevel = builder["leagueLevel"].asInt();
    _billingAction->parse(mapEntry(builder, "billingAction"));
    _skinManager.parse(listEntry(builder, "skin"));

    // A zone can require a task, so the tasks are brought up to date before the zones are checked.
    tasks.checkAllProgress();
    _zonesManager.checkZones();
    setAnalyticsUserProperties();
}

void FarmUser::updateData(const Value& response) {
    const Value& builder = mapEntry(response, "builder");
    if (builder.isNull() || !_isUserParsed) {
        return;
    }
    player::TasksManager& tasks = player::User::instance().tasks();
    const bool isFull = builder["full"].asBool();
    if (isFull) {
        // Unlike parse, this keeps no building objects. The old ones go without EN_REMOVED, and
        // those in the reply are built anew and announced as EN_CREATED.
        _entities.clear();
        // The inventory is filled before the entities. With them come the collections, which would later take every
        // item that is missing here for a new one.
        _inventory.clear();
        _inventory.parse(inventoryOf(builder), false);
        _effects->clear();
        _zonesManager.clear();
        tasks.parse(listEntry(builder, "tasks"));
    } else {
        tasks.updateData(listEntry(builder, "tasks"));
    }
    // The numbers change here, but the events collected for them wait until the entities,
    // inventory and effects have been read too.
    const std::vector<const char*> changes = updateValues(builder);

    // Removal comes before adding, so an id that is in both lists is first removed and then
    // created again, and stays on the farm.
    removeEnities(listEntry(builder, "buildEntitiesRemoved"));
    if (const Value& entities = listEntry(builder, "buildEntities"); !entities.isNull()) {
        parseEntities(entities, true);
        saveBuildingsUserProperty();
        saveSlotsUserProperties();
    }
    if (const Value inventory = inventoryOf(builder); !inventory.isNull()) {
        _inventory.parse(inventory, !isFull);
        saveInventoryUserProperty();
    }
    _effects->parse(builder["effects"]);
    _skinManager.parse(listEntry(builder, "skin"));
    // The mere presence of "removeBillingAction" ends the sale, whatever its value, and it wins
    // over "billingAction" in the same reply. With neither key the sale stays as it is.
    if (builder.has("removeBillingAction")) {
        _billingAction->parse({});
    } else if (builder.has("billingAction")) {
        _billingAction->parse(mapEntry(builder, "billingAction"));
    }

    tasks.checkAllProgress();
    _zonesManager.checkZones();
    // These events carry no data; a listener reads the new number from this object.
    for (const char* const type : changes) {
        announce(type);
    }
}

std::vector<const char*> FarmUser::updateValues(const Value& builder) {
    std::vector<const char*> changes;
    // The current value serves as the default, so a key that the reply leaves out counts as
    // unchanged. With 50 in _farmMoney, a reply without "farmMoney" raises nothing, while one with
    // 70 stores 70 and queues FARM_MONEY_CHANGED.
    const auto differs = [&builder](const char* key, int field) { return builder[key].asInt(field) != field; };
    const auto update = [&](const char* key, int& field, const char* event) {
        if (!differs(key, field)) {
            return false;
        }
        field = builder[key].asInt();
        changes.push_back(event);
        return true;
    };

    update("inventorySize", _inventorySize, FarmGameEvent::INVENTORY_SIZE_CHANGED);
    _invEnlargeStage = builder["invEnlargeStage"].asInt(_invEnlargeStage);
    if (update("farmMoney", _farmMoney, FarmGameEvent::FARM_MONEY_CHANGED)) {
        FarmSessionManagerModule::getInstance().saveFarmMoneySessionEnd();
        saveFarmMoneyUserProperty();
    }
    // Kept because update overwrites the field. Only gains are added to the session's earned
    // stars: going from 10 to 14 adds 4, going from 14 to 9 adds 0. Locked stars play no part,
    // since the field doesn't include them.
    const int64_t starsBefore = _farmStars;
    if (update("farmStars", _farmStars, FarmGameEvent::FARM_STARS_CHANGED)) {
        CategoryMetagame::getInstance().farmStarsEarned += std::max<int64_t>(_farmStars - starsBefore, 0);
        FarmSessionManagerModule::getInstance().saveFarmStarsSessionEnd();
    }
    update("xp", _xp, FarmGameEvent::XP_CHANGED);
    if (differs("farmLevel", _level)) {
        // Sent at once, while level() still returns the old level, although money, stars and xp
        // are already the new ones. LEVEL_CHANGED waits in the list with the others.
        announce(FarmGameEvent::BEFORE_LEVEL_CHANGED);
        update("farmLevel", _level, FarmGameEvent::LEVEL_CHANGED);
        saveFarmLevelUserProperty();
    }
    update("leagueLevel", _leagueLevel, FarmGameEvent::LEAGUE_LEVEL_CHANGED);
    return changes;
}

// Values.

std::optional<int> FarmUser::getUserValue(std::string_view name) const {
    // Unknown names have the type Inventory too, so the configuration must also know the name.
    if (player::RewardManager::getInstance().getRewardItemType(name) == player::RewardItemType::Inventory &&
        FarmGameConfig::instance().buildingInfo.getByName(name)) {
        // For a building this asks the inventory; buildings placed on the farm are not counted
        // here.
        return _inventory.getCountName(name);
    }
    const std::pair<std::string_view, int> values[] = {
        {RewardNames::FARM_LEVEL, _level},
        {RewardNames::FARM_MONEY, _farmMoney},
        {RewardNames::FARM_STARS, farmStars()},
        {"invEnlargeStage", _invEnlargeStage},
        {RewardNames::INVENTORY_SIZE, _inventorySize},
        {RewardNames::XP, _xp},
    };
    // The name must match exactly. An unknown one gives nullopt, which the caller can tell from a
    // real value of 0.
    const auto* const found = std::ranges::find(values, name, &std::pair<std::string_view, int>::first);
    return found != std::end(values) ? std::optional(found->second) : std::nullopt;
}

const FarmLevelDO& FarmUser::levelDO() const {
    return FarmGameConfig::instance().farmLevels.getLevelData(_level);
}

const FarmLevelDO& FarmUser::nextLevelDO() const {
    // Adding 1.0 makes the sum a double, so it can't overflow as an int. At level 7 this asks for
    // level 8.
    return FarmGameConfig::instance().farmLevels.getLevelData(toInt(_level + 1.0));
}

int FarmUser::farmStars() const {
    // With 12 stars from the server and 5 locked, this gives 17. The sum is a double for the same
    // reason as in nextLevelDO.
    return toInt(static_cast<double>(_farmStars) + _lockFarmStars);
}

void FarmUser::lockFarmStars(int value) {
    // Replaces the former number and doesn't add to it: locking 5 and then 3 leaves 3, and 0 ends
    // the lock. The event is raised even if the number stays the same.
    _lockFarmStars = value;
    Cc::debug("LockFarmStars count: " + std::to_string(value));
    announce(FarmGameEvent::FARM_STARS_CHANGED);
}

const FarmLeagueDO* FarmUser::leagueData() const {
    return FarmGameConfig::instance().leagues.getByLevel(_leagueLevel);
}

void FarmUser::consoleChange(int level, int xp) {
    // A later reply with other numbers overwrites these and raises the usual events.
    _level = level;
    _xp = xp;
}

bool FarmUser::canSeeVideoBoostBuild() const {
    // With a limit of 3, the video is offered after 0, 1 or 2 views and no longer after the third.
    return boostVideoShown < shell::ApplicationConfig::getInstance().cbBoosterAdLimitCount();
}

// Entities.

void FarmUser::parseEntities(const Value& list, bool distachEvent) {
    // Set for an empty list too, so a farm without buildings also counts as loaded.
    _loaded = true;
    for (const Value& data : list.items()) {
        const std::string name = textOf(data["tName"]);
        // The collections arrive as an entry among the entities but go to their own manager, so
        // lookups and counts of buildings never see them.
        if (name == EntityName::COLLECTION) {
            _collection->setCollectionEntity(data);
            continue;
        }
        const BuildingDO* const config = FarmGameConfig::instance().buildingInfo.getByName(name);
        if (!config) {
            Cc::warnch("farm", "missing entityDO: " + name);
            continue;
        }
        const Ref<FarmBuilding> existing = getFarmBuildingById(textOf(data["id"]));
        // A known id keeps its object, so whoever holds a reference to the building sees the new
        // state.
        const Ref<FarmBuilding> entity = existing ? existing : make<FarmBuilding>(*config);
        entity->update(*config);
        entity->parse(data);
        entity->fixPositionBySlot();
        // The key is read after parse, because a new building has its id only from the record.
        // Storing comes before the event, so a listener can already look the building up.
        _entities.set(entity->id.id, entity);
        if (distachEvent) {
            announce(existing ? FarmGameEvent::EN_UPDATED : FarmGameEvent::EN_CREATED, entity);
        }
    }
}

void FarmUser::dropEntitiesNotIn(const Value& list) {
    // Keeps the objects that are both here and on the list, in the order of the list. With a, b
    // and c here and a list of c, a and d, the result is c and a; b goes without an event, and d
    // is left for parseEntities to create.
    Entities kept;
    for (const Value& data : list.items()) {
        if (const Ref<FarmBuilding> entity = getFarmBuildingById(textOf(data["id"]))) {
            entity->params.marketDO = nullptr;  // it would win over the state that comes with the record
            kept.set(entity->id.id, entity);
        }
    }
    _entities = std::move(kept);
}

void FarmUser::removeEnities(const Value& ids) {
    for (const std::string& id : textsOf(ids)) {
        if (const Ref<FarmBuilding> entity = getFarmBuildingById(id)) {
            // Announced before the removal, so a listener can still find the building by its id.
            // An unknown id is passed over.
            announce(FarmGameEvent::EN_REMOVED, entity);
            _entities.remove(id);
        }
    }
}

void FarmUser::fixEntityId(std::string_view oldId, const std::string& newId) {
    // The local reference keeps the building alive while it is out of the map. The key and the
    // entity's own id must change together, since later records are matched by the key. No event
    // is raised, and an unknown old id does nothing.
    if (const Ref<FarmBuilding> entity = getFarmBuildingById(oldId)) {
        _entities.remove(oldId);
        _entities.set(newId, entity);
        entity->id.id = newId;
    }
}

Ref<FarmBuilding> FarmUser::getFarmBuildingById(std::string_view id) const {
    const Ref<FarmBuilding>* const found = _entities.find(id);
    return found ? *found : nullptr;
}

Ref<FarmBuilding> FarmUser::getFarmBuildingByName(std::string_view name) const {
    const auto found =
        std::ranges::find_if(_entities, [name](const auto& each) { return each.second->info->name == name; });
    return found != _entities.end() ? found->second : nullptr;
}

Ref<FarmBuilding> FarmUser::getFarmBuildingByTag(std::string_view tag) const {
    const auto found =
        std::ranges::find_if(_entities, [tag](const auto& each) { return each.second->info->tag == tag; });
    return found != _entities.end() ? found->second : nullptr;
}

int FarmUser::getFarmBuildingCountByTag(std::string_view tag, int level) const {
    // With buildings of this tag at levels 1, 2 and 3, asking for level 2 gives 2.
    return static_cast<int>(std::ranges::count_if(_entities, [tag, level](const auto& each) {
        return each.second->info->tag == tag && each.second->info->level >= level;
    }));
}

int FarmUser::getFarmBuildingCountByName(std::string_view name) const {
    return static_cast<int>(
        std::ranges::count_if(_entities, [name](const auto& each) { return each.second->info->name == name; }));
}

bool FarmUser::checkFarmHasCompletedItem() const {
    const double now = player::TimeUtil::instance().serverTimeSeconds();
    return std::ranges::any_of(_entities, [now](const auto& each) {
        const FarmBuilding& entity = *each.second;
        // An upgrade is done only after its end: with endTime 100, a server time of exactly 100
        // doesn't count yet. The end time matters only while upgradeInfo is set.
        return (entity.upgradeInfo && now > entity.endTime) ||
               std::ranges::any_of(entity.params.contracts, &Contract::completed);
    });
}

// Analytics.

void FarmUser::setAnalyticsUserProperties() const {
    // parse reports everything through this; updateData reports only the parts that its reply
    // touches.
    saveFarmLevelUserProperty();
    saveBuildingsUserProperty();
    saveInventoryUserProperty();
    saveSlotsUserProperties();
    saveFarmMoneyUserProperty();
}

void FarmUser::saveFarmLevelUserProperty() const {
    Trackers::setUserProperty("MetaFarmLevel", _level);
    player::FirebaseEventSender::levelUp(_level);
}

void FarmUser::saveBuildingsUserProperty() const {
    Value levels = Value::map();
    for (const auto& [id, entity] : _entities) {
        levels.set(entity->info->name, entity->info->lastUpgradeDO->level);
    }
    Trackers::setUserProperty("MetaBuildings", levels.toText());
}

void FarmUser::saveInventoryUserProperty() const {
    Trackers::setUserProperty("MetaInventory", _inventory.getJsonData().toText());
}

void FarmUser::saveSlotsUserProperties() const {
    int64_t total = 0;
    Value slots = Value::map();
    for (const auto& [id, entity] : _entities) {
        if (entity->info->type == EntityType::TYPE_FACTORY && !entity->info->contractsNames.empty()) {
            // The total counts every such factory, while the map has one entry per name. Two
            // factories of the same name with 2 and 3 slots add 5 to the total but share an entry.
            total += entity->params.slotsCount;
            slots.set(entity->info->name, entity->params.slotsCount);
        }
    }
    Trackers::setUserProperty("MetaSlotsCount", total);
    Trackers::setUserProperty("MetaSlots", slots.toText());
}

void FarmUser::saveFarmMoneyUserProperty() const {
    Trackers::setUserProperty("FarmMoney", _farmMoney);
}

}  // namespace game::farm
