// The dialogs about the farm's level: the way to the next one, its arrival, and its presents.
#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/levels/DiderUnlockedItem.h"
#include "dialogs/farm/levels/LevelProgressBarWithPresents.h"
#include "dialogs/farm/rewards/DovizudivFarmCommonRewardDialog.h"

namespace game::dialogs {

/// The player's progress, and up to five things that the next level unlocks.
class DovizudivFarmLevelDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivFarmLevelDialog() : DovizudivRequiredBaseDialog("PopupFarmLevel", "farmLevel", "FarmLevelDialog") {}

private:
    void initialize() override;

    LevelProgressBarWithPresents* _progress = nullptr;
};

/// Announces a new level with all that it unlocks, until a tap anywhere. The level's present follows once it has gone.
class DovizudivFarmLevelUpDialog : public NoticeDialog {
public:
    DovizudivFarmLevelUpDialog()
        : NoticeDialog(ui::TemplateVariants::both("PopupLvlUpInfo"), "farmLevelUp", "FarmLevelUpDialog") {}

    void triggered() override;

private:
    void initialize() override;
    void onPostResize(int /*width*/, int /*height*/) override { placeUnlocks(); }
    void placeUnlocks() const;
    void completeTweenClose() override;

    std::vector<Ref<DiderUnlockedItem>> _unlocked;
};

/// One present of a level. For a present on the way, the bar first moves up to its marker.
class DovizudivFarmLevelRewardDialog : public DovizudivFarmCommonRewardDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The trigger for scripted scenes. Its value is the level's number.
    static constexpr const char* TRIGGER = "levelReward";

    DovizudivFarmLevelRewardDialog()
        : DovizudivFarmCommonRewardDialog("PopupLvlUpReward", "farmLevelReward", "FarmLevelRewardDialog") {}

    void close() override;

private:
    void initialize() override;
    void initTexts() override;
    player::RewardResults getRewardDrop() const override { return _reward->drop; }
    void startAnimation() override;
    void onPregressComplete(display::Event& /*event*/) { DovizudivFarmCommonRewardDialog::startAnimation(); }

    LevelProgressBarWithPresents* _progress = nullptr;  // only for a present on the way
    Ref<farm::FarmLevelRewardData> _reward;
};

}  // namespace game::dialogs
