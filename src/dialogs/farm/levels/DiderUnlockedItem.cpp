/*
 * Builds one tile from the template it was given, then writes the upgrade title and adds an icon
 * fitted to 150 by 150. The text field and the image container belong to the template, so
 * buildOrUpdateUI() has to run before they are filled.
 */
#include "dialogs/farm/levels/DiderUnlockedItem.h"

#include "assets/CoreLoaderBase.h"
#include "farm/model/config/FarmGameConfig.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

void DiderUnlockedItem::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, _templateName));
    setTfText("tfContinue", farm::FarmGameConfig::instance().buildingInfo.getUpgradeTitle(_info, true));
    const auto icon = make<widgets::MetagameIconConinater>();
    icon->targetSize(150, 150);
    icon->updateDO(_info);
    getContainer("ContainerImage")->addChild(icon);
}

}  // namespace game::dialogs
