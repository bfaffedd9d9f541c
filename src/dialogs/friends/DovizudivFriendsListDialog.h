/*
 * Holds the state of one reward claim, from the click to the effects, together with the list rules
 * that the base class asks for.
 */
#pragma once

#include "dialogs/friends/FriendsListDialog.h"
#include "player/rewards/Reward.h"
#include "widgets/boosters/StartBoosterTile.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// Invites friends who don't play the game. Its panel shows, and hands out, the reward for friends who have joined.
class DovizudivFriendsListDialog : public FriendsListDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivFriendsListDialog() : FriendsListDialog("inviteFriendsDialog", "MainBgPopup.tfSearchInput") {}

private:
    void initialize() override;
    // A friend who already plays is listed only if the opener has preselected them.
    bool isListed(const shell::SocialUser& user) const override { return !user.inGame || isUserInSelected(user); }
    float columnGap() const override { return 10; }

    void updateRewardsPanel();
    void onGetRewardClick();
    void onRewardClaimed(const Value& reply);
    void onPosted(bool /*published*/) { showRewards(); }
    void showRewards();

    // Filled by updateRewardsPanel() when there is a task, and read by showRewards().
    player::Reward _reward;
    // True from the click until a failed reply; a success in an open dialog leaves it true.
    bool _isClaiming = false;
    Hold _claimWaitScreen;
    widgets::WallPost _wallPost;

    ui::UIElement* _blockInProgress = nullptr;
    ui::UIElement* _blockCompleted = nullptr;
    widgets::StartBoosterTile* _btnReward = nullptr;
    widgets::StartBoosterTile* _btnCompleteReward = nullptr;
    ui::UICheckBox* _chkSharePost = nullptr;
};

}  // namespace game::dialogs
