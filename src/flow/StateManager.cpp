/*
 * Replaces one state by another in two stages. A request passes through the proxy to startState(),
 * which builds the new state and hands it to the loader while the old one is kept. The loader
 * later calls switchState(), which retires the old state and builds the new one's view, and then
 * stateStarted(). Handlers of a state may request another one at almost any step, so the methods
 * hold their own reference and compare it with the current state before they go on.
 */
#include "flow/StateManager.h"

#include <fmt/format.h>

#include "assets/CoreLoaderBase.h"
#include "flow/DowntimeController.h"
#include "flow/loading/UltimateStateLoader.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/session/SessionManager.h"
#include "player/notifications/NotificationsManager.h"
#include "shell/states/StateIds.h"

namespace game::flow {

using player::M3Repository;

namespace {

constexpr const char* CHANNEL = "StateManager";

}  // namespace

void StateManager::construct() {
    _stateLoader = make<UltimateStateLoader>(*this);
    _stateEventProxy = make<StateEventProxy>();
    _stateEventProxy->addEventListener(StateEvent::REQUEST_STATE, {this, &StateManager::requestState});
    _stateEventProxy->addEventListener(StateEvent::REQUEST_RELOAD_STATE, {this, &StateManager::requestReloadState});
    // The manager's own requests take the same way as those of the states, so the processor sees
    // manualStateRequest() too.
    _stateEventProxy->addEvents(*this);

    M3Repository& repository = M3Repository::getInstance();
    repository.stateManager = this;
    repository.resizer()->addEventListener(shell::GameResizer::GAME_RESIZE, {this, &StateManager::onResize});
    DowntimeController::getInstance().initialise(*this);
}

void StateManager::dispose() {
    _stateLoader->dispose();
    // With the table empty, startState() turns down any request made while the states are torn
    // down.
    _stateClasses.clear();
    for (Ref<GameState>* state : {&_oldState, &_currentState}) {
        retire(*state);
    }
    tween::Tweens::killTweensOf(this);
    M3Repository::getInstance().stateManager = nullptr;
}

void StateManager::addState(std::string_view stateId, Factory factory) {
    _stateClasses.insert_or_assign(std::string(stateId), std::move(factory));
}

GameState* StateManager::getState(std::string_view stateId) const {
    // The current state comes first because both can have the same id, as when one map replaces
    // another.
    for (GameState* state : {_currentState.get(), _oldState.get()}) {
        if (state && state->stateName() == stateId) {
            return state;
        }
    }
    return nullptr;
}

// Requests.

void StateManager::manualStateRequest(std::string_view stateName, const shell::GameStateData& data) {
    dispatchEvent(StateEvent(StateEvent::REQUEST_STATE, stateName, data));
}

void StateManager::requestRestartStateAfterSync() {
    if (const Ref<GameState> state = _currentState) {
        state->restartAfterSync();
    }
}

void StateManager::requestState(StateEvent& event) {
    if (_currentState && _currentState->stateName() == event.stateId) {
        Cc::warnch(CHANNEL, "State is running");  // as when the map goes to another location
    }
    updateState();
    startState(event.stateId, event.stateData, true);
}

void StateManager::requestReloadState(StateEvent& event) {
    if (!_currentState) {
        throw std::logic_error("requestReloadState currentState == null");
    }
    updateState();
    startState(event.stateId, event.stateData, false);
}

void StateManager::updateState() {
    ui::DialogManager::getInstance().closeAll();
    Cc::logch(CHANNEL, fmt::format("update state: {}", _currentState ? _currentState->stateName() : "null"));
}

// A switch.

void StateManager::startState(const std::string& name, const shell::GameStateData& data, bool deactivateOld) {
    Cc::logch(CHANNEL, "try start state: " + name);
    // An unknown id ends here, before either state has been touched.
    if (!hasState(name)) {
        Cc::errorch(CHANNEL, "no state for: " + name);
        return;
    }
    announce(StateEvent::STATE_LOAD, name);

    // A state that was only half loaded has nothing on the screen. The one before it stays the old state, and so stays
    // visible until the load view covers it.
    if (_oldState && _currentState && !_currentState->initialized()) {
        retire(_currentState);
    } else {
        retire(_oldState);
        _oldState = std::exchange(_currentState, nullptr);
    }
    // This catches a first state that is replaced during its load: it has just become the old
    // state, but has nothing to show.
    if (_oldState && !_oldState->initialized()) {
        retire(_oldState);
    }
    // A reload leaves the old state active here; switchState() deactivates it later.
    if (_oldState && deactivateOld) {
        _oldState->setActive(false);
    }
    _stateStarted = false;

    const Ref<GameState> state = _stateClasses.at(name)();
    context::AppContext::current().injector().injectInto(*state);
    // The state becomes current and its requests are heard before setData() and initilizeLoad()
    // run, because either may already ask for another state. That nested request then finds this
    // one as the current state and retires it.
    _currentState = state;
    _stateEventProxy->addEvents(*state);
    state->setData(data);
    state->initilizeLoad();
    if (_currentState != state) {  // it has asked for another state already
        return;
    }
    // Cancelling is heard only during a load: stateStarted() and the cancel handler both release
    // this listener.
    _hearingCancel = assets::CoreLoaderBase::getInstance()->loader()->listen(events::Event::CANCEL,
                                                                             {this, &StateManager::onStateLoadCancel});
    _stateLoader->startLoad(state, _oldState);
    player::SessionManager::sendGameStateForSessionEnd(state->stateName());
}

void StateManager::switchState() {
    const Ref<GameState> state = _currentState;
    if (_oldState) {
        _oldState->setActive(false);
    }
    ui::DialogManager::getInstance().closeAll();
    // The old state is stopped and its assets unlocked before the new one builds its view, so the
    // two are never built at the same time.
    retire(_oldState);
    if (!state->initialized()) {
        try {
            state->initialize();
        } catch (...) {
            // The base initialize() sets the flag at once, so an exception after it would leave a
            // half-built state marked as initialized. With the flag cleared, the next request
            // retires it without calling stop().
            state->markUnbuilt();
            throw;
        }
    }
    // If initialize() has asked for another state, this one is already retired and its switch must
    // not be announced.
    if (_currentState != state) {
        return;
    }
    ui::DialogManager::getInstance().removeAllLocks();
    announce(StateEvent::STATE_SWITCHED, state->stateName());
    announce(StateEvent::STATE_RESIZED);
}

void StateManager::stateStarted() {
    const Ref<GameState> state = _currentState;
    _hearingCancel.release();
    state->start();
    // When start() itself requests a state, the started flag stays false, as startState() has set
    // it for the new load.
    if (_currentState != state) {
        return;
    }
    player::NotificationsManager::getInstance().initialize();
    _stateStarted = true;
    announce(StateEvent::STATE_STARTED, state->stateName());
}

/// Stops the state if it ran, and frees it in the next frame: one of its own methods may be running.
void StateManager::retire(Ref<GameState>& state) {
    // The parameter refers to a member that a nested request may change, so the work is done on a
    // copy. The member is cleared below only if it still holds the same state.
    const Ref<GameState> retired = state;
    if (!retired) {
        return;
    }
    // The listeners go first, so that a request made from stop() or dispose() no longer reaches
    // the manager.
    _stateEventProxy->removeEvents(*retired);
    retired->setActive(false);
    retired->unlockStateAssets();
    if (retired->initialized()) {
        retired->stop();
    }
    retired->dispose();
    if (state == retired) {
        state = nullptr;
    }
    // The empty callback does nothing but own the last reference until the next frame.
    tween::Delayed::call(0, this, [retired] {});
}

void StateManager::onStateLoadCancel(events::Event& /*event*/) {
    _hearingCancel.release();
    cancelLoadState();
}

void StateManager::cancelLoadState() {
    // The state's own answer wins, then the old state, then the main menu. If a level without an
    // answer is cancelled on the way from the map, the map's data is requested under the map's id,
    // and a new map is built from it.
    shell::GameStateData target{.stateName = shell::StateIds::MAIN_MENU};
    if (const auto wayOut = _currentState ? _currentState->getCancelStateData() : std::nullopt) {
        target = *wayOut;
    } else if (_oldState) {
        target = _oldState->data();
        target.stateName = _oldState->stateName();
    }
    manualStateRequest(target.stateName, target);
}

// The window.

void StateManager::onResize(events::Event& /*event*/) {
    // A state that is still loading has no view to resize, but the event is announced all the
    // same.
    if (_currentState && _currentState->initialized()) {
        _currentState->resize();
    }
    announce(StateEvent::STATE_RESIZED);
}

void StateManager::announce(events::EventOf<StateEvent> type, std::string_view stateId) const {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(StateEvent(type, stateId));
}

}  // namespace game::flow
