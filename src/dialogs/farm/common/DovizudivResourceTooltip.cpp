/*
 * Builds the tooltip of a resource around one question: does a factory that makes it stand on the
 * field? The makers found in the config lead to a building on the field, and the answer picks the
 * template and decides whether the description also names a source. A click on the button asks
 * again, opens the factory or shows it on the map, and then tells the owner to close the tooltip.
 */
#include "dialogs/farm/common/DovizudivResourceTooltip.h"

#include "farm/field/BuilderField.h"
#include "farm/field/buildings/DiderFactoryBase.h"
#include "farm/field/views/DiderDependedView.h"
#include "farm/model/config/FarmGameConfig.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using services::T;

void DovizudivResourceTooltip::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    const bool hasFactory = getFactoryBuilding() != nullptr;
    setTemplates({.socialLandscape = hasFactory ? "ItemInfoTooltip" : "ItemInfoTextTooltip"});
    setTfText("tfName", T::text(_resource.title));
    std::string description = T::text(_resource.description);
    // The hint is for a player without a factory, and it names just the first maker. A resource
    // that nothing makes keeps its plain description.
    if (const auto makers = findMakers(); !hasFactory && !makers.empty()) {
        const std::string first = farm::FarmGameConfig::instance().buildingInfo.getUpgradeTitle(*makers.front(), true);
        description += "\n" + T::domainText("metagameMarketSellDialog", "source", {{first}});
    }
    setTfText("tfDescr", description);
    // Null is expected here, as the template may have no such button.
    if (ui::UIButton* const button = getButton("ButtonGo")) {
        button->setLabel(T::domainText("metagameMarketSellDialog", "tooltipBtn"));
        ui::whenClicked(this, button, [this] { openFactoryHandler(); });
    }
}

std::vector<const farm::BuildingDO*> DovizudivResourceTooltip::findMakers() const {
    const farm::FarmGameConfig& config = farm::FarmGameConfig::instance();
    return config.buildingInfo.getAllBuildingsByContracts(
        config.listContractsData.getAllByRewardItemName(player::RewardAction::FINISH, _resource.name));
}

Ref<farm::DiderFactoryBase> DovizudivResourceTooltip::getFactoryBuilding() const {
    const farm::BuilderField* const field = farm::BuilderField::instance();
    if (!field) {
        return nullptr;
    }
    const auto building = field->getObjectAs<farm::BuildingBase>(farm::ArrayOfDOSelector{findMakers()});
    // A failed search leaves here as well, since the cast of null is null, so targetOf() below has
    // a building to work on. That second attempt covers a building that is no factory itself but
    // leads to one.
    if (auto factory = std::dynamic_pointer_cast<farm::DiderFactoryBase>(building); factory || !building) {
        return factory;
    }
    return std::dynamic_pointer_cast<farm::DiderFactoryBase>(farm::DiderDependedView::targetOf(*building));
}

void DovizudivResourceTooltip::openFactoryHandler() {
    // The listener of CLOSE may drop the last reference to the tooltip while the event is still
    // being dispatched.
    const Ref<Object> keptDuringCall = refTo(this);
    // Looked up anew, because an upgrade may have replaced the factory.
    const auto factory = getFactoryBuilding();
    // Must be set before the event, because the listener reads it through isLastMapScrolled().
    _isLastMapScrolled = factory && factory->openDialogOrShowOnMap(true) == farm::DiderFactoryBase::Shown::Map;
    dispatchEventWith(display::Event::CLOSE, true);
}

}  // namespace game::dialogs
