/*
 * Fills two dialogs that explain effects. The perk dialog picks its template by whether the player
 * owns the perk and takes its texts from the collection that grants it. The building dialog gets
 * its number from getEffectPower(), which matches the building's rewards against the player's
 * effects, and offers the upgrade.
 */
#include "dialogs/farm/collections/effectDialogs.h"

#include "dialogs/farm/collections/collectionKeys.h"
#include "dialogs/farm/collections/collectionLooks.h"
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/rewards/RewardManager.h"
#include "ui/elements/whenClicked.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

using display::TextField;
using services::T;

void DovizudivPerkInfoDialog::initialize() {
    const EffectDialogParams& perk = params(PERK_INFO_DIALOG);
    // The template is settled before the base initialize() and before the parts below are looked
    // up.
    if (!perk.effect) {
        setTemplates({.socialLandscape = "PopupPerkInfoLocked"});
    }
    CollectionDetailsDialog::initialize();
    translate(TITLE, "title");
    // Everything below is read from the collection, so without one only the title is set.
    if (!perk.collection) {
        return;
    }
    Cc::log("Perk info name: " + perk.effectData.name + ", collection name: " + perk.collection->name);
    part<TextField>("tfName.tfName").setText(perkTitle(*perk.collection));
    part<TextField>("tfDescr.tfReceiveDescr").setText(perkDescription(*perk.collection));
    setTfText("PopupCanvas.tfLockedDescr.tfLockedDescr", text("locked", {{perk.collection->getTitle()}}));
    addCollectionIcon(part<DisplayObjectContainer>("ContainerImageItem"), perk.collection->icon, 190);
}

void DovizudivScareFontainDialog::initialize() {
    // The cast gives null for an object that isn't a BuildingBase. The dialog then shows level 1
    // and can still be closed, but its upgrade button has no handler.
    const auto building = std::dynamic_pointer_cast<farm::BuildingBase>(params(farm::EFFECT_INFO_DIALOG).build);
    wireButton("ButtonClose");
    translate("tfDescrLevel.tfDescrLevel", "tfDescrLevel");
    part<TextField>("tfHouseLevel.tfHouseLevel").setText(std::to_string(building ? building->info().viewLevel() : 1));
    part<ui::UIButton>("ButtonUpgrade").setLabel(T::domainText("builder", "upgrade"));
    if (!building) {
        return;
    }
    const farm::BuildingDO& info = building->info();
    const T::Params power{std::to_string(getEffectPower(info))};
    part<TextField>("tfTitle.tfTitle").setText(T::domainText(info.tag, "common_title"));
    part<TextField>("tfDescr.tfDescr").setText(T::text(info.description, power));
    translate("tfPower", "power", power);

    const auto picture = make<widgets::MetagameIconConinater>();
    picture->targetSize(210, 210);
    picture->updateDO(info);
    part<DisplayObjectContainer>("ContainerImage").addChild(picture);

    ui::whenClicked(this, &part<ui::UIButton>("ButtonUpgrade"), [this, building] {
        // The dialog stays open when uiUpgradeClick() returns false.
        if (building->uiUpgradeClick()) {
            close();
        }
    });
}

int DovizudivScareFontainDialog::getEffectPower(const farm::BuildingDO& building) {
    constexpr const char* FINISH = player::RewardAction::FINISH;
    // The first FINISH drop that names an owned effect decides the result, and later drops are not
    // added to it. With no drops, or none that the player owns, the loop falls through to 0.
    for (const player::RewardResult& drop : player::RewardManager::getInstance().getAllDrop(building.reward, FINISH)) {
        if (const auto owned = farm::FarmUser::instance().effectsManager().findEffectByName(drop.itemName)) {
            return DovizudivUpgradeDescriptionHelper::percentOf(
                farm::FarmGameConfig::instance().farmEffects.getTotalEffectPowerForInfo(building, FINISH,
                                                                                        owned->config));
        }
    }
    return 0;
}

}  // namespace game::dialogs
