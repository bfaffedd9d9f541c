#include "dialogs/farm/storage/DovizudivStorageTooltip.h"

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using services::T;

const ClassInfo& DovizudivStorageTooltip::info() {
    using Self = DovizudivStorageTooltip;
    static const ClassInfo info = ClassInfo::of<Self, UIOrientation>("dialogs.DovizudivStorageTooltip")
                                      .bind(&Self::_containerImage, "ContainerImage", ClassInfo::Need::Optional);
    return info;
}

void DovizudivStorageTooltip::construct() {
    UIOrientation::construct();
    const bool isSell = _resourceDO.basePrice() > 0;
    setName("StorageTooltip");
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = name() + (isSell ? "" : "Descr") + (_isLeft ? "Left" : "")});
    setTfText("tfName", T::text(_resourceDO.title));
    setTfText("tfDescr", T::text(_resourceDO.description));
    if (!isSell) {
        return;
    }
    _containerImage->targetSize(150, 150);
    _containerImage->updateDO(_resourceDO);
    getButton("ButtonSell")->setLabel(T::domainText("metagameStorageDialog", "sell"));
    ui::whenClicked(this, getButton("ButtonSell"), [this] { dispatchEventWith(SELL_RESOURCE_CLICKED); });
    ui::whenClicked(this, getButton("ButtonMinus"), [this] { changeCurrentValue(-1); });
    ui::whenClicked(this, getButton("ButtonPlus"), [this] { changeCurrentValue(1); });
    changeCurrentValue(0);
}

int DovizudivStorageTooltip::price() const {
    return farm::FarmGameConfig::instance().marketBalance.getResourcesStorageSellPrice(
        _resourceDO, _resourseCount, farm::FarmUser::instance().level());
}

void DovizudivStorageTooltip::changeCurrentValue(int delta) {
    const int have = farm::FarmUser::instance().inventory().getCountName(itemName());
    if (have < 1) {
        dispatchEventWith(TOOL_TIP_CLOSE);
        return;
    }
    _resourseCount = std::clamp(_resourseCount + delta, 1, have);
    setTfText("tfCount", std::to_string(_resourseCount));
    setTfText("ButtonSell.tfPrice", std::to_string(price()));
    for (const char* const button : {"ButtonSell", "ButtonMinus", "ButtonPlus"}) {
        getElement(button)->setVisible(price() > 0);
    }
}

}  // namespace game::dialogs
