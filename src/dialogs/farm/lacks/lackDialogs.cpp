/*
 * Fills the templates of the dialogs that stop a farm action for want of something, and routes
 * their buttons to a place where the want can be met. The three lock dialogs share one
 * initialize(), which takes its text from the virtual description() and sends the click to the
 * virtual buttonContinueClick(), so a subclass overrides just what differs. What is lacking is
 * read through params() with the id of the dialog. The dialogs for stars, money and water fill
 * their own templates and set up their own buttons.
 */
#include "dialogs/farm/lacks/lackDialogs.h"

#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/user/M3User.h"
#include "shell/states/StateIds.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using Descriptions = DovizudivUpgradeDescriptionHelper;

// The lock dialogs derived from this class declare no info of their own, so they use this one and
// get _levelPanel filled by the same path.
const ClassInfo& DovizudivLowLevelDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivLowLevelDialog, DialogWindowScenery>("dialogs.DovizudivLowLevelDialog")
            .bind(&DovizudivLowLevelDialog::_levelPanel, "PanelResources.PanelLevel");
    return info;
}

void DovizudivLowLevelDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    part<display::TextField>("tfDescr.tfDescr").setText(description());
    onClick("ButtonGo", "continue", "ContinueClick", [this] { buttonContinueClick(); });
}

// An empty subject selects the text that takes the level as its first argument. With a subject the
// level moves to second place, so the two texts number their arguments differently.
std::string DovizudivLacksFarmLevelDialog::description() const {
    const player::FarmLevelDialogParams& lack = params(player::LACKS_FARM_LEVEL_DIALOG);
    const std::string level = std::to_string(lack.level);
    return lack.subject.empty() ? text("desc", {{level}}) : text("desc_subject", {{lack.subject, level}});
}

// The lock is about a building here, so the farm level would mislead. Hiding the panel in this
// hook rather than in initialize() makes it hold again after the template changes.
void DovizudivLacksBuildingDialog::onTemplateChanged() {
    _levelPanel->setVisible(false);
}

std::string DovizudivLacksBuildingDialog::description() const {
    return Descriptions::getLockDescription(params(farm::LACKS_BUILDING_DIALOG).requirement, "upgradeTab");
}

// Takes the player to the missing building in one of two ways, or just closes when the main dialog
// is already open.
void DovizudivLacksBuildingDialog::buttonContinueClick() {
    const farm::BuildingDO* const missing =
        Descriptions::getRequirementInfo(params(farm::LACKS_BUILDING_DIALOG).requirement);
    // Either pointer may be null: the requirement may name no building, and the farm's state may
    // not be there. Then place is null too, and the click falls through to the list of upgrades.
    const farm::BuilderState* const state = missing ? farm::BuilderState::instance() : nullptr;
    const auto place =
        state ? state->getField()->getObjectAs<farm::BuildingBase>(farm::TagSelector{missing->tag}) : nullptr;
    // A building that stands on the field unfinished gets the offer at its own tile. One that is
    // absent or completed is looked up on the upgrades tab.
    if (place && !place->isCompletedBuilding()) {
        state->animations().add(make<farm::UpgradeOfferTileScanario>(place));  // the list of upgrades doesn't have it
    } else if (!_dialogManager->hasWindow(farm::META_MAIN_DIALOG.id)) {
        const farm::MetagameMainTabParams tab{missing};
        _dialogManager->createWindow(farm::META_MAIN_DIALOG, make<farm::MetagameMainDialogParams>("upgrades", tab),
                                     {.top = true});
    }
    close();
}

// A requirement whose task isn't in the configuration gives an empty text, not a failure.
std::string DovizudivTaskRequiredDialog::description() const {
    const auto task =
        player::GameConfig::instance().tasks.getByName(params(farm::TASK_REQUIRED_DIALOG).requirement.name);
    return task ? text("desc", {{Descriptions::getTaskTile(*task)}}) : "";
}

void DovizudivLacksFarmStarsDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "desc");
    loadImageToContainer("PopupCanvas.ContainerImage", "misc/dialogs/NotEnoughtStars.png", "center", "center");
    setTfText("PanelStars.tfCount", std::to_string(farm::FarmUser::instance().farmStars()));
    setTfText("ButtonBack.tfLevel", std::to_string(player::M3User::instance().findLastLevel()));
    getButtonBack()->setLabel(services::T::domainText("builder", "returnmap"));
    ui::whenClicked(this, getButtonBack(), &goToLevels);
}

// The switch of the state closes the dialog.
void DovizudivLacksFarmStarsDialog::goToLevels() {
    // Static, so it needs nothing from the dialog, which is closed by the very switch that it
    // requests.
    farm::CategoryMetagame::trackDialog("ContinueClick");
    player::M3Repository& repository = player::M3Repository::getInstance();
    const int last = player::M3User::instance().findLastLevel();
    // From level 2 on the map is opened at the last location. With last at 1 the level starts
    // directly: the click is reported as "btnLevelBackStar1" and the level chosen is "lvl1".
    if (last > 1) {
        player::CategoryInterface::buttonClickState("btnMapLacksStar");
        repository.gotoLastLocation();
        return;
    }
    player::CategoryInterface::buttonClickState("btnLevelBackStar" + std::to_string(last));
    // The level is set before the state is requested, so that it is in place when that state
    // starts.
    repository.selectedLevel = "lvl" + std::to_string(last);
    repository.stateManager->manualStateRequest(shell::StateIds::LEVEL, {});
}

void DovizudivLacksMoneyDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    translate("tfDescr.tfCount", "description");
    // Closes before the shop opens, and touches nothing of the dialog after that.
    onClick("ButtonShop", "shop", "ShopClick", [this] {
        close();
        farm::showFarmCoinsShop();
    });
}

void DovizudivLacksWaterDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "description");
    // The missing amount arrives as a negative quantity, so the sign is turned for display: -30 is
    // shown as 30.
    setTfText("PopupCanvas.tfCount.tfCount", std::to_string(-params(player::LACKS_WATER_DIALOG).item.q));
    part<ui::UIButton>("ButtonBuy").setLabel("@price");
    onClick("ButtonBuy", "BuyClick", [] {});
}

}  // namespace game::dialogs
