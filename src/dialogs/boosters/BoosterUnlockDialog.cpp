/*
 * Fills a dialog about a free booster from the window's parameters and reports the gift to
 * analytics as it opens. The get button, the close button and escape all just close it; nothing
 * here adds the booster to the player's stock. The share button starts a wall post instead, and
 * the dialog then closes from the callback of that post, whether or not it was published.
 */
#include "dialogs/boosters/BoosterUnlockDialog.h"

#include "dialogs/boosters/showLargeBoosterIcon.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/social/posts/Postings.h"
#include "player/user/M3User.h"
#include "services/text/T.h"

namespace game::dialogs {

using display::Event;
using player::Analytics;
using player::BOOSTERS_UNLOCK_DIALOG;
using services::T;

const ClassInfo& BoosterUnlockDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<BoosterUnlockDialog, DialogWindowScenery>("dialogs.BoosterUnlockDialog")
            .bind(&BoosterUnlockDialog::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&BoosterUnlockDialog::_buttonGet, "PopupCanvas.ButtonGet")
            .bind(&BoosterUnlockDialog::_buttonShare, "PopupCanvas.ButtonShare")
            .bind(&BoosterUnlockDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&BoosterUnlockDialog::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
            .bind(&BoosterUnlockDialog::_tfBonus, "PopupCanvas.tfBonus.tfBonus")
            .bind(&BoosterUnlockDialog::_containerBoosterImage, "PopupCanvas.ContainerBoosterImage");
    return info;
}

void BoosterUnlockDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "BoostersUnlockDialog";
    setTemplates({.socialLandscape = "PopupBoosterUnlock"});
}

void BoosterUnlockDialog::initialize() {
    constexpr const char* TEXTS = "boostersUnlockDialog";
    const player::BoosterUnlockWindowParams& gift = params(BOOSTERS_UNLOCK_DIALOG);
    _buttonGet->addEventListener(Event::TRIGGERED, {this, &BoosterUnlockDialog::closeClick});
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &BoosterUnlockDialog::closeClick});
    _buttonShare->addEventListener(Event::TRIGGERED, {this, &BoosterUnlockDialog::onShareClick});
    _buttonShare->setButtonForOffline(_buttonGet, nullptr);
    _buttonShare->keepButtonForOffline();

    showLargeBoosterIcon(*this, *_containerBoosterImage, gift.boosterName);
    _tfTitle->setText(T::domainText(TEXTS, "txtTitle"));
    // The booster's name is part of the text keys: "wand" needs both "txtLabel_wand" and
    // "txtFree_wand", so a new booster needs two new texts.
    _tfDescr->setText(T::domainText(TEXTS, "txtLabel_" + gift.boosterName));
    _tfBonus->setText(T::domainText(TEXTS, "txtFree_" + gift.boosterName, {{std::to_string(gift.count)}}));
    _buttonGet->setLabel(T::domainText(TEXTS, "btnShare"));
    // Sent on opening and not on a tap, so the gift is counted however the dialog is closed. The
    // value is the number of boosters given.
    Analytics::trackDesign(player::CategoryBooster::boostFreeGift(gift.boosterName), gift.count,
                           player::M3Analytics::areaLevel(player::M3User::instance().findLastLevel()));
}

bool BoosterUnlockDialog::onEscapeButtonClicked() {
    close();
    return true;
}

void BoosterUnlockDialog::onShareClick(Event& /*event*/) {
    player::CategoryInterface::buttonClickDialog("btnShare");
    // Counted on the tap, while "Success" is counted only after publishing; comparing the two
    // shows how many posts were given up.
    Analytics::trackDesign("Viral:BoostUnlock:Proposed", 1);
    // The dialog stays open while the post is under way, and onPostingEnded() closes it.
    _post.post(player::Postings::getBoostersUnlockPosting(params(BOOSTERS_UNLOCK_DIALOG).boosterName), "post_unlockB",
               {this, &BoosterUnlockDialog::onPostingEnded});
}

void BoosterUnlockDialog::onPostingEnded(bool published) {
    // A post that wasn't published skips both reports but closes the dialog all the same.
    if (published) {
        Analytics::trackDesign("Viral:BoostUnlock:Success", 1);
        player::FirebaseEventSender::postScore(player::M3User::instance().findLastLevel(), currentTemplate()->name());
    }
    close();
}

}  // namespace game::dialogs
