#pragma once

#include <string>
#include <vector>

#include "farm/model/user/CollectionsManager.h"
#include "farm/model/user/FarmBuilding.h"
#include "farm/model/user/FarmEffectsManager.h"
#include "farm/model/user/FarmInventoryManager.h"
#include "farm/model/user/FarmSkinManager.h"
#include "farm/model/user/FarmZonesManager.h"
#include "player/billing/BillingAction.h"
#include "player/user/IUserModule.h"

namespace game::farm {

struct FarmLeagueDO;
struct FarmLevelDO;

/// The player's farm as the screens see it: the object "builder" of the user record and of replies. It never changes a
/// value by itself; every change comes with a reply, from the server or made on the device. It dispatches the model's
/// FarmGameEvents.
class FarmUser : public events::EventDispatcher, public player::IUserModule {
public:
    using Entities = OrderedMap<std::string, Ref<FarmBuilding>>;

    static FarmUser& instance();

    FarmUser();

    /// Loads a whole farm, without the events about entities and values.
    void parse(const Value& data) override;
    /// Applies a reply. With "full" it replaces the farm; otherwise it has only what changed, but the whole inventory.
    void updateData(const Value& response) override;
    void clear() override {}
    std::optional<int> getUserValue(std::string_view name) const override;

    /// Whether a list of entities has been read.
    bool loaded() const { return _loaded; }

    // Values.

    int level() const { return _level; }
    /// The experience since the current level was reached. The next level takes `nextLevelDO().xp`.
    int xp() const { return _xp; }
    const FarmLevelDO& levelDO() const;
    const FarmLevelDO& nextLevelDO() const;
    int farmMoney() const { return _farmMoney; }
    /// The farm stars, including the locked ones.
    int farmStars() const;
    /// Sets the number of stars that count as the player's although they are spent, until it is set again.
    void lockFarmStars(int value);
    /// The places of the storage, and how often it was enlarged.
    int inventorySize() const { return _inventorySize; }
    int invEnlargeStage() const { return _invEnlargeStage; }
    int leagueLevel() const { return _leagueLevel; }
    /// Null for a level that has no league.
    const FarmLeagueDO* leagueData() const;
    /// The farm's own sale.
    const Ref<player::BillingAction>& billingAction() const { return _billingAction; }
    /// For the developers' console; raises no event.
    void consoleChange(int level, int xp);

    /// The videos that the player has watched to speed a construction up.
    int boostVideoShown;
    bool canSeeVideoBoostBuild() const;

    FarmInventoryManager& inventory() { return _inventory; }
    const FarmInventoryManager& inventory() const { return _inventory; }
    FarmEffectsManager& effectsManager() const { return *_effects; }
    FarmZonesManager& zonesManager() { return _zonesManager; }
    FarmSkinManager& skinManager() { return _skinManager; }
    CollectionsManager& collection() const { return *_collection; }

    // Placed entities. A lookup gives the first that matches, or null.

    /// By id, in the order of their arrival.
    const Entities& entities() const { return _entities; }
    Ref<FarmBuilding> getFarmBuildingById(std::string_view id) const;
    Ref<FarmBuilding> getFarmBuildingByName(std::string_view name) const;
    Ref<FarmBuilding> getFarmBuildingByTag(std::string_view tag) const;
    /// Counts those of this level and above.
    int getFarmBuildingCountByTag(std::string_view tag, int level) const;
    int getFarmBuildingCountByName(std::string_view name) const;
    /// Whether an upgrade or a contract is done and waits for the player.
    bool checkFarmHasCompletedItem() const;

    /// Adds or updates the entities of the list.
    void parseEntities(const Value& list, bool distachEvent);
    void removeEnities(const Value& ids);
    /// Gives an entity that was made on the device the id that the server has chosen.
    void fixEntityId(std::string_view oldId, const std::string& newId);

    /// Reports the farm's level, buildings, inventory, slots and money to the analytics.
    void setAnalyticsUserProperties() const;

private:
    /// Returns the types of the events that announce the changes.
    std::vector<const char*> updateValues(const Value& builder);
    void dropEntitiesNotIn(const Value& list);
    void announce(const char* type, const Value& data = {});

    void saveFarmLevelUserProperty() const;
    void saveBuildingsUserProperty() const;
    void saveInventoryUserProperty() const;
    void saveSlotsUserProperties() const;
    void saveFarmMoneyUserProperty() const;

    Entities _entities;
    FarmInventoryManager _inventory{*this};
    Ref<FarmEffectsManager> _effects = make<FarmEffectsManager>(*this);
    FarmZonesManager _zonesManager{*this};
    FarmSkinManager _skinManager{*this};
    Ref<CollectionsManager> _collection = make<CollectionsManager>(*this);
    Ref<player::BillingAction> _billingAction = make<player::BillingAction>();

    int _level = 1;
    int _xp = 0;
    int _farmMoney = 0;
    int _farmStars = 0;
    int _lockFarmStars = 0;
    int _inventorySize = 0;
    int _invEnlargeStage = 0;
    int _leagueLevel = 0;
    bool _loaded = false;
    bool _isUserParsed = false;
};

}  // namespace game::farm
