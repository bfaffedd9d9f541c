#pragma once

#include "ui/elements/UIElementFreezable.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

/// The count of runes in the farm's inventory. While it is frozen it keeps the count that it had.
class RunesPanel : public ui::UIElementFreezable, public IRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DisplayObject* getTargetIcon() const override { return _icon; }

protected:
    void onUIInitialized() override;
    void onFreezed() override { _hearingInventory.release(); }
    void onUnfreezed() override;
    void onDesrtoying() override { _hearingInventory.release(); }

private:
    void updateText();
    void updateInventoryHandler(events::Event& /*event*/) { updateText(); }

    DisplayObject* _icon = nullptr;
    display::TextField* _countTf = nullptr;
    Hold _hearingInventory;
};

}  // namespace game::widgets
