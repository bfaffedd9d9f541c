#include "lessons/farm/metaActions.h"

#include <algorithm>

#include "dialogs/farm/buildings/DovizudivBuildBoostDialog.h"
#include "dialogs/farm/buildings/DovizudivBuildBuyDialog.h"
#include "dialogs/farm/buildings/DovizudivWellDialog.h"
#include "dialogs/farm/lacks/lackDialogs.h"
#include "dialogs/farm/storage/DovizudivStorageDialog.h"
#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/field/panels/MetagameMenu.h"
#include "lessons/farm/TutorialMetaSteps.h"
#include "lessons/farm/fieldUtils.h"

namespace game::lessons {

namespace {

using BuildingData = const player::TutorialActionBuildingData*;

constexpr double DELAY = 0.3;

template <class Dialog>
TargetFinder buttonOf(ui::UIButton* (Dialog::*button)() const) {
    return [button]() -> Ref<display::DisplayObject> {
        const Dialog* const dialog = topDialog<Dialog>();
        return dialog ? refTo((dialog->*button)()) : nullptr;
    };
}

TargetFinder buildingOf(BuildingData data) {
    return [data] { return findBuilding(data); };
}

Ref<display::DisplayObject> findTopDialog() {
    return refTo(ui::DialogManager::getInstance().currentWindow());
}

/// The hole comes at once, then the arrow, and then the message.
MetaAction pointAt(Ref<flow::TutorialActionUtil> hole, Ref<MetaArrowUtil> arrow, TargetFinder messageTarget) {
    return {{std::move(hole), std::move(arrow), make<MetaDialogUtil>(std::move(messageTarget))}, {0, DELAY, 2 * DELAY}};
}

template <class Hole>
MetaAction pointAtBuilding(BuildingData data) {
    return pointAt(make<Hole>(data), make<MetaArrowUtil>(buildingOf(data)), buildingOf(data));
}

std::optional<MetaAction> fieldAction(const player::TutorialStepData& lesson,
                                      const player::TutorialActionsData& action) {
    const std::string& type = action.actionType;
    const auto first =
        std::ranges::find_if(lesson.actions, [](const auto& any) { return any.buildingData.has_value(); });
    const BuildingData building = first == lesson.actions.end() ? nullptr : &*first->buildingData;
    if (type == "actionMetaDialog") {
        return MetaAction{{make<MetaDefaultDialogUtil>()}};
    }
    if (type == "actionMetaTaskDialog1Open") {
        const Ref<ui::UIButton> button = refTo(&farm::MetagameMenu::instance()->getButtonMain());
        const TargetFinder target = [button] { return button; };
        return pointAt(make<DrawBlockerCircleMainButtonUtill>(button, true), make<MetaArrowUtil>(target), target);
    }
    if (type == "actionMetaFinishTask1") {
        return pointAtBuilding<DrawBlockerForBuildingUtill>(action.buildingData ? &*action.buildingData : nullptr);
    }
    if (type == "actionMetaBuildingFieldClick") {
        return pointAtBuilding<DrawBlockerForBuildingUtill>(building);
    }
    if (type == "actionMetaBoostPopup") {
        return pointAtBuilding<BlockerForBoostPopupUtill>(building);
    }
    if (type == "actionMetaContractCropBoost") {
        const TargetFinder button = [building]() -> Ref<display::DisplayObject> {
            const Ref<farm::BuildTimerUI> bubble = findTimerBubble(building);
            return bubble ? refTo(bubble->getButtonBuy()) : nullptr;
        };
        return pointAt(make<BlockerCropBoostPopupUtill>(building), make<MetaArrowUtil>(button), buildingOf(building));
    }
    if (type == "actionMetaContractCropPlant") {
        return MetaAction{
            {make<MetaDialogUtil>(buildingOf(building)), make<CropPlantAnimationUtil>(building, contractData(lesson))}};
    }
    if (type == "actionMetaContractCropFinish") {
        return MetaAction{{make<MetaDialogUtil>(buildingOf(building)), make<CropHarvestAnimationUtil>(building)}};
    }
    return std::nullopt;
}

std::optional<MetaAction> dialogAction(const std::string& type, const std::string& task) {
    using namespace dialogs;
    const TargetFinder tile = [task] { return findTaskTile(task); };
    if (type == "actionMetaMaskDialog1Task" || type == "actionMetaTaskDialog2") {
        return pointAt(make<DrawBlockerTaskTileUtill>(task), make<TaskArrowUtil>(task), tile);
    }
    if (type == "actionMetaTaskDialog") {
        return MetaAction{{make<TaskArrowUtil>(task), make<MetaDialogUtil>(tile)}, {0, DELAY}};
    }
    if (type == "actionMetaFarmLevel2") {
        return MetaAction{{make<TaskLevelDrawBlockerForProgressUtill>(), make<MetaDialogUtil>(findLevelBar)},
                          {0, DELAY}};
    }
    if (type == "actionMetaNotEnoughFarmstars") {
        const TargetFinder button = buttonOf(&DovizudivLacksFarmStarsDialog::getButtonBack);
        return MetaAction{{make<MetaArrowUtil>(button), make<MetaDialogUtil>(button),
                           make<TutorialStateInWindowUtil<DovizudivLacksFarmStarsDialog>>()},
                          {0, DELAY, DELAY}};
    }
    if (type == "actionMetaDialogBoost") {
        const TargetFinder button = buttonOf(&DovizudivBuildBoostDialog::getTutorialTarget);
        return MetaAction{{make<TutorialStateInWindowUtil<DovizudivBuildBoostDialog>>(), make<MetaArrowUtil>(button),
                           make<MetaDialogUtil>(button)}};
    }
    if (type == "actionMetaBoostWellDialog") {
        const TargetFinder button = buttonOf(&DovizudivWellDialog::getButtonBoostContract);
        return MetaAction{{make<MetaArrowUtil>(button), make<MetaDialogUtil>(button)}, {0, DELAY}};
    }
    if (type == "actionMetaUpgradeButton") {
        const TargetFinder button = buttonOf(&DovizudivStorageDialog::getButtonUpgrade);
        return MetaAction{{make<DrawBlockerForTargetUtill>(button), make<MetaArrowUtil>(button),
                           make<MetaDialogUtil>(findTopDialog)}};
    }
    if (type == "actionMetaUpgradeDialogBuild") {
        return MetaAction{
            {make<MetaDialogUtil>(findTopDialog), make<TutorialStateInWindowUtil<DovizudivBuildBuyDialog>>()}};
    }
    return std::nullopt;
}

}  // namespace

std::optional<MetaAction> createMetaAction(const player::TutorialStepData& lesson,
                                           const player::TutorialActionsData& action) {
    const std::string& type = action.actionType;
    const auto reportStart = make<MetaAnalyticsSendStartStepUtil>();
    if (type == "actionMetaStart") {
        return MetaAction{{reportStart}};
    }
    if (type == "actionMetaDecorPick" || type == "actionMetaDecorConfirm") {
        const TargetFinder chooser = [] { return refTo(farm::MetagameBuildStylesMenu::instance()); };
        return MetaAction{{make<MetaDecorStyleArrowUtil>(type == "actionMetaDecorConfirm"),
                           make<MetaDialogUtil>(chooser), reportStart},
                          {DELAY, DELAY, 2 * DELAY}};
    }
    std::optional<MetaAction> result = fieldAction(lesson, action);
    if (!result) {
        result = dialogAction(type, getTaskName(lesson));
    }
    if (result) {
        result->utils.insert(result->utils.end(), {make<SkipSettingsUtill>(), reportStart});
    }
    return result;
}

}  // namespace game::lessons
