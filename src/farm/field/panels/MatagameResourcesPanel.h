#pragma once

#include "farm/field/panels/balancePanels.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/panels/LifesPanel.h"
#include "widgets/panels/SaleFlagContainerPanel.h"

namespace game::farm {

/// The block of the farm's menus that holds the level, the farm money, the coins and the lives, and opens their
/// dialogs.
class MatagameResourcesPanel : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    PanelLevel& getLevelPanel() const { return *_levelPanel; }
    FarmMoneyPanel& getFarmMoneyPanel() const { return *_farmMoneyPanel; }
    widgets::CoinsPanel& getCoinsPanel() const { return *_coinsPanel; }
    widgets::LifesPanel& getLivesPanel() const { return *_livesPanel; }

private:
    void onUIInitialized() override;

    PanelLevel* _levelPanel = nullptr;
    FarmMoneyPanel* _farmMoneyPanel = nullptr;
    widgets::CoinsPanel* _coinsPanel = nullptr;
    widgets::LifesPanel* _livesPanel = nullptr;
    widgets::SaleFlagContainerPanel* _containerSaleFlag = nullptr;  // the top menu has none
};

}  // namespace game::farm
