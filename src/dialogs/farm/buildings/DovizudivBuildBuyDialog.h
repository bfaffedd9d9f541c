#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "farm/field/objects/BuildingBase.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// Confirms the construction of a building or its next level: what that brings, and what it costs against what the
/// player has.
class DovizudivBuildBuyDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivBuildBuyDialog()
        : DovizudivRequiredBaseDialog("PopupBuildBuy", "metagameBuildBuyDialog", "BuildBuyDialog") {}

    void refresh() override;
    void close() override;

private:
    void initialize() override;
    void onDesrtoying() override { _hearingTheUser.release(); }
    /// Fills the block of one currency, and shows its `remedy` while the player has too little.
    void showCost(const std::string& block, const char* currency, int have, std::string_view remedy) const;
    void onBildClick();

    widgets::MetagameIconConinater* _icon = nullptr;
    ui::UIActiveButton* _buttonBuild = nullptr;  // its second look is grey, and can still be tapped to see what lacks
    Ref<farm::BuildingBase> _building;
    const farm::BuildingDO* _upgInfo = nullptr;
    Hold _hearingTheUser;
};

}  // namespace game::dialogs
