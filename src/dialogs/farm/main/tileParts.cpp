#include "dialogs/farm/main/tileParts.h"

#include <algorithm>

#include "farm/model/config/BuildingDO.h"
#include "player/rewards/Reward.h"
#include "player/time/TimeUtil.h"

namespace game::dialogs {

void showCreateCosts(const player::RewardData& reward, RequirementCoinsTile& money, RequirementStarsButton& stars) {
    for (const player::RewardItem& item : reward.items(farm::FarmAction::CREATE)) {
        if (item.q < 0 && item.itemName == player::RewardNames::FARM_STARS) {
            stars.setCount(-item.q);
        } else if (item.q < 0 && item.itemName == player::RewardNames::FARM_MONEY) {
            money.setCount(-item.q);
        }
    }
}

void JobTimer::show(int secondsLeft, int stageLength, bool animate) {
    setTfText("tfTimer", player::TimeUtil::formatHMS(secondsLeft));
    setProgress(stageLength > 0 ? std::max(0.0, 1 - static_cast<double>(secondsLeft) / stageLength) : 1, animate);
}

}  // namespace game::dialogs
