/*
 * Keeps one Collection for each configured record and works out which one every family should
 * show. Loading the entity's data stores the completed names and runs updateCollections, which
 * refreshes the states and their flags, links them through next and then checks the items. Later
 * inventory changes repeat only the item check and report what was found. Levels and completed
 * families are worked out from the configuration and the completed names, not from the states. The
 * results go out as events on FarmUser.
 */
#include "farm/model/user/CollectionsManager.h"

#include <algorithm>
#include <climits>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"

namespace game::farm {

namespace {

const ListCollectionsData& configuredCollections() {
    return FarmGameConfig::instance().listCollectionsData;
}

}  // namespace

void CollectionsManager::setCollectionEntity(const Value& entityData) {
    // Without a list in the data, the names known so far stay.
    if (const Value& completed = entityData["params"]["collections"]["completed"]; completed.isList()) {
        // The exchange hands back the old names, so the counts can be compared: going from 2 names
        // to 3 sends the event, an equal count doesn't.
        const size_t countBefore = std::exchange(_completedNames, textsOf(completed)).size();
        if (countBefore != _completedNames.size()) {
            _farmUser.dispatchEvent(FarmGameEvent(FarmGameEvent::COLLECTIONS_UPDATED));
        }
    }
    updateCollections();
    // Set only after the first update, so that collections already completed at loading are
    // recorded without being announced.
    _checkCompleteCollections = true;
    _farmUser.addEventListener(FarmGameEvent::INVENTORY_UPDATED, {this, &CollectionsManager::inventoryUpdatedHandler});
}

void CollectionsManager::clear() {
    _collections.clear();
    _completedNames.clear();
    _completed.clear();
    // Makes the next load quiet again, like the first one.
    _checkCompleteCollections = false;
}

void CollectionsManager::updateCollections() {
    std::vector<Ref<Collection>> states;
    Ref<Collection> newlyCompleted;
    for (const CollectionData* const data : configuredCollections().all()) {
        // An existing state is reused, so its alert items and its last check survive the update.
        Ref<Collection> state = getCollection(data->name);
        if (!state || &state->collectionData != data) {  // a reload of the configuration has replaced the record
            state = make<Collection>(*data);
        }
        state->newCollection = isNewCollection(*data);
        state->completed = isCompleted(data->name);
        state->upgraded = state->completed && isUpgraded(*data);
        state->maxLevel = getMaxLevel(data->params.type());
        state->maimum = state->completed && data->params.level() == state->maxLevel;
        // The insertion succeeds only the first time a name is seen as completed. If several are
        // new in one pass, the last in configuration order is the one announced.
        if (state->completed && _completed.insert(data->name).second) {
            newlyCompleted = state;
        }
        states.push_back(std::move(state));
    }
    _collections = std::move(states);

    // This needs a pass of its own: getNextCollection searches _collections, which must already
    // hold the states of all levels.
    for (const Ref<Collection>& state : _collections) {
        if (state->newCollection || state->maimum) {
            // The link is weak, so a state that points to itself isn't kept alive by it.
            state->next = state;
        } else if (state->upgraded) {
            // With level 1 completed and level 2 not, the state of level 1 points to that of level
            // 2.
            state->next = getNextCollection(*state);
        }
    }
    if (newlyCompleted && _checkCompleteCollections) {
        _farmUser.dispatchEvent(FarmGameEvent(FarmGameEvent::COLLECTION_COMPLETED, newlyCompleted));
    }
    updateAlert();
}

Ref<Collection> CollectionsManager::getCollection(std::string_view collectionName) const {
    const auto found = std::ranges::find_if(
        _collections, [&](const Ref<Collection>& state) { return state->collectionData.name == collectionName; });
    return found != _collections.end() ? *found : nullptr;
}

bool CollectionsManager::isCompleted(std::string_view collectionName) const {
    // A completed name counts only while the configuration still has a collection of that name.
    return std::ranges::count(_completedNames, collectionName) > 0 && configuredCollections().getByName(collectionName);
}

Ref<Collection> CollectionsManager::findCollectionByItem(std::string_view collectionItem) const {
    const auto found = std::ranges::find_if(_collections, [&](const Ref<Collection>& state) {
        return (state->newCollection || state->upgraded || state->maimum) && findRequiremant(*state, collectionItem);
    });
    return found != _collections.end() ? *found : nullptr;
}

bool CollectionsManager::findRequiremant(const Collection& collection, std::string_view collectionItem) {
    return std::ranges::count(collection.collectionData.reward.items(FarmAction::CREATE), collectionItem,
                              &player::RewardItem::itemName) > 0;
}

// Families.

std::vector<const CollectionData*> CollectionsManager::completedCollections() const {
    return configuredCollections().getByNames(_completedNames);
}

const CollectionData* CollectionsManager::nextLevelOf(const CollectionData& collectionData) {
    const int level = collectionData.params.level();
    // The guard keeps level + 1 from overflowing.
    return level < INT_MAX ? configuredCollections().getByTypeAndLevel(collectionData.params.type(), level + 1)
                           : nullptr;
}

bool CollectionsManager::isNewCollection(const CollectionData& collectionData) const {
    return collectionData.params.level() == 1 &&
           std::ranges::none_of(completedCollections(), [&](const CollectionData* completed) {
               return completed->params.type() == collectionData.params.type();
           });
}

bool CollectionsManager::isUpgraded(const CollectionData& collectionData) const {
    const CollectionData* const next = nextLevelOf(collectionData);
    // The highest level has no next one and is never upgraded. With levels 1 and 2 of 3 completed,
    // only level 2 is upgraded, since the level after 1 is completed too.
    return next && !isCompleted(next->name);
}

Ref<Collection> CollectionsManager::getNextCollection(const Collection& collection) const {
    const CollectionData* const next = nextLevelOf(collection.collectionData);
    return next ? getCollection(next->name) : nullptr;
}

int CollectionsManager::getMaxLevel(std::string_view collectionType) {
    int highest = 0;
    for (const CollectionData* const data : configuredCollections().all()) {
        highest = data->params.type() == collectionType ? std::max(highest, data->params.level()) : highest;
    }
    return highest;
}

int CollectionsManager::openedCollections() const {
    // A set counts each family once: levels 1 and 2 of one type and level 1 of another make 2.
    std::set<std::string_view> families;
    for (const CollectionData* const completed : completedCollections()) {
        families.insert(completed->params.type());
    }
    return static_cast<int>(families.size());
}

const BuildingDO* CollectionsManager::museum() const {
    constexpr std::string_view MUSEUM = "museum";
    const Ref<FarmBuilding> placed = _farmUser.getFarmBuildingByTag(MUSEUM);
    // Until a museum is placed, the configured record of level 0 supplies the limit.
    return placed ? placed->info : FarmGameConfig::instance().buildingInfo.getByTag(MUSEUM, 0);
}

bool CollectionsManager::isMaxOpenCollections() const {
    const BuildingDO* const present = museum();
    // Without any museum record the limit is 0, so there is no room even for the first family.
    return openedCollections() >= (present ? present->params.getParam("maxCollections").asInt() : 0);
}

// Found items.

bool CollectionsManager::isListed(const Collection& collection) {
    // Requirements are checked only for a new family; one that is upgraded or at its maximum is
    // listed regardless.
    return (collection.newCollection && collection.checkRequirement()) || collection.upgraded || collection.maimum;
}

bool CollectionsManager::isAlertShow() const {
    return std::ranges::any_of(_collections, [](const Ref<Collection>& state) {
        // The alert is read from the collection being gathered: for an upgraded level 1, the finds
        // are those of level 2. An expired link counts as no alert.
        const Ref<Collection> gathered = isListed(*state) ? state->next.lock() : nullptr;
        return gathered && !gathered->alertItems().empty();
    });
}

void CollectionsManager::alertShowed(const Collection& collection) {
    // Clears every level of the family, since the finds may sit on another level's state than the
    // one passed in.
    for (const Ref<Collection>& state : _collections) {
        if (state->collectionData.params.type() == collection.collectionData.params.type()) {
            state->alertShowed();
        }
    }
}

void CollectionsManager::updateAlert() {
    bool hasFoundAny = false;
    for (const Ref<Collection>& state : _collections) {
        // update() has to stand on the left: the other way round, the first find would cut the
        // check short for all later states.
        hasFoundAny = state->update() || hasFoundAny;
    }
    if (hasFoundAny) {
        _farmUser.dispatchEvent(FarmGameEvent(FarmGameEvent::COLLECTIONS_ALERT));
    }
}

void CollectionsManager::inventoryUpdatedHandler(events::Event& event) {
    updateAlert();
    Value found = Value::map();
    for (const auto& [name, change] : event.data().entries()) {
        const BuildingDO* const item = FarmGameConfig::instance().buildingInfo.getByName(name);
        // Only gains count: a change of 0 or -2 is left out, and so is a name without a building
        // record.
        if (change.asInt() >= 1 && item &&
            (item->type == EntityType::TYPE_COLLECTION_ITEM || item->type == EntityType::TYPE_CLOTHES)) {
            found.set(name, change);
        }
    }
    // The flag skips the announcement for one inventory event. As the exchange comes first in the
    // condition, the flag is cleared even if that event brought no items; the alerts above aren't
    // affected by it.
    if (!std::exchange(_skipOpenItemFound, false) && found.size() > 0) {
        _farmUser.dispatchEvent(FarmGameEvent(FarmGameEvent::ITEMS_FOUND, found));
    }
}

}  // namespace game::farm
