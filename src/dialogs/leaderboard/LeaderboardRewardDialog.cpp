#include "dialogs/leaderboard/LeaderboardRewardDialog.h"

#include "net/ApiConnector.h"
#include "platform/util/StringUtils.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/dialogs/openDialog.h"
#include "player/social/NetworkCodes.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/config/PlatformInfo.h"
#include "ui/elements/whenClicked.h"
#include "widgets/leaderboard/LeaderboardRewardItem.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::FirebaseEventSender;

const ClassInfo& LeaderboardRewardDialog::info() {
    using Self = LeaderboardRewardDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.LeaderboardRewardDialog")
            .bind(&Self::_tfPlace, "PopupCanvas.tfPlace.tfPlace")
            .bind(&Self::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&Self::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
            .bind(&Self::_buttonGet, "PopupCanvas.ButtonBuy")
            .bind(&Self::_buttonShare, "PopupCanvas.ButtonShare")
            .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&Self::_blockPlaces, "PopupCanvas.BlockPlaces")
            .bind(&Self::_blockRewards, "PopupCanvas.BlockRewards")
            .bind(&Self::_reward1, "PopupCanvas.BlockRewards.BoosterItem_1")
            .bind(&Self::_reward2, "PopupCanvas.BlockRewards.BoosterItem_2")
            .bind(&Self::_reward1Container, "PopupCanvas.BlockRewards.BoosterItem_1.ContainerBonusBooster")
            .bind(&Self::_reward2Container, "PopupCanvas.BlockRewards.BoosterItem_2.ContainerBonusBooster")
            .bind(&Self::_reward1Label, "PopupCanvas.BlockRewards.BoosterItem_1.tfBoosterCount")
            .bind(&Self::_reward2Label, "PopupCanvas.BlockRewards.BoosterItem_2.tfBoosterCount")
            .bind(&Self::_plus, "PopupCanvas.BlockRewards.IconPlus");
    return info;
}

void LeaderboardRewardDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupTopReward"});
}

void LeaderboardRewardDialog::dispose() {
    _claiming.release();
    _panelsFrozen.release();
    DialogWindowScenery::dispose();
}

void LeaderboardRewardDialog::initialize() {
    const auto text = [](std::string_view id) { return services::T::domainText("leaderboardRewardDialog", id); };
    const bool isReward = request().reward;
    const std::string place = std::to_string(request().data->need);
    std::string description = isReward            ? "txtDescriptionReward"
                              : request().friends ? "txtDescriptionFriends"
                                                  : "txtDescriptionBack";
    description += request().data->need == 1 ? "First" : "";
    _tfPlace->setText(place);
    _tfTitle->setText(text("txtTitle"));
    _tfDescr->setText(StringUtils::replaceAll(text(description), "{{place}}", place));
    _buttonGet->setLabel(text(isReward ? "get" : "continue"));
    _blockPlaces->setVisible(!isReward);
    _blockRewards->setVisible(isReward);
    if (isReward) {
        showRewardSlots();
        _buttonShare->setButtonForOffline(_buttonGet, nullptr);
    } else {
        _buttonShare->removeFromParent();  // merely hidden, it would come back at the next login
    }
    ui::whenClicked(this, _buttonGet, [this] { onGetClick(/*shares=*/false); });
    ui::whenClicked(this, _buttonShare, [this] { onGetClick(/*shares=*/true); });
    ui::whenClicked(this, _buttonClose, [this] { onCloseClick(); });
    context::AppContext::get<services::SoundManager>().playSound("leaderboard");
}

void LeaderboardRewardDialog::showRewardSlots() {
    using widgets::LeaderboardRewardItem;
    const player::Rewards& rewards = request().data->rewards;
    if (!rewards.empty()) {
        LeaderboardRewardItem::setReward(*this, _reward1Container, _reward1Label, rewards[0]);
    }
    if (rewards.size() > 1) {
        LeaderboardRewardItem::setReward(*this, _reward2Container, _reward2Label, rewards[1]);
        return;
    }
    _reward2->setVisible(false);
    _plus->setVisible(false);
    _reward1->setX((_reward1->x() + _reward2->x()) / 2);
}

/// On the network "OK" the post comes before the claim; elsewhere it comes after the rewards have flown.
void LeaderboardRewardDialog::onGetClick(bool shares) {
    if (std::exchange(_isBusy, true)) {
        return;
    }
    _isMakePosting = shares;
    _makeClaimRewardAfterSocialPost = shares && shell::PlatformInfo::getSocialPlatform() == player::NetworkCodes::OK;
    if (!request().reward || _makeClaimRewardAfterSocialPost) {
        closeShare();
    } else {
        claimReward();
    }
}

/// Closing claims the reward too, unless that can't work: the server then keeps it for later.
void LeaderboardRewardDialog::onCloseClick() {
    if (!_isBusy && (_claimFailed || !net::ApiConnector::getInstance().online())) {
        close();
    } else {
        onGetClick(/*shares=*/false);
    }
}

/// The reply belongs to the user, who gets the reward even if the dialog has been closed meanwhile.
void LeaderboardRewardDialog::claimReward() {
    const Ref<player::LeaderBoardTaskData> task = request().data;
    const auto onReply = [task, weakDialog = Weak<LeaderboardRewardDialog>(refTo(this))](const Value& reply) {
        const Ref<LeaderboardRewardDialog> dialog = weakDialog.lock();
        const bool isShown = dialog && !dialog->closed() && !dialog->disposed();
        task->rewarded = reply.isMap() && !reply.has("error");
        if (!task->rewarded) {
            if (isShown) {
                dialog->onClaimFailed();
            }
            return;
        }
        FirebaseEventSender::leaderboardReward(task->need);
        FirebaseEventSender::trackRewards("leaderboard", task->rewards);
        if (isShown) {
            dialog->_panelsFrozen = shell::Repository::getInstance()->freezePanels();
        }
        player::User::instance().updateData(reply["response"]);
        if (isShown) {
            dialog->showRewards();
        }
    };
    _claiming = player::holdWaitScreen();
    net::ApiConnector::getInstance().call(player::Methods::makeClaimTaskReward(task->id),
                                          net::ReplyCallback::closure(&player::M3User::instance(), onReply));
}

void LeaderboardRewardDialog::onClaimFailed() {
    _claiming.release();
    _claimFailed = true;
    _isBusy = false;
    _buttonShare->withdraw();
}

/// Rewards beyond the two slots start from the second.
void LeaderboardRewardDialog::showRewards() {
    _claiming.release();
    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::Reward& reward : request().data->rewards) {
        flights.push_back({reward.name, reward.count, refTo(flights.empty() ? _reward1Container : _reward2Container)});
    }
    widgets::RewardEffectsLayer::getInstance().showRewards(
        flights, {.onComplete = {this, &LeaderboardRewardDialog::closeShare}});
}

/// Posts if the player has asked for that, and otherwise closes.
void LeaderboardRewardDialog::closeShare() {
    _panelsFrozen.release();
    if (!std::exchange(_isMakePosting, false) || closed()) {
        close();
        return;
    }
    _post.post(player::Postings::getLeaderboardRewardPosting(request().reward, request().friends,
                                                             std::to_string(request().data->need)),
               "post_ldrboard", {this, &LeaderboardRewardDialog::onPosting});
}

void LeaderboardRewardDialog::onPosting(bool published) {
    if (published) {
        FirebaseEventSender::postScore(player::M3User::instance().findLastLevel(), currentTemplate()->name());
    }
    if (std::exchange(_makeClaimRewardAfterSocialPost, false)) {
        claimReward();
    } else {
        close();
    }
}

}  // namespace game::dialogs
