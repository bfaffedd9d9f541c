#pragma once

#include "dialogs/farm/common/DovizudivRequiredBaseDialog.h"
#include "ui/scroll/UICarousel.h"

namespace game::dialogs {

/// A carousel of the collection items and clothes that the player has just found. The state's own interface is hidden
/// meanwhile.
class DovizudivItemsFoundDialog : public DovizudivRequiredBaseDialog {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivItemsFoundDialog()
        : DovizudivRequiredBaseDialog(ui::TemplateVariants::both("PopupItemFound"), "itemsFoundDialog",
                                      "ItemsFoundDialog") {}

private:
    void initialize() override;
    void onTemplateChanged() override;
    void onDesrtoying() override { _stateUIHidden.release(); }
    void layOutPair();

    ui::UICarousel* _uiSlick = nullptr;
    display::Sprite* _slides = nullptr;
    Hold _stateUIHidden;
};

}  // namespace game::dialogs
