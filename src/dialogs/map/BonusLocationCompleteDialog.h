/*
 * Declares a reward dialog whose buttons differ only in the delegate that they have takeRewards
 * run after the flight. The location and the final callback come from the params for
 * BONUS_LOCATION_COMPLETE_DIALOG.
 */
#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/dialogs/mapDialogs.h"
#include "widgets/rewards/RewardRow.h"
#include "widgets/social/UIButtonSocialNetShare.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// Hands out the rewards of a finished bonus location. Every button flies them to the panels; Back only closes.
class BonusLocationCompleteDialog : public NoticeDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BonusLocationCompleteDialog() : NoticeDialog("PopupBonusLocComplete", "bonusLocCompleteDialog") {}

    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    int locationId() const { return params(player::BONUS_LOCATION_COMPLETE_DIALOG).location->location; }
    void onOkClick() { takeRewards({this, &BonusLocationCompleteDialog::onCloseClick}); }
    // The post waits for the flight to end, and the dialog stays open until the post has ended
    // too.
    void onShareClick() { takeRewards({this, &BonusLocationCompleteDialog::post}); }
    void takeRewards(Delegate<void()> afterwards);
    void post();
    void onPostingEnded(bool published);
    void onCloseClick();

    widgets::UIButtonSocialNetShare* _buttonShare = nullptr;
    widgets::RewardRow _rewards;
    widgets::WallPost _post;
    // Set by the first button tapped and not reset, so a dialog flies its rewards once at most.
    bool _isTaken = false;
};

}  // namespace game::dialogs
