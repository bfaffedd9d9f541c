// The orders of the farm's lists, for quickSort(). The items may be pointers or Refs; contracts, drops and perks are
// values.
#pragma once

#include <string>
#include <string_view>

#include "farm/field/objects/BuilderObjectBase.h"
#include "farm/model/config/ContractData.h"
#include "farm/model/user/Collection.h"
#include "platform/base/SortBy.h"
#include "player/rewards/RewardResult.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

/// A sort key that orders names as a dictionary does: punctuation, digits, then letters. Case only breaks ties, with
/// the lower one first.
std::string dictionaryKey(std::string_view name);
/// The farm level that the reward's action "create" asks for; 0 for none.
int requiredFarmLevel(const player::RewardData& reward);
/// How much a task asks for the player's attention.
int getTaskSortScore(const player::UserTask& task);

/// BuildingDOs.
inline constexpr auto BuildingByNameSorter = by([](const auto& info) { return dictionaryKey(info->name); });

/// Buildings that have a next level: those being upgraded, those that can be, then by the farm level that they wait
/// for.
inline constexpr auto BuildingsUpgradeSorter = by(
    descending(&BuilderObjectBase::isUpgrading), &BuilderObjectBase::timeRemain,
    descending(&BuilderObjectBase::canUpgrade),
    [](const auto& building) { return requiredFarmLevel(building->info().upgradeDO->reward); },
    [](const auto& building) { return building->info().level; });

inline constexpr auto CollectionsCollectSorter =
    by(descending(&Collection::availableComplete), descending(&Collection::upgraded),
       descending(&Collection::newCollection),
       descending([](const auto& collection) { return collection->totalCount() - collection->missingCount(); }),
       descending([](const auto& collection) { return collection->collectionData.params.sort(); }));

inline constexpr auto ContractByTimeSorter = by(&Contract::endTime);

/// Records with a RewardResult `reward`: the rarest first.
inline constexpr auto LootboxRewardSorter = by([](const auto& drop) { return drop.reward.chance; });

/// ContractDatas.
inline constexpr auto PlantContractSorter = by([](const auto& contract) { return requiredFarmLevel(contract->reward); },
                                               [](const auto& contract) { return dictionaryKey(contract->name); });

inline constexpr auto RewardResultSorter = by(&player::RewardResult::quantity);

inline constexpr auto TaskSorter = by(descending([](const auto& task) { return getTaskSortScore(*task); }));

/// Records with the pointers `data`, a FarmEffectDO, and `info`, which is null unless the player owns the perk.
inline constexpr auto UsePerkSorter = by(descending([](const auto& perk) { return perk.data->params.m3Used(); }),
                                         descending([](const auto& perk) { return perk.info != nullptr; }),
                                         descending([](const auto& perk) { return perk.data->params.sortPerk(); }));

}  // namespace game::farm
