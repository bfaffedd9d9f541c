/*
 * Runs the reward panel that sits on the base class's friend picker. The quest's first unrewarded
 * task decides which of two blocks shows. A click on the get button claims the reward from the
 * server, and the reply then leads to a new try, to a wall post and then the reward effects, or
 * straight to the effects. When the effects end, the dialog closes.
 */
#include "dialogs/friends/DovizudivFriendsListDialog.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "player/commands/Methods.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/quests/InviteInstallQuest.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "widgets/rewards/RewardEffectsLayer.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

const ClassInfo& DovizudivFriendsListDialog::info() {
    using Self = DovizudivFriendsListDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, FriendsListDialog>("dialogs.DovizudivFriendsListDialog")
            .bind(&Self::_blockInProgress, "PopupCanvas.RewardPanel.BlockCollectReward")
            .bind(&Self::_blockCompleted, "PopupCanvas.RewardPanel.BlockGrabReward")
            .bind(&Self::_btnReward, "PopupCanvas.RewardPanel.BlockCollectReward.LevelBoosterButton")
            .bind(&Self::_btnCompleteReward, "PopupCanvas.RewardPanel.BlockGrabReward.LevelBoosterButton")
            .bind(&Self::_chkSharePost, "PopupCanvas.RewardPanel.BlockGrabReward.ChckboxSocialShare");
    return info;
}

void DovizudivFriendsListDialog::initialize() {
    FriendsListDialog::initialize();
    _blockCompleted->setTfText("tfDescr", text("txtDescriptionCompleted"));
    _blockCompleted->setTfText("tfShare", text("share"));
    wireButton("RewardPanel.BlockGrabReward.ButtonGet", "get", {this, &DovizudivFriendsListDialog::onGetRewardClick});
    _blockInProgress->setTfText("StepInviteBack_1.tfFirst", "1");
    _blockInProgress->setTfText("StepInviteBack_2.tfSecond", "2");
    _blockInProgress->setTfText("StepInviteBack_3.tfSecond", "3");
    updateRewardsPanel();
}

// Without a quest, a reward or an unrewarded task, the task is null; the in-progress block then
// shows the text for no reward and hides its tile.
void DovizudivFriendsListDialog::updateRewardsPanel() {
    const Ref<player::InviteInstallQuest>& quest = player::M3User::instance().inviteInstallQuest();
    // The rewards are tested here because rewards().front() below needs at least one.
    const player::InviteInstallFriendTask* const task =
        quest && !quest->rewards().empty() ? quest->getFirstUnrewardedTask() : nullptr;
    const bool isCompleted = task && task->completed;
    _blockCompleted->setVisible(isCompleted);
    _blockInProgress->setVisible(!isCompleted);
    _blockInProgress->setTfText("tfDescr", text(task ? "txtDescription" : "txtDescriptionNoReward"));
    _btnReward->setVisible(task != nullptr);
    // With two friends joined, Avatar_1 and Avatar_2 show and Avatar_3 is hidden.
    for (size_t index = 0; index < 3; ++index) {
        const std::string path = fmt::format("Avatar_{}", index + 1);
        const bool hasJoined = task && index < task->invitedFriends.size();
        _blockInProgress->getElement(path)->setVisible(hasJoined);
        if (hasJoined) {
            const Ref<shell::SocialUser> user =
                player::UserRepository::getInstance().findUser(task->invitedFriends[index]);
            _blockInProgress->getContainer(path + ".ContainerAvatar")
                ->addChild(make<widgets::AvatarLoader>(user ? user->photo : "", 100.0F, 100.0F));
        }
    }
    if (task) {
        // Kept for showRewards(), which needs it once the server has replied.
        _reward = quest->rewards().front();
        (isCompleted ? _btnCompleteReward : _btnReward)->updateAsInviteReward(_reward);
    }
}

void DovizudivFriendsListDialog::onGetRewardClick() {
    // The exchange sets the flag and tests its old value in one step, so a second click during a
    // claim does nothing.
    if (!std::exchange(_isClaiming, true)) {
        _claimWaitScreen = player::holdWaitScreen();
        net::ApiConnector::getInstance().call(player::Methods::makeClaimReward("invite_install"),
                                              {this, &DovizudivFriendsListDialog::onRewardClaimed});
    }
}

void DovizudivFriendsListDialog::onRewardClaimed(const Value& reply) {
    _claimWaitScreen.release();
    if (!reply.has("response") || closed()) {
        // Must be cleared before showIfOffline(), whose retry goes through onGetRewardClick()
        // again and would stop at the flag. After a success it stays set, so this dialog doesn't
        // claim twice.
        _isClaiming = false;
        if (!closed()) {
            player::ConnectDialog::showIfOffline({this, &DovizudivFriendsListDialog::onGetRewardClick});
        }
    } else if (_chkSharePost->checked()) {
        // onPosted() ignores the outcome, so the effects follow even when nothing was published.
        _wallPost.post(player::Postings::getFriendsIviteRewardPosting(), "post_reward",
                       {this, &DovizudivFriendsListDialog::onPosted});
    } else {
        showRewards();
    }
}

void DovizudivFriendsListDialog::showRewards() {
    // A wall post can end after the dialog has closed, and then there is nothing left to animate
    // from.
    if (!closed()) {
        widgets::RewardEffectsLayer::getInstance().showRewards(
            {{_reward.name, _reward.count, refTo(_btnCompleteReward->getElement("ContainerImage"))}},
            {.onComplete = {this, &FriendsListDialog::close}});
    }
}

}  // namespace game::dialogs
