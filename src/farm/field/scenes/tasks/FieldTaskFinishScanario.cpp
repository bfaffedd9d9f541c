/*
 * Holds the farm still while a finished building appears, then fires the task's completion
 * trigger. start() locks the showing of dialogs, blocks clicks and works out the wait;
 * openDialog() runs when the wait is over and ends the scene. abort() clears the blocker and the
 * firework, so an early end leaves neither behind.
 */
#include "farm/field/scenes/tasks/FieldTaskFinishScanario.h"

#include "assets/libraries/AssetManager.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/user/FarmZonesManager.h"
#include "platform/util/Cc.h"
#include "player/UIEvent.h"
#include "services/text/T.h"
#include "widgets/farm/UIMessage.h"

namespace game::farm {

namespace {

bool isMainOpened() {
    return ui::DialogManager::getInstance().hasWindow(META_MAIN_DIALOG.id);
}

}  // namespace

void FieldTaskFinishScanario::start() {
    AnimationScenarioBase::start();
    // Ends before anything is locked; the trigger isn't fired on this path.
    if (isMainOpened()) {
        abortAndDelete();
        return;
    }
    hold(ui::DialogManager::getInstance().addLockShow());
    _clickBlocker = ui::BlockerManager::getInstance().createTransparentBlocker();
    double seconds = 1.5;
    if (const Ref<BuildingBase> building = findGoalBuilding()) {
        const double appearing = building->view()->getAnimLength("_create");
        // An appearance of 2 seconds gives 2.5; without a building or such an animation it stays
        // at 1.5. A firework of 3 seconds adds 0.6 * 3 = 1.8.
        seconds = (appearing > 0 ? appearing + 0.5 : seconds) + fierworkAnimation(*building);
    }
    after(seconds, [this] { openDialog(); });
}

void FieldTaskFinishScanario::abort() {
    _clickBlocker.destroy();
    if (_firework) {
        _firework->removeFromParent(true);
    }
    AnimationScenarioBase::abort();
}

Ref<BuildingBase> FieldTaskFinishScanario::findGoalBuilding() const {
    // The first goal of type ON_FIELD whose building is found wins; goals of other types are
    // passed over.
    for (const player::TaskDataGoal& goal : _task->config->goal) {
        if (Ref<BuildingBase> building = goal.type == FarmGoal::ON_FIELD ? findBuilding(goal.name) : nullptr) {
            return building;
        }
    }
    return nullptr;
}

double FieldTaskFinishScanario::fierworkAnimation(BuildingBase& building) {
    constexpr double WATCHED_SHARE = 0.6;
    if (!FarmZonesManager::isZoneQuest(_task->name())) {
        return 0;
    }
    widgets::UIMessage::show(services::T::domainText("builder", "open_zone"), {}, &building, "Complement_7");
    const auto firework = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("saluteBig");
    if (!firework) {
        return 0;
    }
    firework->gotoAndPlay("default");
    firework->touchable = false;
    building.addChild(firework);
    _firework = firework;
    return WATCHED_SHARE * firework->totalTime();
}

void FieldTaskFinishScanario::openDialog() {
    _clickBlocker.destroy();
    // Must listen before the trigger is fired, because the scene ends right after that call.
    on(ed(), player::UIEvent::NO_SPEECH_TRIGGERED, [this](events::Event&) {
        Cc::log("FieldTaskFinishScanario try openDialog MetaMain");
        // The farm may have been left, or the dialog opened, by the time the event arrives.
        if (BuilderState::instance() == &state() && !isMainOpened()) {
            ui::DialogManager::getInstance().createWindow(META_MAIN_DIALOG);
        }
    });
    _task->trigerComplete();
    abortAndDelete();
}

}  // namespace game::farm
