/*
 * Links the building records to their upgrades, parents, contracts and products, and answers
 * lookups by tag, type, level and contract. The links are raw pointers that `update` sets from
 * names, tags and levels, so the records and contracts must be read before it runs. Lookups that
 * follow an upgrade, and code elsewhere that walks the parents, depend on those links; lookups
 * that compare only a record's own fields don't. Levels shown to the player are derived from the
 * stored ones by leaving out the construction sites of the tag.
 */
#include "farm/model/config/EntityDOManager.h"

#include <climits>
#include <set>

#include "farm/model/config/ContractData.h"
#include "platform/base/Numbers.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "services/text/T.h"

namespace game::farm {

using services::T;

// Sets each link anew, so it can run again after a reload. It takes two passes: the last upgrade
// can be followed only when all records know their next one.
void EntityDOManager::update(const ListContractsData& contracts) {
    for (auto& [name, record] : _byName) {
        record->upgradeDO = getByName(record->upgradeName);
        // The parent shares the tag and is one level lower: level 3 gets level 2, and the lowest
        // level gets null. The check for INT_MIN keeps the subtraction from overflowing.
        record->parentDO = record->level > INT_MIN ? getByTag(record->tag, record->level - 1) : nullptr;
        record->contracts.clear();
        for (const std::string& contractName : record->contractsNames) {
            // A name without a contract is dropped, so `contracts` may be shorter than
            // `contractsNames` and their indexes needn't match.
            if (const ContractData* const contract = contracts.getByName(contractName)) {
                record->contracts.push_back(contract);
            }
        }
        // Must follow the loop above, since the products are read from the contracts just linked.
        record->productNames = productsOf(*record, contracts);
    }
    for (auto& [name, record] : _byName) {
        std::set<const BuildingDO*> visited{record};  // the upgrades of a faulty configuration may form a ring
        const BuildingDO* last = record;
        // Stops at a record without an upgrade or at one already visited. In a ring A, B, C, A the
        // walk from A ends at C. A record that has no upgrade is its own last one, so the result
        // is never null.
        while (last->upgradeDO && visited.insert(last->upgradeDO).second) {
            last = last->upgradeDO;
        }
        record->lastUpgradeDO = last;
    }
}

std::vector<std::string> EntityDOManager::productsOf(const BuildingDO& producer,
                                                     const ListContractsData& contracts) const {
    constexpr std::string_view COWSHED = "cowshed";
    std::vector<std::string> products;
    for (const ContractData* const contract : producer.contracts) {
        products.push_back(contract->produceRewardItem.itemName);
    }
    // A cowshed without contracts of its own takes its products from the animals that name it as
    // parent, one from the first contract of each.
    if (products.empty() && producer.tag == COWSHED) {
        for (const BuildingDO* const animal : getAllWithParentID(COWSHED)) {
            // Goes by names and not by the animal's `contracts`, because `update` may not have
            // reached that animal yet.
            const auto& names = animal->contractsNames;
            if (const ContractData* const contract = names.empty() ? nullptr : contracts.getByName(names.front())) {
                products.push_back(contract->produceRewardItem.itemName);
            }
        }
    }
    return products;
}

const BuildingDO* EntityDOManager::getByTag(std::string_view tag, int level) const {
    return findFirst([&](const BuildingDO& each) { return each.level == level && each.tag == tag; });
}

const BuildingDO* EntityDOManager::getByTagAndType(std::string_view tag, std::string_view type) const {
    return findFirst([&](const BuildingDO& each) { return each.tag == tag && each.type == type; });
}

const BuildingDO* EntityDOManager::getParentBuildingByUpgradeDOName(std::string_view childName) const {
    // Reads the links, so it finds nothing before `update` has run.
    return findFirst([&](const BuildingDO& each) { return each.upgradeDO && each.upgradeDO->name == childName; });
}

const BuildingDO* EntityDOManager::getBuildingOfMaxLevel(std::string_view tag) const {
    const BuildingDO* highest = nullptr;
    for (const BuildingDO* const each : getAllBuildingsByTag(tag)) {
        // On equal levels the later record wins. The comparison starts at 0, so a tag with only
        // negative levels gives null.
        highest = each->level >= (highest ? highest->level : 0) ? each : highest;
    }
    return highest;
}

int EntityDOManager::getBuildingMaxLevel(std::string_view tag) const {
    const BuildingDO* const highest = getBuildingOfMaxLevel(tag);
    return highest ? highest->level : 0;
}

auto EntityDOManager::getAllWithType(std::string_view type) const -> Records {
    return filter([&](const BuildingDO& each) { return each.type == type; });
}

auto EntityDOManager::getAllBuildingsByTag(std::string_view tag) const -> Records {
    return filter([&](const BuildingDO& each) { return each.tag == tag; });
}

auto EntityDOManager::getAllWithParentID(std::string_view parentId) const -> Records {
    return filter([&](const BuildingDO& each) { return each.parentId() == parentId; });
}

auto EntityDOManager::getAllBuildingsByContracts(const std::vector<const ContractData*>& contracts) const -> Records {
    return filter([&](const BuildingDO& each) {
        return std::ranges::any_of(contracts, [&](const ContractData* contract) {
            // Compares names and not linked pointers, so it also works before `update`. The
            // contracts passed in are dereferenced and must not be null.
            return std::ranges::count(each.contractsNames, contract->name) > 0;
        });
    });
}

auto EntityDOManager::getAllBuildingsUnlockAtLevel(int farmLevel) const -> Records {
    constexpr std::string_view TYPES[] = {EntityType::TYPE_BUILDIG, EntityType::TYPE_RESOURCE,
                                          EntityType::TYPE_FACTORY};
    Records highest;
    for (const BuildingDO* const each : all()) {
        // Records without a tag are left out, since the result is grouped by tag.
        if (each->tag.empty() || std::ranges::count(TYPES, each->type) == 0 ||
            player::RewardManager::getRequirementQuantity(each->reward, FarmAction::CREATE,
                                                          player::RewardNames::FARM_LEVEL) != farmLevel) {
            continue;
        }
        // Keeps one record for each tag, in the order in which the tags first appear. If levels 1
        // and 2 of a tag both ask for farm level 5, only level 2 stays; on equal levels the first
        // one stays.
        const auto kept = std::ranges::find(highest, each->tag, &BuildingDO::tag);
        if (kept == highest.end()) {
            highest.push_back(each);
        } else if (each->level > (*kept)->level) {
            *kept = each;
        }
    }
    return highest;
}

int EntityDOManager::getGameplayBuildingLevel(const BuildingDO& buildingDO, std::optional<int> buildingLevel) const {
    // A construction site is shown as level 1, whatever its stored level.
    if (buildingDO.construct()) {
        return 1;
    }
    // With sites at levels 1 and 2, the building stored at level 3 is shown as 3 - 2 = 1. Without
    // sites nothing is taken off.
    int highestSite = 0;
    for (const BuildingDO* const each : getAllBuildingsByTag(buildingDO.tag)) {
        highestSite = each->construct() ? std::max(highestSite, each->level) : highestSite;
    }
    // A `buildingLevel` of -1 counts as not given, just like an empty one; the record's own level
    // is used then.
    const int level = buildingLevel.value_or(-1) != -1 ? *buildingLevel : buildingDO.level;
    // Subtracts as doubles, so that extreme levels can't overflow an int.
    return toInt(static_cast<double>(level) - highestSite);
}

std::string EntityDOManager::getUpgradeTitle(const BuildingDO& info, bool withNewLine) const {
    const int level = getGameplayBuildingLevel(info);
    if (info.type == EntityType::TYPE_RESOURCE || level == 1) {
        return T::text(info.title);
    }
    const T::Params shownLevel{std::to_string(level)};
    // A text of the record's own takes precedence, and `withNewLine` has no influence on it.
    if (const std::string& own = info.params.getParam("upTabTitle").asString(); !own.empty()) {
        return T::text(own, shownLevel);
    }
    return withNewLine ? T::text(info.title) + "\n" + T::domainText("builder", "common_lvl", shownLevel)
                       : T::domainText("builder", "title_lvl", {{T::text(info.title), std::to_string(level)}});
}

}  // namespace game::farm
