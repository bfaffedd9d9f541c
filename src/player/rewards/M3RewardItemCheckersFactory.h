#pragma once

#include "player/rewards/RewardItemCheckersFactory.h"

namespace game::player {

/// The reward items of match-3 play: boosters, lives and the level reached.
class M3RewardItemCheckersFactory : public IRewardItemCheckersModule {
public:
    std::optional<RewardItemChecker> getChecker(std::string_view rewardItemName) const override;
    std::optional<RewardItemType> getRewardItemType(std::string_view rewardItemName) const override;
};

}  // namespace game::player
