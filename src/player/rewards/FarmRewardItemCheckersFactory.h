#pragma once

#include "player/rewards/RewardItemCheckersFactory.h"

namespace game::player {

/// The reward items of the farm: its currencies, level, storage, resources, collection items, effects and lootboxes.
/// It also gives "coins" and the other fields of the base user their type, without which a drop of coins is not
/// applied.
class FarmRewardItemCheckersFactory : public IRewardItemCheckersModule {
public:
    static bool isResourceField(std::string_view fieldName);
    static bool isCollectionItemField(std::string_view fieldName);

    std::optional<RewardItemChecker> getChecker(std::string_view rewardItemName) const override;
    std::optional<RewardItemType> getRewardItemType(std::string_view rewardItemName) const override;
    const RewardData* getItemRewardData(std::string_view rewardItemName) const override;
};

}  // namespace game::player
