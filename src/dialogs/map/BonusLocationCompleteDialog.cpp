/*
 * Shows the rewards of a bonus location and flies them at most once. The buttons lead to
 * takeRewards with a delegate for what follows the flight: closing at once, or posting first and
 * closing when the post has ended. Escape skips the flight. The ways out meet in onCloseClick,
 * which closes the dialog and runs the caller's callback a single time.
 */
#include "dialogs/map/BonusLocationCompleteDialog.h"

#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::FirebaseEventSender;

const ClassInfo& BonusLocationCompleteDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<BonusLocationCompleteDialog, NoticeDialog>("dialogs.BonusLocationCompleteDialog")
            .bind(&BonusLocationCompleteDialog::_buttonShare, "PopupCanvas.ButtonShare");
    return info;
}

void BonusLocationCompleteDialog::initialize() {
    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfSaleDescr.tfSaleDescr", "txtLabel");
    translate("tfSaleDescrSecond.tfSaleDescrSecond", "txtDeal");
    wireButton("ButtonClose", {}, {this, &BonusLocationCompleteDialog::onOkClick});
    wireButton("ButtonOk", "btnGet", {this, &BonusLocationCompleteDialog::onOkClick});
    wireButton("ButtonShare", {}, {this, &BonusLocationCompleteDialog::onShareClick});
    _buttonShare->setButtonForOffline(&part<ui::UIButton>("ButtonOk"), nullptr);

    const player::Rewards& rewards = player::M3User::instance().bonusRewards();
    _rewards.show<widgets::ItemCountWithBack>(part<DisplayObjectContainer>("ContainerSaleItems"), rewards,
                                              {.maxWidth = 640});
    // The rewards are reported as the dialog opens, so they are counted even if the player leaves
    // with Escape and no flight is shown.
    FirebaseEventSender::bonusLocationReward(locationId());
    FirebaseEventSender::trackRewards("bonusReward", rewards);
}

// The first button tapped decides what follows. If ButtonShare is tapped while the flight from
// ButtonOk is under way, _isTaken is already true, its delegate is dropped, and nothing is posted.
void BonusLocationCompleteDialog::takeRewards(Delegate<void()> afterwards) {
    if (!std::exchange(_isTaken, true)) {
        widgets::RewardEffectsLayer::getInstance().showRewards(
            _rewards.flights(), {.panelsUpdated = true, .onComplete = std::move(afterwards)});
        player::User::instance().updateUserIfNeed();
    }
}

void BonusLocationCompleteDialog::post() {
    // Escape can close the dialog while the rewards are still flying, and the end of the flight
    // must not start a post then.
    if (!closed()) {
        _post.post(player::Postings::getBonusLocationCompletePosting(), "post_reward",
                   {this, &BonusLocationCompleteDialog::onPostingEnded});
    }
}

void BonusLocationCompleteDialog::onPostingEnded(bool published) {
    if (published) {
        player::Analytics::trackDesign("Viral:earnReward:Success", 1, player::M3Analytics::areaLocation(locationId()));
        FirebaseEventSender::postScore(player::M3User::instance().findLastLevel(), "PopupBonusLocComplete");
    }
    onCloseClick();
}

void BonusLocationCompleteDialog::onCloseClick() {
    // Escape, the end of the flight and the end of a post can each arrive here. Only the first
    // finds the dialog open, so the callback can't run twice.
    if (!closed()) {
        close();
        params(player::BONUS_LOCATION_COMPLETE_DIALOG).callback();
    }
}

bool BonusLocationCompleteDialog::onEscapeButtonClicked() {
    onCloseClick();
    return true;
}

}  // namespace game::dialogs
