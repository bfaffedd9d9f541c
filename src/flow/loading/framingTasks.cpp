/*
 * Frames a load: LoadStart brings up the view, and one of the other two makes the switch at the
 * end. Each step starts from the callback of the one before. LoadFinish hides the old state, runs
 * preStateView(), switches, unloads resources after a short pause, and completes once endView()
 * has called back. LoadFirstFinish hides no state and completes straight after the switch.
 */
#include "flow/loading/framingTasks.h"

#include "assets/CoreLoaderBase.h"
#include "flow/StateManager.h"
#include "platform/tween/Delayed.h"
#include "player/analytics/vocabulary/CategoryInitialization.h"
#include "services/device/NativeAppHelper.h"
#include "shell/IPreloader.h"

namespace game::flow {

void LoadStart::loadInternal() {
    view().startView(unlessDisposed([this] { dispatchCompleteEvent(); }));
}

void LoadFinish::loadInternal() {
    if (!oldState()) {
        onOldStateHidden();
        return;
    }
    // The listener comes before hide(), so that a state which hides at once is heard too.
    on(*oldState(), GameState::HIDE_COMPLETE, [this] { onOldStateHidden(); });
    oldState()->hide();
}

void LoadFinish::onOldStateHidden() {
    view().preStateView(unlessDisposed([this] { switchStates(); }));
}

void LoadFinish::switchStates() {
    // Emptied before the switch; afterwards this would also remove whatever the new state had
    // queued.
    assets::CoreLoaderBase::getInstance()->loader()->removeAll();
    StateManager::getInstance().switchState();
    const auto unloadResources = [this] {
        services::NativeAppHelper::unloadResources(unlessDisposed([this] { endView(); }));
    };
    tween::Delayed::call(0.01, unlessDisposed(unloadResources));
}

void LoadFinish::endView() {
    view().endView(unlessDisposed([this] { dispatchCompleteEvent(); }));
}

void LoadFirstFinish::loadInternal() {
    view().preStateView(unlessDisposed([this] { switchStates(); }));
}

void LoadFirstFinish::switchStates() {
    shell::IPreloader& preloader = *shell::IPreloader::getInstance();
    preloader.cancelStateStackCheck();
    player::CategoryInitialization::sendEvent("PreloaderStartedState");
    ui::DialogManager::getInstance().dropWaitScreen();
    assets::CoreLoaderBase::getInstance()->loader()->removeAll();
    StateManager::getInstance().switchState();
    if (isDisposed()) {  // the state has asked for another, which the start screen has to cover as well
        return;
    }
    preloader.complete();
    dispatchCompleteEvent();
}

}  // namespace game::flow
