#pragma once

#include <optional>

#include "farm/model/config/BuildingDO.h"
#include "farm/model/config/Registry.h"

namespace game::farm {

class ListContractsData;

/// The configurations of all entities. A lookup for one record gives null where there is none.
class EntityDOManager : public Registry<BuildingDO> {
public:
    EntityDOManager() : Registry(Duplicate::LastCounts) {}

    /// Links the records to each other and to their contracts, once all lists are read.
    void update(const ListContractsData& contracts);

    bool hasEntities() const { return !all().empty(); }

    const BuildingDO* getByTag(std::string_view tag, int level) const;
    const BuildingDO* getByTagAndType(std::string_view tag, std::string_view type) const;
    const BuildingDO* getParentBuildingByUpgradeDOName(std::string_view childName) const;
    const BuildingDO* getBuildingOfMaxLevel(std::string_view tag) const;
    /// 0 for an unknown tag.
    int getBuildingMaxLevel(std::string_view tag) const;

    Records getAllWithType(std::string_view type) const;
    Records getAllBuildingsByTag(std::string_view tag) const;
    Records getAllWithParentID(std::string_view parentId) const;
    /// The producers that run any of the contracts.
    Records getAllBuildingsByContracts(const std::vector<const ContractData*>& contracts) const;
    /// The buildings, factories and resources whose "create" asks for exactly this farm level; of each tag the highest.
    Records getAllBuildingsUnlockAtLevel(int farmLevel) const;

    /// The level that the player is shown, which doesn't count the construction sites of the tag.
    int getGameplayBuildingLevel(const BuildingDO& buildingDO, std::optional<int> buildingLevel = {}) const;
    /// The translated name, with the level from the second on.
    std::string getUpgradeTitle(const BuildingDO& info, bool withNewLine) const;

private:
    std::vector<std::string> productsOf(const BuildingDO& producer, const ListContractsData& contracts) const;
};

}  // namespace game::farm
