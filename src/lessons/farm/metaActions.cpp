/*
 * Turns the action type in a lesson's record into the helpers that show it on the screen.
 * createMetaAction() looks the type up in a table and calls the function found there with the
 * lesson and the action, wrapped in a Source. That function returns the helpers and a list of
 * delays, matched by position. Targets in dialogs and on the field are handed over as finders,
 * which look again at each call, because a dialog or a building may come or go after the action is
 * created. Shared patterns such as pointAt() and withUsualEnd() keep the order of the helpers the
 * same from action to action.
 */
#include "lessons/farm/metaActions.h"

#include <algorithm>
#include <map>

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

/// What an action is made of.
struct Source {
    /// The first building that any action of the lesson names; null where there is none.
    BuildingData building() const {
        // An action may rely on a building that another action of its lesson names. The pointer
        // leads into the lesson's record and is kept by the helpers, so the record has to outlive
        // them.
        const auto first =
            std::ranges::find_if(lesson.actions, [](const auto& any) { return any.buildingData.has_value(); });
        return first == lesson.actions.end() ? nullptr : &*first->buildingData;
    }
    std::string task() const { return getTaskName(lesson); }

    // A Source lasts just for the call that creates the action. Finders therefore capture a copy
    // of the task's name or the pointer to the building's data, and must not capture the Source.
    const player::TutorialStepData& lesson;
    const player::TutorialActionsData& action;
};

using CreateAction = MetaAction (*)(const Source& from);

// The step by which helpers follow one another: in pointAt() the arrow has 0.3 and the message
// 0.6.
constexpr double DELAY = 0.3;

// The dialog's type is deduced from the getter, so a caller names the getter alone. The finder
// gives null while topDialog() finds no dialog of that type.
template <class Dialog>
TargetFinder buttonOf(ui::UIButton* (Dialog::*button)() const) {
    return [button]() -> Ref<display::DisplayObject> {
        const Dialog* const dialog = topDialog<Dialog>();
        return dialog ? refTo((dialog->*button)()) : nullptr;
    };
}

// The data may be null, which findBuilding() accepts.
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

// The hole's type is the one thing that differs between such actions; arrow and message both aim
// at the building.
template <class Hole>
MetaAction pointAtBuilding(BuildingData data) {
    return pointAt(make<Hole>(data), make<MetaArrowUtil>(buildingOf(data)), buildingOf(data));
}

/// The action, followed by the two helpers with which all end but the start and the choice of a style.
template <CreateAction create>
MetaAction withUsualEnd(const Source& from) {
    // `create` is a template argument, so each wrapped function is again a plain function that
    // fits the table.
    MetaAction action = create(from);
    // Added at the end, because the delays go by position: a helper put in front would shift the
    // delay of each one behind it.
    action.utils.insert(action.utils.end(), {make<SkipSettingsUtill>(), make<MetaAnalyticsSendStartStepUtil>()});
    return action;
}

MetaAction start(const Source& /*from*/) {
    return {{make<MetaAnalyticsSendStartStepUtil>()}};
}

// The flag tells the arrow's helper which of the two steps it is in; the rest is the same. Arrow
// and message share the delay of 0.3, and the analytics helper follows at 0.6.
template <bool isConfirmed>
MetaAction chooseStyle(const Source& /*from*/) {
    const TargetFinder chooser = [] { return refTo(farm::MetagameBuildStylesMenu::instance()); };
    return {{make<MetaDecorStyleArrowUtil>(isConfirmed), make<MetaDialogUtil>(chooser),
             make<MetaAnalyticsSendStartStepUtil>()},
            {DELAY, DELAY, 2 * DELAY}};
}

// On the field.

MetaAction showMessage(const Source& /*from*/) {
    return {{make<MetaDefaultDialogUtil>()}};
}

MetaAction pointAtMainButton(const Source& /*from*/) {
    // Taken now and not through a finder, so the menu has to exist when the action is created.
    const Ref<ui::UIButton> button = refTo(&farm::MetagameMenu::instance()->getButtonMain());
    const TargetFinder target = [button] { return button; };
    return pointAt(make<DrawBlockerCircleMainButtonUtill>(button, true), make<MetaArrowUtil>(target), target);
}

// Looks at this action's own data and doesn't fall back on the lesson's first building. Without
// data the pointer is null, and the hole's helper then does nothing.
MetaAction pointAtOwnBuilding(const Source& from) {
    return pointAtBuilding<DrawBlockerForBuildingUtill>(from.action.buildingData ? &*from.action.buildingData
                                                                                 : nullptr);
}

template <class Hole>
MetaAction pointAtLessonsBuilding(const Source& from) {
    return pointAtBuilding<Hole>(from.building());
}

// The three helpers aim at different things: the hole at the countdown and the bed, the arrow at
// the countdown's buy button, the message at the bed. Once the countdown is gone, the button's
// finder gives null.
MetaAction boostCrop(const Source& from) {
    const BuildingData building = from.building();
    const TargetFinder button = [building]() -> Ref<display::DisplayObject> {
        const Ref<farm::BuildTimerUI> bubble = findTimerBubble(building);
        return bubble ? refTo(bubble->getButtonBuy()) : nullptr;
    };
    return pointAt(make<BlockerCropBoostPopupUtill>(building), make<MetaArrowUtil>(button), buildingOf(building));
}

// Needs no arrow of its own, because the planting helper moves one between the seed and the bed.
// The contract comes from the lesson, not from the action.
MetaAction plantCrop(const Source& from) {
    const BuildingData building = from.building();
    return {{make<MetaDialogUtil>(buildingOf(building)),
             make<CropPlantAnimationUtil>(building, contractData(from.lesson))}};
}

