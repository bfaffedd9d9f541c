#pragma once

#include "player/dialogs/rewardDialogs.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "widgets/social/UIButtonSocialNetShare.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// Tells of a place in the leaderboard quest: either that the player has passed it, or that its reward is due. Each
/// button claims a reward that is due; the share button also posts about it.
class LeaderboardRewardDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;

protected:
    void initialize() override;

private:
    const player::LeaderboardRewardDialogParams& request() const { return params(player::LEADERBOARD_REWARD_DIALOG); }

    void showRewardSlots();
    void onGetClick(bool shares);
    void onCloseClick();
    void claimReward();
    void onClaimFailed();
    void showRewards();
    void closeShare();
    void onPosting(bool published);

    display::TextField* _tfPlace = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    ui::UIButton* _buttonGet = nullptr;
    widgets::UIButtonSocialNetShare* _buttonShare = nullptr;
    ui::UIButton* _buttonClose = nullptr;
    DisplayObject* _blockPlaces = nullptr;
    DisplayObject* _blockRewards = nullptr;
    DisplayObject* _reward1 = nullptr;
    DisplayObject* _reward2 = nullptr;
    DisplayObjectContainer* _reward1Container = nullptr;
    DisplayObjectContainer* _reward2Container = nullptr;
    display::TextField* _reward1Label = nullptr;
    display::TextField* _reward2Label = nullptr;
    DisplayObject* _plus = nullptr;

    bool _isBusy = false;  // from a tap until the dialog closes or the claim fails
    bool _claimFailed = false;
    bool _isMakePosting = false;
    bool _makeClaimRewardAfterSocialPost = false;
    widgets::WallPost _post;
    Hold _claiming;
    Hold _panelsFrozen;
};

}  // namespace game::dialogs
