/*
 * Finds the panel that a reward should fly to and keeps these panels hidden in between. A table
 * filled from the template maps reward names to panels, and getPanel, hideAll and the inline show
 * and hide methods all work through it. The menu offers itself to the RewardEffectsLayer as the
 * farm's panels, and shows the inventory panel itself when a resource is collected on the field.
 */
#include "farm/field/panels/MetagameTopMenu.h"

#include <algorithm>

#include "farm/field/BuilderState.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::farm {

const ClassInfo& MetagameTopMenu::info() {
    static const ClassInfo info = ClassInfo::of<MetagameTopMenu, UIOrientation>("farm.MetagameTopMenu")
                                      .bind(&MetagameTopMenu::_inventoryPanel, "ResourceCollect")
                                      .bind(&MetagameTopMenu::_resourcesPanel, "PanelResources")
                                      .bind(&MetagameTopMenu::_starsPanel, "PanelStars");
    return info;
}

MetagameTopMenu* MetagameTopMenu::instance() {
    return BuilderState::instance() ? BuilderState::instance()->getMenuTop() : nullptr;
}

void MetagameTopMenu::construct() {
    StateUI::construct();
    setName("MetagameTopMenu");
    touchable = false;
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates(ui::TemplateVariants::both("templateMetagameTop", assets::CoreLoaderBase::UI));
}

void MetagameTopMenu::onUIInitialized() {
    // Names may share a panel, as "farmLevel" and "xp" do, so hiding one hides the other too. The
    // table has to be filled before hideAll, which walks through it, and before the menu is
    // offered to the rewards layer.
    _panels = {
        {"inventorySize", _inventoryPanel},
        {"farmStars", _starsPanel},
        {"farmMoney", &_resourcesPanel->getFarmMoneyPanel()},
        {"farmLevel", &_resourcesPanel->getLevelPanel()},
        {"xp", &_resourcesPanel->getLevelPanel()},
        {"coins", &_resourcesPanel->getCoinsPanel()},
        {"Life", &_resourcesPanel->getLivesPanel()},
        {"unlimitedLives", &_resourcesPanel->getLivesPanel()},
    };
    hideAll();
    _hearingCollects = FarmUser::instance().listen(FarmGameEvent::FIELD_RESOURCE_COLLECT,
                                                   {this, &MetagameTopMenu::resourceShowHandler});
    _takingRewards = widgets::RewardEffectsLayer::getInstance().setFarmPanels(*this);
}

void MetagameTopMenu::onDesrtoying() {
    // Both registrations end before the table is emptied, so the rewards layer loses the menu
    // while its names can still be found.
    _hearingCollects.release();
    _takingRewards.release();
    _panels.clear();
}

display::DisplayObject* MetagameTopMenu::getPanel(std::string_view itemName) {
    const BuildingDO* const item = FarmGameConfig::instance().buildingInfo.getByName(itemName);
    // Resources and clothes have no panel of their own and go to the inventory. Any other name is
    // looked up as it is, and one without an entry gives null.
    if (item && (item->type == EntityType::TYPE_RESOURCE || item->type == EntityType::TYPE_CLOTHES)) {
        itemName = "inventorySize";
    }
    const auto found = std::ranges::find(_panels, itemName, &NamedPanel::name);
    return found != _panels.end() ? found->panel : nullptr;
}

void MetagameTopMenu::hideAll() {
    for (const auto& [name, panel] : _panels) {
        panel->setVisible(false);
        // A panel that was faded out is made opaque again, ready for the next time it is shown.
        panel->setAlpha(1);
    }
}

void MetagameTopMenu::resourceShowHandler(events::Event& event) {
    // The event has to carry a ResourceCollectData, as the result is dereferenced at once.
    _inventoryPanel->show(*event.data().asObject<ResourceCollectData>());
}

}  // namespace game::farm