// No arrow is added here either; the harvest helper has the panel show its hint.
MetaAction harvestCrop(const Source& from) {
    const BuildingData building = from.building();
    return {{make<MetaDialogUtil>(buildingOf(building)), make<CropHarvestAnimationUtil>(building)}};
}

// In dialogs.

MetaAction pointAtTask(const Source& from) {
    const std::string task = from.task();
    return pointAt(make<DrawBlockerTaskTileUtill>(task), make<TaskArrowUtil>(task),
                   [task] { return findTaskTile(task); });
}

// Unlike pointAtTask(), this cuts no hole. The arrow comes at once and the message 0.3 behind it.
MetaAction explainTask(const Source& from) {
    const std::string task = from.task();
    return {{make<TaskArrowUtil>(task), make<MetaDialogUtil>([task] { return findTaskTile(task); })}, {0, DELAY}};
}

MetaAction explainFarmLevel(const Source& /*from*/) {
    return {{make<TaskLevelDrawBlockerForProgressUtill>(), make<MetaDialogUtil>(findLevelBar)}, {0, DELAY}};
}

MetaAction leaveStarsDialog(const Source& /*from*/) {
    using dialogs::DovizudivLacksFarmStarsDialog;
    const TargetFinder button = buttonOf(&DovizudivLacksFarmStarsDialog::getButtonBack);
    // The message and the dialog's tutorial state share one delay, so both follow the arrow by
    // 0.3.
    return {{make<MetaArrowUtil>(button), make<MetaDialogUtil>(button),
             make<TutorialStateInWindowUtil<DovizudivLacksFarmStarsDialog>>()},
            {0, DELAY, DELAY}};
}

MetaAction boostBuilding(const Source& /*from*/) {
    using dialogs::DovizudivBuildBoostDialog;
    // Asks the dialog for its target instead of naming a button, so the choice stays with the
    // dialog.
    const TargetFinder button = buttonOf(&DovizudivBuildBoostDialog::getTutorialTarget);
    return {{make<TutorialStateInWindowUtil<DovizudivBuildBoostDialog>>(), make<MetaArrowUtil>(button),
             make<MetaDialogUtil>(button)}};
}

MetaAction boostWell(const Source& /*from*/) {
    const TargetFinder button = buttonOf(&dialogs::DovizudivWellDialog::getButtonBoostContract);
    return {{make<MetaArrowUtil>(button), make<MetaDialogUtil>(button)}, {0, DELAY}};
}

// The hole and the arrow mark the button, but the message belongs to the dialog as a whole,
// whichever is on top when the finder is called.
MetaAction upgradeStorage(const Source& /*from*/) {
    const TargetFinder button = buttonOf(&dialogs::DovizudivStorageDialog::getButtonUpgrade);
    return {
        {make<DrawBlockerForTargetUtill>(button), make<MetaArrowUtil>(button), make<MetaDialogUtil>(findTopDialog)}};
}

MetaAction buyUpgrade(const Source& /*from*/) {
    return {{make<MetaDialogUtil>(findTopDialog), make<TutorialStateInWindowUtil<dialogs::DovizudivBuildBuyDialog>>()}};
}

// The keys are views of string literals, which last as long as the program. Two types may share a
// function, as "actionMetaMaskDialog1Task" and "actionMetaTaskDialog2" do.
const std::map<std::string_view, CreateAction> META_ACTIONS{
    {"actionMetaStart", &start},
    {"actionMetaDecorPick", &chooseStyle<false>},
    {"actionMetaDecorConfirm", &chooseStyle<true>},
    {"actionMetaDialog", &withUsualEnd<showMessage>},
    {"actionMetaTaskDialog1Open", &withUsualEnd<pointAtMainButton>},
    {"actionMetaFinishTask1", &withUsualEnd<pointAtOwnBuilding>},
    {"actionMetaBuildingFieldClick", &withUsualEnd<pointAtLessonsBuilding<DrawBlockerForBuildingUtill>>},
    {"actionMetaBoostPopup", &withUsualEnd<pointAtLessonsBuilding<BlockerForBoostPopupUtill>>},
    {"actionMetaContractCropBoost", &withUsualEnd<boostCrop>},
    {"actionMetaContractCropPlant", &withUsualEnd<plantCrop>},
    {"actionMetaContractCropFinish", &withUsualEnd<harvestCrop>},
    {"actionMetaMaskDialog1Task", &withUsualEnd<pointAtTask>},
    {"actionMetaTaskDialog2", &withUsualEnd<pointAtTask>},
    {"actionMetaTaskDialog", &withUsualEnd<explainTask>},
    {"actionMetaFarmLevel2", &withUsualEnd<explainFarmLevel>},
    {"actionMetaNotEnoughFarmstars", &withUsualEnd<leaveStarsDialog>},
    {"actionMetaDialogBoost", &withUsualEnd<boostBuilding>},
    {"actionMetaBoostWellDialog", &withUsualEnd<boostWell>},
    {"actionMetaUpgradeButton", &withUsualEnd<upgradeStorage>},
    {"actionMetaUpgradeDialogBuild", &withUsualEnd<buyUpgrade>},
};

}  // namespace

// An unknown type gives an empty result and no error, so the caller can tell it apart from an
// action. "actionMetaTaskDialog2", for example, gives five helpers: hole, arrow and message with
// the delays 0, 0.3 and 0.6, then the two of the usual end.
std::optional<MetaAction> createMetaAction(const player::TutorialStepData& lesson,
                                           const player::TutorialActionsData& action) {
    const auto found = META_ACTIONS.find(action.actionType);
    return found != META_ACTIONS.end() ? std::optional(found->second({lesson, action})) : std::nullopt;
}

}  // namespace game::lessons
