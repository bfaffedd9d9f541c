/*
 * Shows what a place in the leaderboard earns: a line of text with the place in it, and up to two
 * rewards. onUIInitialized() fills the bound fields from the task, using setReward() for each
 * reward.
 */
#include "widgets/leaderboard/LeaderboardRewardItem.h"

#include "platform/util/StringUtils.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::widgets {

using player::RewardNames;

const ClassInfo& LeaderboardRewardItem::info() {
    static const ClassInfo info =
        ClassInfo::of<LeaderboardRewardItem, UIScrollableItem>("widgets.LeaderboardRewardItem")
            .bind(&LeaderboardRewardItem::_tfText, "tfText")
            .bind(&LeaderboardRewardItem::_tfCount1, "tfCount_1")
            .bind(&LeaderboardRewardItem::_tfCount2, "tfCount_2")
            .bind(&LeaderboardRewardItem::_container1, "ContainerImage_1")
            .bind(&LeaderboardRewardItem::_container2, "ContainerImage_2")
            .bind(&LeaderboardRewardItem::_iconPlus, "IconPlus", ClassInfo::Need::Optional);
    return info;
}

void LeaderboardRewardItem::construct() {
    UIScrollableItem::construct();
    build("leaderBoardItemReward");
}

void LeaderboardRewardItem::onUIInitialized() {
    _tfText->setText(StringUtils::replaceAll(services::T::domainText("leaderboardDialog", "txtReward"), "{{place}}",
                                             std::to_string(_questTask.need)));
    const player::Rewards& rewards = _questTask.rewards;
    // A task may carry fewer than two rewards. An empty list fills neither slot, one reward leaves
    // the second slot and hides the plus, and those after the second aren't shown.
    if (!rewards.empty()) {
        setReward(*this, _container1, _tfCount1, rewards[0]);
    }
    if (rewards.size() > 1) {
        setReward(*this, _container2, _tfCount2, rewards[1]);
    }
    setVisibleIfPresent(_iconPlus, rewards.size() > 1);
}

// Works on the owner and the fields it is given, so other widgets can use it too. The amount
// depends on the reward: 500 coins read "500", three of another good read "x3", and for unlimited
// lives the count is in seconds and is written as a time.
void LeaderboardRewardItem::setReward(UIElement& owner, DisplayObjectContainer* container,
                                      display::TextField* textField, const player::Reward& reward) {
    const bool isCoins = reward.name == RewardNames::COINS;
    owner.updateIcon(ui::IRewardsIconHelper::getInstance().getIcon(isCoins ? "coin_one" : reward.name), container,
                     {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
    textField->setText(reward.name == RewardNames::UNLIMITED_LIVES
                           ? player::TimeUtil::secondToStringShort(reward.count)
                           : (isCoins ? "" : "x") + std::to_string(reward.count));
}

}  // namespace game::widgets
