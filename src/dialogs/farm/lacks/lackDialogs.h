// The small dialogs that say what the player lacks for an action on the farm, and offer a way on.
#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/levels/LevelProgressBarWithPresents.h"

namespace game::dialogs {

/// The base of the three dialogs about a lock: a text, a button, and the player's farm level in a corner.
class DovizudivLowLevelDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

protected:
    DovizudivLowLevelDialog(std::string domain, std::string analyticsKey)
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupLowLevel"), std::move(domain),
                                      std::move(analyticsKey)) {}

    void initialize() override;
    virtual std::string description() const = 0;
    virtual void buttonContinueClick() { close(); }

    LevelProgressBarWithPresents* _levelPanel = nullptr;
};

class DovizudivLacksFarmLevelDialog : public DovizudivLowLevelDialog {
public:
    DovizudivLacksFarmLevelDialog() : DovizudivLowLevelDialog("lowFarmLevelDialog", "LacksFarmLevel") {}

private:
    std::string description() const override;
};

/// Leads to the required building on the main dialog's tab of upgrades.
class DovizudivLacksBuildingDialog : public DovizudivLowLevelDialog {
public:
    DovizudivLacksBuildingDialog() : DovizudivLowLevelDialog("noBuildingDialog", "LacksBuildingDialog") {}

private:
    void onTemplateChanged() override;
    std::string description() const override;
    void buttonContinueClick() override;
};

class DovizudivTaskRequiredDialog : public DovizudivLowLevelDialog {
public:
    DovizudivTaskRequiredDialog() : DovizudivLowLevelDialog("taskRequiredDialog", "TaskRequired") {}

private:
    std::string description() const override;
};

/// Leads to the puzzle's levels, where farm stars are earned.
class DovizudivLacksFarmStarsDialog : public DovizudivRequiredBaseDialog {
public:
    DovizudivLacksFarmStarsDialog()
        : DovizudivRequiredBaseDialog("PopupNotEnoughStars", "metagameNotStarsDialog", "LacksFarmStarsDialog") {}

    /// The button at which the tutorial's arrow points.
    ui::UIButton* getButtonBack() const { return getButton("ButtonBack"); }

private:
    void initialize() override;
    static void goToLevels();
};

/// Leads to the shop for farm money. The analytics know it by the water dialog's key.
class DovizudivLacksMoneyDialog : public DovizudivRequiredBaseDialog {
public:
    DovizudivLacksMoneyDialog()
        : DovizudivRequiredBaseDialog("PopupAddCoins", "metagameAddMoneyDialog", "LacksWaterDialog") {}

private:
    void initialize() override;
};

/// Water isn't for sale: the button only reports the click.
class DovizudivLacksWaterDialog : public DovizudivRequiredBaseDialog {
public:
    DovizudivLacksWaterDialog()
        : DovizudivRequiredBaseDialog("PopupNoWater", "metagameNoWaterDialog", "LacksWaterDialog") {}

private:
    void initialize() override;
};

}  // namespace game::dialogs
