#pragma once

#include <vector>

#include "dialogs/farm/common/BoostButtons.h"
#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/UIButtonBuildingUpgrade.h"
#include "farm/field/objects/FactoryBase.h"

namespace game::dialogs {

/// Shows how much water the well is drawing, and for how long. It closes by itself when the water is ready.
class DovizudivWellDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivWellDialog() : DovizudivRequiredBaseDialog("PopupWell", "wellDialog", "WellDialog") {}

    /// The button at which the tutorial's arrow points.
    ui::UIButton* getButtonBoostContract() const { return _boost->shownButton(); }

private:
    void initialize() override;
    void onPostResize(int width, int height) override;
    void onDesrtoying() override { _listeners.clear(); }
    int waterAmount() const;
    void updateTime(float milliseconds = 0);
    void onBoosted(events::Event& event);

    BoostButtons* _boost = nullptr;
    UIButtonBuildingUpgrade* _buttonUpgrade = nullptr;
    DisplayObject* _progressBar = nullptr;
    float _batWidth = 0;
    Ref<farm::FactoryBase> _factory;
    std::vector<Hold> _listeners;
};

}  // namespace game::dialogs
