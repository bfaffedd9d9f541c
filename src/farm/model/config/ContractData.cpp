/*
 * Builds a contract from its JSON record, works out the one item that stands for its yield, and
 * finds contracts by the items they grant. The title and amount shown to the player rest on that
 * item, which is picked once at construction. Stage length and boost reward are instead resolved
 * on each call, through the current user and the shared configuration.
 */
#include "farm/model/config/ContractData.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"

namespace game::farm {

using player::RewardAction;
using player::RewardNames;

ContractData::ContractData(const Value& data)
    : id(data["id"].asInt()),
      name(textOf(data["name"])),
      title(data["title"].asString()),
      descr(data["descr"].asString()),
      icon(data["icon"].asString()),
      category(data["category"].asInt()),
      stageLength(data["stageLength"].asInt()),
      effects(textsOf(data["effects"])),
      reward(player::mapEntry(data, "reward")),
      params(player::mapEntry(data, "params")) {
    static const std::string SKIP_REWARD_NAMES[] = {RewardNames::XP};
    // Runs in the body because it reads the finished `reward`. A yield of XP x10 and wheat x3
    // gives wheat x3; without a "finish" action the item keeps its default.
    if (const RewardAction* const yield = reward.getActionNyName(RewardAction::FINISH)) {
        produceRewardItem = yield->getFirstReward(RewardAction::Filter::Gains, SKIP_REWARD_NAMES);
    }
}

int ContractData::getStageLengthWEffects() const {
    return FarmUser::instance().effectsManager().getResultTime(effects, stageLength);
}

const player::RewardData& ContractData::boostReward() const {
    return FarmGameConfig::instance().boostRewardOr(reward);
}

std::string ContractData::titleWithCount() const {
    // The quantity of unlimited lives is a duration in seconds, so it is written as a time and not
    // as "x3600".
    return services::T::text(title) + (produceRewardItem.itemName == RewardNames::UNLIMITED_LIVES
                                           ? " " + player::TimeUtil::secondToString(produceCount(), true, true)
                                           : " x" + std::to_string(produceCount()));
}

auto ListContractsData::getAllByRewardItemName(std::string_view action, std::string_view itemName, int limit) const
    -> Records {
    Records producers = filter(
        [&](const ContractData& each) { return player::RewardManager::existReward(each.reward, action, itemName); });
    // The cut comes after the full search and keeps the front: five matches with a limit of 2
    // leave the first two. Zero or a negative limit keeps all.
    if (limit > 0 && std::ssize(producers) > limit) {
        producers.resize(static_cast<size_t>(limit));
    }
    return producers;
}

const ContractData* ListContractsData::getByRewardItemName(std::string_view action, std::string_view itemName) const {
    const Records producers = getAllByRewardItemName(action, itemName, 1);
    return producers.empty() ? nullptr : producers.front();
}

}  // namespace game::farm
