#include "widgets/rewards/rewardMessage.h"

#include "farm/model/config/FarmGameConfig.h"
#include "platform/util/StringUtils.h"
#include "services/text/T.h"

namespace game::widgets {

using player::RewardNames;
using services::T;

std::string rewardMessage(const player::RewardAnimationData& reward) {
    if (reward.name == RewardNames::UNLIMITED_LIVES) {
        return {};
    }
    const std::string amount = (reward.negative ? "-" : "+") + std::to_string(reward.count);
    if (reward.name == RewardNames::COINS || reward.name == "coin_one") {
        return StringUtils::replaceAll(T::text("bill_coins_title"), "{{coins}}", amount);
    }
    std::string titleId = reward.name + "_title";
    if (!T::existsId(titleId)) {
        const farm::BuildingDO* const farmItem = farm::FarmGameConfig::instance().buildingInfo.getByName(reward.name);
        titleId = farmItem ? farmItem->title : reward.name;
    }
    return amount + " " + T::text(titleId);
}

}  // namespace game::widgets
