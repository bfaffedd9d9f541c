#pragma once

#include <set>
#include <string>
#include <vector>

#include "farm/model/user/Collection.h"
#include "platform/events/Event.h"

namespace game::farm {

class FarmUser;
struct BuildingDO;

/// The state of every collection. What the player has completed comes as a special placed entity, whose "tName" is
/// EntityName::COLLECTION; until that has been read there are no states. A lookup gives null where there is none.
class CollectionsManager : public Object {
public:
    explicit CollectionsManager(FarmUser& farmUser) : _farmUser(farmUser) {}

    /// Raises COLLECTION_COMPLETED for what is newly completed, except the first time.
    void setCollectionEntity(const Value& entityData);
    void updateCollections();
    /// Forgets everything, for another player's farm.
    void clear();

    /// In the order of the configuration.
    const std::vector<Ref<Collection>>& collections() const { return _collections; }
    Ref<Collection> getCollection(std::string_view collectionName) const;
    bool exist(std::string_view collectionName) const { return getCollection(collectionName) != nullptr; }
    bool isCompleted(std::string_view collectionName) const;
    /// The first collection that is new, upgraded or at its maximum and asks for the item.
    Ref<Collection> findCollectionByItem(std::string_view collectionItem) const;
    static bool findRequiremant(const Collection& collection, std::string_view collectionItem);

    // Families.
    bool isNewCollection(const CollectionData& collectionData) const;
    bool isUpgraded(const CollectionData& collectionData) const;
    Ref<Collection> getNextCollection(const Collection& collection) const;
    static int getMaxLevel(std::string_view collectionType);
    /// The number of families of which something is completed.
    int openedCollections() const;
    /// The museum's present level, which is 0 before it is built. It needn't have one in the configuration.
    const BuildingDO* museum() const;
    /// Whether that has reached the museum's "maxCollections".
    bool isMaxOpenCollections() const;

    /// Whether the list of collections shows this one. What the player gathers for it is in its `next`.
    static bool isListed(const Collection& collection);
    /// Whether the player hasn't seen some newly found item in that list.
    bool isAlertShow() const;
    /// The player has seen the marks of this collection. An item is marked for all levels of a family.
    void alertShowed(const Collection& collection);
    /// Leaves out the ITEMS_FOUND of the next change of the inventory.
    void skipOpenItemFound(bool value) { _skipOpenItemFound = value; }

private:
    std::vector<const CollectionData*> completedCollections() const;
    static const CollectionData* nextLevelOf(const CollectionData& collectionData);
    void updateAlert();
    void inventoryUpdatedHandler(events::Event& event);

    FarmUser& _farmUser;
    std::vector<Ref<Collection>> _collections;
    /// As the entity lists them.
    std::vector<std::string> _completedNames;
    /// The completions that have been announced, or were there at the start.
    std::set<std::string> _completed;
    bool _checkCompleteCollections = false;
    bool _skipOpenItemFound = false;
};

}  // namespace game::farm
