/*
 * Turns one reward into a short signed line of text: the amount before a counted noun where the
 * texts have one, or else after a title, as in "title: +4".
 */
#include "widgets/rewards/rewardMessage.h"

#include "farm/model/config/FarmGameConfig.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"

namespace game::widgets {

using player::RewardNames;
using services::T;

namespace {

/// "+1 star" and "+3 stars"; empty for what isn't counted in pieces.
std::string countedName(const std::string& name, int count) {
    // Only the "_one" text is checked for, so a name that has it needs its "_few" and "_many"
    // texts too.
    const std::string one = name + "_one";
    const std::string few = name + "_few";
    const std::string many = name + "_many";
    return T::existsId(one) ? T::text(player::TimeUtil::choosePluralKey(count, {one, few, many})) : "";
}

}  // namespace

std::string rewardMessage(const RewardAnimationData& reward) {
    if (reward.name == RewardNames::UNLIMITED_LIVES) {
        return {};
    }
    const std::string amount = (reward.negative ? "-" : "+") + std::to_string(reward.count);
    // Both names share the stem "coin"; left as it is, "coin_one" would be looked up as
    // "coin_one_one".
    const bool isCoin = reward.name == RewardNames::COINS || reward.name == "coin_one";
    if (const std::string name = countedName(isCoin ? "coin" : reward.name, reward.count); !name.empty()) {
        return amount + " " + name;
    }
    std::string titleId = reward.name + "_title";
    if (!T::existsId(titleId)) {
        // Without a title text of its own, the reward may be a farm building; if it isn't, its
        // bare name serves as the text id.
        const farm::BuildingDO* const farmItem = farm::FarmGameConfig::instance().buildingInfo.getByName(reward.name);
        titleId = farmItem ? farmItem->title : reward.name;
    }
    return T::text(titleId) + ": " + amount;
}

}  // namespace game::widgets
