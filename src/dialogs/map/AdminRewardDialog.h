#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

/// Shows the gifts of an administrator, which the player already has, and flies them to the panels.
class AdminRewardDialog : public NoticeDialog {
public:
    AdminRewardDialog() : NoticeDialog("PopupWelcomeBack", "adminRewardDialog") {}

private:
    void initialize() override;
    void takeRewards();
    void completeShowRewards();

    widgets::RewardRow _rewards;
    bool _isTaken = false;
};

}  // namespace game::dialogs
