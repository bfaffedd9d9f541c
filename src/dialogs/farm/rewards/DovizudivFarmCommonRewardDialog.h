#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "dialogs/bases/NoticeDialog.h"
#include "player/rewards/RewardResult.h"
#include "widgets/rewards/RewardEffectsSettings.h"
#include "widgets/rewards/RewardRow.h"

namespace game::dialogs {

/// The base of the dialogs that show what the player has just received on the farm. A chest bursts open and the rewards
/// pop up in a row; when the player goes on, they fly to their panels and the dialog closes. It only shows them: the
/// player has them already.
class DovizudivFarmCommonRewardDialog : public NoticeDialog {
public:
    bool onEscapeButtonClicked() override { return true; }

protected:
    using NoticeDialog::NoticeDialog;

    void initialize() override;
    void completeTweenOpen() override;

    virtual void initTexts() = 0;
    virtual player::RewardResults getRewardDrop() const = 0;
    virtual void initChest();
    /// Fills the row, which stays hidden until showContainer().
    virtual void initRewards(const player::RewardResults& rewardDrop);
    /// The dialog has opened.
    virtual void startAnimation();
    virtual void showContainer();
    /// Starts the flight, once.
    virtual void startClose();
    virtual widgets::RewardEffectsSettings getRewardEffectsSettings() const { return {}; }
    void fireworks();

    static void popIn(DisplayObject& row);
    static void endPopIn(DisplayObject& row);

    /// What flies when the dialog closes.
    std::vector<widgets::RewardAnimationData> _rewardAnimationItems;

private:
    void openChest();

    widgets::RewardRow _row;
    Ref<animation::SkeletalAnimationClip> _chest;
    bool _isLeaving = false;
};

}  // namespace game::dialogs
