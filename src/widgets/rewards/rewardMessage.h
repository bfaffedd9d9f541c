#pragma once

#include <string>

#include "widgets/rewards/RewardAnimationData.h"

namespace game::widgets {

/// The text that floats up where a reward starts to fly: "+50 coins", "-4 Wheat". Empty for unlimited lives.
std::string rewardMessage(const RewardAnimationData& reward);

}  // namespace game::widgets
