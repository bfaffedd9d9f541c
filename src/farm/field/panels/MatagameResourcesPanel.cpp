/*
 * Binds the block's child panels to their template names and sends taps on three of them to a shop
 * or dialog, reporting each click to analytics first. The lives panel is bound but gets no tap
 * handler here.
 */
#include "farm/field/panels/MatagameResourcesPanel.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/farmStateDialogs.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/openDialog.h"
#include "ui/elements/whenClicked.h"

namespace game::farm {

const ClassInfo& MatagameResourcesPanel::info() {
    // Built once, on the first call, and shared by all instances. The sale flag is optional, so
    // its pointer can stay null; the getters dereference the other four without a check, so they
    // may be called only after binding.
    static const ClassInfo info =
        ClassInfo::of<MatagameResourcesPanel, UIElement>("farm.MatagameResourcesPanel")
            .bind(&MatagameResourcesPanel::_levelPanel, "PanelLevel")
            .bind(&MatagameResourcesPanel::_farmMoneyPanel, "PanelFarmCoins")
            .bind(&MatagameResourcesPanel::_coinsPanel, "PanelAddCoins")
            .bind(&MatagameResourcesPanel::_livesPanel, "PanelAddLifes")
            .bind(&MatagameResourcesPanel::_containerSaleFlag, "ContainerSaleFlag", ClassInfo::Need::Optional);
    return info;
}

void MatagameResourcesPanel::onUIInitialized() {
    using player::CategoryInterface;
    ui::whenClicked(this, _farmMoneyPanel, [] {
        CategoryInterface::buttonClickState("btnFarmCoins");
        showFarmCoinsShop();
    });
    ui::whenClicked(this, _coinsPanel, [] {
        CategoryInterface::buttonClickState("btnFarmCoins");
        player::M3Repository::getInstance().showCoinsDialog();
    });
    ui::whenClicked(this, _levelPanel, [] {
        CategoryInterface::buttonClickState("btnFarmLevel");
        player::openDialog(FARM_LEVEL_DIALOG);
    });
}

}  // namespace game::farm
