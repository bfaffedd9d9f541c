/*
 * Takes the game from one state to the next by building a chain of tasks and following its events.
 * startLoad() abandons the previous chain, then fills _load with the states and the view; this has
 * to come before the first createTask(), since addTask() hands _load to the task. Progress goes to
 * the view, and completion activates and shows the new state. Until one load has completed, the
 * chain ends in LoadFirstFinish, later in LoadFinish.
 */
#include "flow/loading/UltimateStateLoader.h"

#include <fmt/format.h>

#include "flow/StateManager.h"
#include "flow/loading/framingTasks.h"
#include "flow/views/createLoadingView.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/time/TimeUtil.h"
#include "shell/states/StateIds.h"

namespace game::flow {

namespace {

constexpr const char* LOADER_NAME = "UltimateStateLoader";

}  // namespace

void UltimateStateLoader::startLoad(const Ref<GameState>& newState, const Ref<GameState>& oldState) {
    killOldTasks();
    player::CategoryCommon::getInstance().loaderStartTime = player::TimeUtil::localTimeSeconds();
    const bool isFirst = !_hasCompletedALoad;
    // Only a first load that leads to the map goes without the blocker.
    if (!isFirst || newState->stateName() != shell::StateIds::MAP) {
        Cc::logch("lock", LOADER_NAME);
        _clickOverlayScenery = ui::BlockerManager::getInstance().createTransparentBlocker();
    }
    player::SessionManager::sendLoadingStateForSessionEnd(true);
    _load = {newState, oldState, createLoadingView(isFirst, oldState, newState)};

    _loadTasks = make<LoadTasksController>();
    createTask<LoadStart>();
    newState->createLoadTasks(*this);
    if (isFirst) {
        createTask<LoadFirstFinish>();
    } else {
        createTask<LoadFinish>();
    }
    _loadTasks->addEventListener(events::Event::PROGRESS, {this, &UltimateStateLoader::progressLoad});
    _loadTasks->addEventListener(events::Event::COMPLETE, {this, &UltimateStateLoader::completeLoad});
    tween::Delayed::call(0, _loadTasks.get(), &LoadTasksController::startLoad);
}

void UltimateStateLoader::addTask(const Ref<AbstractLoadTask>& task) {
    // This comes before needLoad(), because some tasks ask their state there, as LoadStaticData
    // does.
    task->setLoad(_load);
    if (task->needLoad()) {
        _loadTasks->addTask(task);
    }
}

void UltimateStateLoader::killOldTasks() {
    unlockClicks();
    // The field is emptied before the disposal, so nothing that runs meanwhile finds the abandoned
    // chain in it.
    if (const Ref<LoadTasksController> tasks = std::exchange(_loadTasks, nullptr)) {
        tasks->dispose();
    }
    if (const Ref<ILoadView> view = std::exchange(_load, {}).view) {
        view->updateProgress(0);
        view->killView();
    }
}

void UltimateStateLoader::unlockClicks() {
    if (_clickOverlayScenery) {
        Cc::logch("unlock", LOADER_NAME);
        _clickOverlayScenery.reset();
    }
}

void UltimateStateLoader::progressLoad(events::Event& /*event*/) {
    // The cast cuts the fraction off: 0.876 is shown as 87.
    _load.view->updateProgress(static_cast<int>(_loadTasks->progress() * 100));
}

void UltimateStateLoader::completeLoad(events::Event& /*event*/) {
    _hasCompletedALoad = true;
    _loadTasks = nullptr;
    // The fields are cleared before the state is shown. If it asks for another load from there,
    // startLoad() fills them anew, and nothing below overwrites them.
    const Ref<GameState> state = std::exchange(_load, {}).state;
    unlockClicks();
    Cc::logch(LOADER_NAME, fmt::format("completeAll {}", state->stateName()));
    state->setActive(true);
    state->show();
    player::SessionManager::sendLoadingStateForSessionEnd(false);
    if (_manager.currentState() == state.get()) {
        _manager.stateStarted();
    }
}

}  // namespace game::flow
