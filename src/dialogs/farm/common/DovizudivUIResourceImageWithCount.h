#pragma once

#include "dialogs/farm/common/DovizudivResourceTooltip.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// A resource's icon with a number, and its tooltip. Its template is the component `resourceIcon`. It is hidden until
/// it is given a resource.
class DovizudivUIResourceImageWithCount : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// From now on, a touch that begins on the icon shows the tooltip in this container, and one that begins anywhere
    /// else but on the tooltip hides it.
    void enableToolTip(DisplayObjectContainer& tooltipParent);
    /// Null hides the element.
    void updateResource(const farm::BuildingDO* resource);
    void setResourceAmounts(int countValue) { _tfCount->setText(std::to_string(countValue)); }

    void showToolTip();
    void hideToolTip();
    /// Null unless it is shown.
    DovizudivResourceTooltip* getToolTip() const { return _tooltip.get(); }

private:
    void onUIInitialized() override;
    void onTemplateChanged() override { hideToolTip(); }
    void onDesrtoying() override;
    void stageTouchHandler(display::TouchEvent& event);
    void onTooltipClosing(display::Event& event);

    widgets::MetagameIconConinater* _containerImage = nullptr;
    display::TextField* _tfCount = nullptr;
    const farm::BuildingDO* _resourseDO = nullptr;
    DisplayObjectContainer* _tooltipParent = nullptr;
    Ref<DovizudivResourceTooltip> _tooltip;
    Hold _hearingTheStage;
};

}  // namespace game::dialogs
