#pragma once

#include "player/rewards/RewardManager.h"

namespace game::player {

/// Whether the dropped item is stored with the farm, and not in the user record.
inline bool isFarmItem(const RewardResult& result) {
    const RewardItemType type = RewardManager::getInstance().getRewardItemType(result.itemName);
    return type != RewardItemType::BaseUser && type != RewardItemType::M3User;
}

}  // namespace game::player
