#pragma once

#include "dialogs/farm/rewards/DovizudivFarmCommonRewardDialog.h"

namespace game::dialogs {

/// Shows the rewards of its RewardDialogParams before fireworks, until a tap anywhere.
class DovizudivRewardDialog : public DovizudivFarmCommonRewardDialog {
public:
    DovizudivRewardDialog()
        : DovizudivFarmCommonRewardDialog(ui::TemplateVariants::both("PopupEventReward"), "rewardDialog") {}

    void triggered() override;

protected:
    void initialize() override;
    void initTexts() override;
    player::RewardResults getRewardDrop() const override;
    void showContainer() override;
    void startClose() override;
    widgets::RewardEffectsSettings getRewardEffectsSettings() const override;

    /// A second row, which pops up with the first and which subclasses may fill.
    DisplayObjectContainer& secondRow() const { return part<DisplayObjectContainer>("ContainerItems_second"); }
};

}  // namespace game::dialogs
