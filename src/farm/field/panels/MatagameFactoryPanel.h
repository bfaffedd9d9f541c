#pragma once

#include <array>

#include "farm/field/panels/MatagameFieldPanel.h"

namespace game::farm {

class MatagameFactoryPanelTabButton : public ui::UIActiveButton {
public:
    /// A picture of the dialogs' atlas.
    void setIcon(const std::string& icon);
};

/// The row of recipes in a factory's dialog, which opens and closes it and so doesn't call initialise(). The dialog
/// starts its drag at FIELD_TOOL_SELECTED. Where the recipes have categories, three tabs filter the row.
class MatagameFactoryPanel : public MatagameFieldPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    using Tab = MatagameFactoryPanelTabButton;

    void onUIInitialized() override;
    void enableCategories() override;
    bool isInDialog() const override { return true; }
    Ref<BaseTool> createTool(const ContractData& contract) const override;

    std::array<Tab*, 3> tabs() const { return {_buttonTab1, _buttonTab2, _buttonTab3}; }
    void onCategoryClick(int category);

    Tab* _buttonTab1 = nullptr;
    Tab* _buttonTab2 = nullptr;
    Tab* _buttonTab3 = nullptr;
};

}  // namespace game::farm
