/*
 * Counts idle seconds and turns them into notices for the current state and for listeners. The
 * juggler drives advanceTime, which raises one clock for the game and one for the state; a touch
 * or TRACK_ACTIVITY leads to onActivity, which sets both to zero. Both paths use tellListeners,
 * which skips a listener that already had the same notice. initialise must come first, since both
 * paths need the state manager that it stores.
 */
#include "flow/DowntimeController.h"

#include <algorithm>

#include "display/tree/Scenery.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "platform/context/AppContext.h"
#include "player/GameEvent.h"
#include "player/M3Repository.h"

namespace game::flow {

using player::GameEvent;
using player::M3Repository;

DowntimeController& DowntimeController::getInstance() {
    return context::AppContext::getOrAdd<DowntimeController>();
}

void DowntimeController::initialise(shell::IStateManager& stateManager, float gameInactiveTimeout) {
    _stateManager = &stateManager;
    if (gameInactiveTimeout > 0) {
        _gameGlobalTimeout = gameInactiveTimeout;
    }
    display::Scenery::current->stage()->addEventListener(display::TouchEvent::TOUCH,
                                                         {this, &DowntimeController::activityHandler});
    M3Repository::getInstance().eventDispatcher().addEventListener(GameEvent::TRACK_ACTIVITY,
                                                                   {this, &DowntimeController::activityEventHandler});
    display::Scenery::current->juggler.add(this);
}

void DowntimeController::addListener(Callback callbackActive, Callback callbackInactive, float delay) {
    // Entries without a living callback are cleared out whenever a new one comes, so they don't
    // pile up.
    std::erase_if(_listeners, [](const DowntimeData& listener) {
        return !listener.callbackActive.isAlive() && !listener.callbackInactive.isAlive();
    });
    _listeners.push_back({std::move(callbackActive), std::move(callbackInactive), delay});
}

void DowntimeController::removeListener(const Callback& callbackActive, const Callback& callbackInactive) {
    const auto found = std::ranges::find_if(_listeners, [&](const DowntimeData& listener) {
        // An empty argument is not compared, as it could otherwise match a listener that left the
        // same callback empty.
        return (callbackActive && listener.callbackActive == callbackActive) ||
               (callbackInactive && listener.callbackInactive == callbackInactive);
    });
    if (found != _listeners.end()) {
        _listeners.erase(found);
    }
}

void DowntimeController::advanceTime(float time) {
    shell::IGameState* state = _stateManager->currentState();
    if (!state || !state->active()) {
        return;
    }
    // Only the timeout is renewed with the state; the idle time already counted carries over.
    if (state->stateName() != _lastStateName) {
        _lastStateName = state->stateName();
        _stateTimeout = state->getStateInactiveTimeout();
    }
    _timeStateInactive += time;
    _timeGameInactive += time;
    if (_timeGameInactive >= _gameGlobalTimeout) {
        _isGameActive = false;
    }
    tellListeners(DowntimeData::Told::Inactive);
    // A negative timeout turns this off. If the handler returns false, the clock runs on and the
    // state is asked again on the next call. After true, a timeout of 10 takes 10 more idle
    // seconds.
    if (_stateTimeout >= 0 && _timeStateInactive >= _stateTimeout && state->inactiveStateHandler()) {
        _notifyStateOnActive = true;
        _timeStateInactive = 0;
        _stateTimeout = state->getStateInactiveTimeout();
    }
}

void DowntimeController::activityHandler(display::TouchEvent& event) {
    const display::Touch* touch = event.getTouch(dynamic_cast<const display::DisplayObject*>(event.target()));
    if (touch && touch->phase() != display::TouchPhase::HOVER) {
        onActivity();
    }
}

void DowntimeController::onActivity() {
    _timeStateInactive = _timeGameInactive = 0;
    _isGameActive = true;
    // The exchange clears the flag before the handler runs, and even when there is no state, so an
    // idle notice is cancelled at most once.
    if (shell::IGameState* state = _stateManager->currentState(); std::exchange(_notifyStateOnActive, false) && state) {
        state->inactiveCancelStateHandler();
    }
    tellListeners(DowntimeData::Told::Active);
    events::EventDispatcher& dispatcher = M3Repository::getInstance().eventDispatcher();
    if (dispatcher.hasEventListener(GameEvent::ACTIVITY_USER)) {
        dispatcher.dispatchEvent(GameEvent(GameEvent::ACTIVITY_USER));
    }
}

void DowntimeController::tellListeners(DowntimeData::Told news) {
    const bool isActive = news == DowntimeData::Told::Active;
    const auto isDue = [&](const DowntimeData& listener) {
        // The delay must be exceeded: with 5, exactly 5 idle seconds are not enough.
        return listener.told != news && (isActive || _timeGameInactive > listener.delay);
    };
    // A callback may add and remove listeners, so the search starts over after each call.
    for (size_t calls = _listeners.size(); calls > 0; --calls) {
        // The loop makes at most as many calls as there were listeners at its start, so callbacks
        // that keep adding listeners can't hold it up forever.
        const auto due = std::ranges::find_if(_listeners, isDue);
        if (due == _listeners.end()) {
            return;
        }
        // Marked before the call, because the callback may change the list and `due` may then no
        // longer be valid.
        due->told = news;
        (isActive ? due->callbackActive : due->callbackInactive)();
    }
}

}  // namespace game::flow
