#pragma once

#include <array>

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "dialogs/farm/common/DovizudivUIResourceImageWithCount.h"
#include "dialogs/farm/common/PendingCommand.h"
#include "player/rewards/RewardRequirementCheckParams.h"
#include "shell/layout/WindowUIAlignHelper.h"

namespace game::dialogs {

/// Shows up to four missing resources, and sells what is missing for coins. As soon as nothing is missing, however that
/// came about, it closes and lets the interrupted action go on.
class DovizudivNoResourcesDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivNoResourcesDialog()
        : DovizudivRequiredBaseDialog("PopupNoResources", "dovizudivNoResourcesDialog", "NoResourcesDialog") {}

private:
    using Icon = DovizudivUIResourceImageWithCount;

    void initialize() override;
    void onPostResize(int width, int height) override;
    void completeTweenClose() override;

    std::array<Icon*, 4> icons() const { return {_saleItemBack1, _saleItemBack2, _saleItemBack3, _saleItemBack4}; }
    int getCoinsPrice() const;
    void updateItems();
    void watchInventory();
    void onButtonBuyClick();

    Icon* _saleItemBack1 = nullptr;
    Icon* _saleItemBack2 = nullptr;
    Icon* _saleItemBack3 = nullptr;
    Icon* _saleItemBack4 = nullptr;
    shell::WindowUIAlignHelper _itemsAlignHelper;
    Ref<player::RewardRequirementCheckParams> _checkParams;
    PendingCommand _purchase;
    bool _needCallbackOnClose = false;
};

/// Shows how many runes are missing. They can't be bought.
class DovizudivNoRunesDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivNoRunesDialog() : DovizudivRequiredBaseDialog("PopupNoRunes", "dovizudivNoRunesDialog", "NoRunesDialog") {}

private:
    void initialize() override;

    DovizudivUIResourceImageWithCount* _saleItemBack = nullptr;
};

}  // namespace game::dialogs
