#pragma once

#include "farm/field/panels/MatagameInventoryPanel.h"
#include "farm/field/panels/MatagameResourcesPanel.h"
#include "ui/templates/StateUI.h"

namespace game::farm {

/// Copies of the farm's panels that lie above the dialogs and take no touches. They are hidden except while rewards fly
/// to them, or somebody shows one.
class MetagameTopMenu : public ui::StateUI, public widgets::IFarmRewardPanels {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Null unless the farm is the current state.
    static MetagameTopMenu* instance();

    void construct() override;

    DisplayObject* getPanel(std::string_view itemName) override;
    /// Each ignores a name without a panel.
    void showPanel(std::string_view itemName) { setVisibleIfPresent(getPanel(itemName), true); }
    void hidePanel(std::string_view itemName) { setVisibleIfPresent(getPanel(itemName), false); }
    void hideAll() override;

private:
    struct NamedPanel {
        std::string_view name;
        DisplayObject* panel;
    };

    void onUIInitialized() override;
    void onDesrtoying() override;
    void resourceShowHandler(events::Event& event);

    MatagameInventoryPanel* _inventoryPanel = nullptr;
    MatagameResourcesPanel* _resourcesPanel = nullptr;
    MatagameStarsPanel* _starsPanel = nullptr;

    std::vector<NamedPanel> _panels;
    Hold _hearingCollects;
    Hold _takingRewards;
};

}  // namespace game::farm
