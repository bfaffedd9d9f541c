#include "lessons/farm/metaUtils.h"

#include <algorithm>

#include "dialogs/farm/levels/LevelProgressBarWithPresents.h"
#include "dialogs/farm/main/DovizudivMetagameMainDialog.h"
#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "flow/tutorial/TutorialActionStepsBase.h"
#include "player/analytics/vocabulary/CategoryTutorial.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"

namespace game::lessons {

using MainDialog = dialogs::DovizudivMetagameMainDialog;

namespace {

Ref<display::DisplayObject> findTaskButton(std::string_view taskName) {
    MainDialog* const dialog = topDialog<MainDialog>();
    const Ref<player::UserTask> task = player::User::instance().tasks().getTask(taskName);
    const Ref<display::DisplayObject> buy = dialog && task ? dialog->taskBuyButton(*task) : nullptr;
    // A task that costs nothing has another button in that place.
    return !buy || buy->visible() ? buy : refTo(buy->parent()->getChildByName("ButtonGo"));
}

}  // namespace

Ref<display::DisplayObject> findTaskTile(std::string_view taskName) {
    const MainDialog* const dialog = topDialog<MainDialog>();
    return dialog ? refTo(dialog->getTaskTile(taskName)) : nullptr;
}

Ref<display::DisplayObject> findLevelBar() {
    const MainDialog* const dialog = topDialog<MainDialog>();
    return dialog ? refTo(&dialog->getProgressBar()) : nullptr;
}

// The message.

void MetaDialogUtil::execute() {
    _target = _findTarget();
    if (_target) {
        MapDialogUtil::execute();
    }
}

/// A list that was laid out again has a new target.
void MetaDialogUtil::resize() {
    if (const Ref<display::DisplayObject> target = _findTarget()) {
        view().message().updateTarget(target);
        view().message().updatePosition();
    }
}

std::string MetaDialogUtil::getActionType() const {
    const std::vector<player::TutorialActionsData>& actions = steps().stepData().actions;
    if (actions.size() < 2) {
        return {};
    }
    const std::string& type = actionsData().actionType;
    const auto duplicateCount =
        std::ranges::count(actions.data(), &actionsData(), type, &player::TutorialActionsData::actionType);
    return duplicateCount > 0 ? type + std::to_string(duplicateCount) : type;
}

// Arrows.

void MetaArrowUtil::execute() {
    const auto& arrow = actionsData().arrowData;
    if (const Ref<display::DisplayObject> target = _findTarget(); target && arrow && !arrow->direction.empty()) {
        view().showArrow({{*arrow, target}});
    }
}

TaskArrowUtil::TaskArrowUtil(const std::string& taskName)
    : MetaArrowUtil([taskName] { return findTaskButton(taskName); }) {}

void TaskArrowUtil::execute() {
    if (MainDialog* const dialog = topDialog<MainDialog>()) {
        _subscriptions.on(*dialog, MainDialog::EVENT_CHANGE_TAB, [] { view().hideArrow(); });
    }
    MetaArrowUtil::execute();
}

void MetaDecorStyleArrowUtil::execute() {
    const farm::MetagameBuildStylesMenu* const chooser = farm::MetagameBuildStylesMenu::instance();
    if (!chooser || !chooser->visible() || !actionsData().arrowData) {
        return;
    }
    std::vector<flow::ShowArrowData> arrows;
    for (const Ref<display::DisplayObject>& item : chooser->getTutorItems(!_isConfirm)) {
        arrows.push_back({*actionsData().arrowData, item});
    }
    view().showArrow(arrows);
}

// Holes.

void DrawBlockerForTargetUtill::execute() {
    if (const Ref<display::DisplayObject> target = _findTarget()) {
        view().drawBlockerBounds(target);
    }
}

void DrawBlockerTaskTileUtill::execute() {
    resize();
    // The dialog then lists its tasks anew.
    _subscriptions.on(player::User::instance().tasks(), player::UserEvent::TASK_CREATED,
                      [this] { _subscriptions.after(0.05, [this] { steps().resize(); }); });
}

/// The task has one hole, and the stars that pay for it have another. A turned window has new tiles, too.
void DrawBlockerTaskTileUtill::resize() {
    if (const Ref<display::DisplayObject> tile = findTaskTile(_taskName)) {
        const Ref<display::DisplayObject> stars = refTo(topDialog<MainDialog>()->getElement("PanelStars"));
        const Rectangle box = tile->getBounds(tile.get());
        const Rectangle balance = stars->getBounds(stars.get());
        view().drawMultiRoundBlocker({{tile, box.center(), box.width / 2 + 10, box.height / 2 + 15},
                                      {stars, balance.center(), balance.width / 2, balance.height / 2}});
    }
}

void TaskLevelDrawBlockerForProgressUtill::execute() {
    constexpr float AREA_W = 16;
    constexpr float AREA_Y = 8;
    static const player::RewardData NO_PRESENT;
    const MainDialog* const dialog = topDialog<MainDialog>();
    if (!dialog) {
        return;
    }
    const farm::FarmLevelDO& next =
        farm::FarmGameConfig::instance().farmLevels.getLevelData(farm::FarmUser::instance().level() + 1);
    dialogs::LevelProgressBarWithPresents& bar = dialog->getProgressBar();
    bar.setReward(make<farm::FarmLevelRewardData>(next, NO_PRESENT, true, next.xp / 2, next.xp));
    const Rectangle box = bar.getBounds(&bar);
    view().drawMultiRoundBlocker({{refTo(&bar), box.center(), box.width / 2 + AREA_W, box.height / 2 + AREA_Y}});
}

void TaskLevelDrawBlockerForProgressUtill::onDispose() {
    if (const MainDialog* const dialog = topDialog<MainDialog>()) {
        dialog->getProgressBar().setCurrentLevel();
    }
}

void MetaAnalyticsSendStartStepUtil::execute() {
    if (const auto& key = actionsData().analyticsKey) {
        steps().currentStartedData = &actionsData();
        player::CategoryTutorial::sendMetaEvent(steps().stepData().tutorialType, actionsData().actionId, *key);
    }
}

}  // namespace game::lessons
