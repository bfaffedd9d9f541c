/*
 * Binds the lives, coins and sale flag children of the template to their fields and adds no
 * behaviour. The panels' headers supply the full types that this class's header only declares.
 */
#include "widgets/panels/ResourcesPanel.h"

#include "widgets/panels/CoinsPanel.h"
#include "widgets/panels/LifesPanel.h"
#include "widgets/panels/SaleFlagContainerPanel.h"

namespace game::widgets {

const ClassInfo& ResourcesPanel::info() {
    static const ClassInfo info = ClassInfo::of<ResourcesPanel, UIElement>("widgets.ResourcesPanel")
                                      .bind(&ResourcesPanel::_lifesPanel, "PanelAddLifes")
                                      .bind(&ResourcesPanel::_coinsPanel, "PanelAddCoins")
                                      .bind(&ResourcesPanel::_containerSaleFlag, "ContainerSaleFlag");
    return info;
}

}  // namespace game::widgets
