/*
 * Finds the moment for three lessons around the farm's main dialog, and keeps each in step with
 * the dialog's events. A wait hangs on `_visit` or, for the camera's flight, on `_zoom`; clearing
 * such a set drops its listeners, timers and holds together, which is how a wait is broken off.
 * When the moment has come, control passes to the base through tryStartTutorial() or
 * checkEmptyScenario(), and the prepareAndStart() overrides hang the run's own listeners on
 * `_running`. The first lesson listens for the farm's state itself, while the others begin in
 * metagameStateHandler().
 */
#include "lessons/farm/mainDialogLessons.h"

#include <algorithm>

#include "farm/field/farmDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "lessons/farm/metaUtils.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/dialogs/DialogEvent.h"
#include "shell/states/StateIds.h"

namespace game::lessons {

using farm::META_MAIN_DIALOG;
using shell::DialogEvent;
using ui::DialogManager;

namespace {

constexpr const char* FIRST_TASK_CHANNEL = "MetaTutorialTaskDialog1Steps";

bool isTaskWaiting(const player::TutorialStepData& lesson) {
    return player::User::instance().tasks().checkTaskStartedAndNotInProgress(getTaskName(lesson));
}

bool isMainDialogOpen() {
    return DialogManager::getInstance().isWindowOpened(META_MAIN_DIALOG.id);
}

}  // namespace

// The first task.

void MetaTutorialTaskDialog1Steps::subscribe() {
    // Takes the place of the base's subscribe() and doesn't call it, so this lesson begins with
    // the state switch alone.
    _waiting.on(ed(), flow::StateEvent::STATE_SWITCHED, [this](flow::StateEvent& event) {
        if (event.stateId == shell::StateIds::FARM) {
            metagameStateInitHandler();
        }
    });
}

// Puts the camera far out before the farm reports its start, so that zoomIn() has a height to come
// down from. A finished lesson, or a task that isn't waiting, leaves the camera alone.
void MetaTutorialTaskDialog1Steps::metagameStateInitHandler() {
    constexpr float FAR_ZOOM = 0.3F;
    if (isStepCompete() || !isTaskWaiting(stepData())) {
        return;
    }
    Cc::logch(FIRST_TASK_CHANNEL, "metagameStateInitHandler");
    farm::BuilderState& state = *farm::BuilderState::instance();
    ui::UIScrollZoomController& camera = state.scroll();
    camera.setManualInputEnable(false);
    // Gives the camera back to the player whenever `_zoom` is cleared, be it by the landing or by
    // the end of the visit.
    _zoom.hold(Hold(&camera, [&camera] { camera.setManualInputEnable(true); }));
    state.scrollZoom(FAR_ZOOM);
    // Without this, a visit that ends in mid-flight would leave the camera locked and the landing
    // still pending.
    _visit.hold(Hold([this] { _zoom.clear(); }));
    _visit.on(ed(), farm::BuilderState::METAGAME_STARTED, [this] { zoomIn(); });
}

void MetaTutorialTaskDialog1Steps::zoomIn() {
    constexpr float SECONDS = 1.6F;
    Cc::logch(FIRST_TASK_CHANNEL, "metagameStateHandler");
    farm::BuilderState& state = *farm::BuilderState::instance();
    // Clearing `_zoom` drops both the event and the timer, so whichever comes second can't start
    // the lesson again.
    const auto onZoomComplete = [this] {
        Cc::logch(FIRST_TASK_CHANNEL, "onZoomComplete");
        _zoom.clear();
        tryStartTutorial();
    };
    _zoom.hold(DialogManager::getInstance().showWaitScreen(shell::WaitScreen::Invisible));
    // Both ways out are set before the flight begins, so a zoom that completes at once is still
    // heard. The timer fires after 2 * 1.6 = 3.2 seconds, well behind an undisturbed landing.
    _zoom.on(state.scroll(), ui::UIScrollZoomController::ZOOM_COMPLETE, onZoomComplete);
    _zoom.after(2 * SECONDS, onZoomComplete);  // a speech that sets the zoom ends this one without the event
    state.scrollZoom(state.scroll().defaultZoom(), true, SECONDS);
}

void MetaTutorialTaskDialog1Steps::prepareAndStart() {
    TutorialMetaSteps::prepareAndStart();
    nextWhenOpened({META_MAIN_DIALOG.id});
    // The hints go as soon as the dialog begins to close, but the action ends later, when it has
    // closed.
    _running.on(ed(), DialogEvent::START_CLOSING_DIALOG, [](DialogEvent& event) {
        if (event.queueNode->windowName == META_MAIN_DIALOG.id) {
            view().hideAll();
        }
    });
    onDialog(_running, DialogEvent::CLOSE_DIALOG, [this](std::string_view id) {
        if (id == META_MAIN_DIALOG.id) {
            next();
        }
    });
}

// A later task.

std::string_view MetaTutorialMainDialogSteps::hostDialog() const {
    return META_MAIN_DIALOG.id;
}

// Listens and also looks at once, because the task may be waiting already or may be created during
// the visit.
void MetaTutorialTaskDialog2Steps::metagameStateHandler() {
    _visit.on(player::User::instance().tasks(), player::UserEvent::TASK_CREATED, [this] { cheskStartTask(); });
    cheskStartTask();
}

void MetaTutorialTaskDialog2Steps::cheskStartTask() {
    if (!isMetaState() || !isTaskWaiting(stepData())) {
        return;
    }
    // Drops the TASK_CREATED listener, so that another task can't start this twice. It has to come
    // before the lines below, whose listeners and holds it would drop too.
    _visit.clear();
    onDialog(_visit, DialogEvent::CLOSE_DIALOG, [this](std::string_view id) {
        // Unless it is the former one, and the lesson's own is about to open.
        if (!prepared() && id == META_MAIN_DIALOG.id && !DialogManager::getInstance().hasWindow(id)) {
            clean();
        }
    });
    _clickBlocker = ui::BlockerManager::getInstance().createTransparentBlocker();
    // A visit that ends before startTutorialCallback() takes the blocker along.
    _visit.hold(Hold([this] { _clickBlocker.destroy(); }));
    if (isMainDialogOpen()) {
        _visit.after(0.3, [this] { waitStart(); });
    } else {
        DialogManager::getInstance().createWindow(META_MAIN_DIALOG);
        _visit.after(0.4, [this] { startTutorialCallback(); });
    }
}

// Looks again, since the dialog may have closed during the 0.3 seconds; the lesson then isn't
// started from here.
void MetaTutorialTaskDialog2Steps::waitStart() {
    if (isMainDialogOpen()) {
        _visit.after(delayAnimationWindow(), [this] { startTutorialCallback(); });
    } else {
        Cc::error("Main dialog will be colsed before!!! TutorialType: " + stepData().tutorialType);
    }
}

// Takes the longest remainder among the tile's tweens: with 0.5 and 0.2 seconds left, the lesson
// starts 0.5 seconds later. Without a tile or a tween it is 0.
double MetaTutorialTaskDialog2Steps::delayAnimationWindow() const {
    double seconds = 0;
    if (const Ref<display::DisplayObject> tile = findTaskTile(getTaskName(stepData()))) {
        for (const tween::Tween& motion : tween::Tweens::of(tile.get())) {
            seconds = std::max(seconds, motion.totalTime() - motion.elapsed());
        }
    }
    return seconds;
}

void MetaTutorialTaskDialog2Steps::startTutorialCallback() {
    _clickBlocker.destroy();
    checkEmptyScenario();
}

void MetaTutorialTaskDialog2Steps::prepareAndStart() {
    TutorialMetaSteps::prepareAndStart();
    for (const auto& type : {DialogEvent::OPEN_DIALOG, DialogEvent::CLOSE_DIALOG}) {
        _running.on(ed(), type, [this] { next(); });
    }
}

// The second farm level.

void MetaTutorialNewFarmLevelSteps::metagameStateHandler() {
    _visit.on(farm::FarmUser::instance(), farm::FarmGameEvent::BEFORE_LEVEL_CHANGED, [this] { cheskLevelUp(); });
}

// The event comes before the level moves, so 1 is the level that the player is leaving.
void MetaTutorialNewFarmLevelSteps::cheskLevelUp() {
    if (isMetaState() && farm::FarmUser::instance().level() == 1) {
        openMainDialog();
    }
}

/// A harvest may have brought the level, and goes on first.
void MetaTutorialNewFarmLevelSteps::openMainDialog() {
    if (field().isToolInUse()) {
        // Asks again until the tool is put down. The timer hangs on `_visit` and so ends with it.
        _visit.after(LOOK_AGAIN_SECONDS, [this] { openMainDialog(); });
        return;
    }
    if (!isMainDialogOpen()) {
        DialogManager::getInstance().createWindow(META_MAIN_DIALOG, make<farm::MetagameMainDialogParams>("tasks"));
    }
    checkEmptyScenario();
}

/// The lock comes behind the gate, because a speech that the gate waits for needs its dialog.
void MetaTutorialNewFarmLevelSteps::prepareAndStart() {
    _running.hold(DialogManager::getInstance().addLockShow());
    TutorialMetaSteps::prepareAndStart();
    onDialog(_running, DialogEvent::CLOSE_DIALOG, [this](std::string_view id) {
        if (id == META_MAIN_DIALOG.id) {
            clean();
        }
    });
}

// The check matters when the call comes from the dialog's own closing, as there may be no window
// left to close.
void MetaTutorialNewFarmLevelSteps::clean() {
    TutorialMetaSteps::clean();
    if (isMainDialogOpen()) {
        DialogManager::getInstance().closeWindow(META_MAIN_DIALOG.id);
    }
}

}  // namespace game::lessons
