/*
 * Supplies the default behaviour of a state: it queues the common load tasks, answers show() and
 * hide() at once with their completion events, and sends its wishes for another state as events on
 * itself. A subclass that animates its entry or exit has to dispatch those completion events
 * itself when it is done. The initialized flag, set by initialize() and cleared by stop(), decides
 * whether a retired state gets stopped.
 */
#include "flow/GameState.h"

#include "assets/libraries/AssetManager.h"
#include "flow/StateManager.h"
#include "flow/loading/UltimateStateLoader.h"
#include "flow/loading/loadTasks.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "player/analytics/Analytics.h"
#include "shell/FPSCounter.h"

namespace game::flow {

const ClassInfo& GameState::info() {
    static const ClassInfo info = ClassInfo::of<GameState, EventDispatcher>("flow.GameState")
                                      .inject(&GameState::_dialogManager)
                                      .inject(&GameState::_soundManager)
                                      .inject(&GameState::_ed);
    return info;
}

void GameState::dispose() {
    tween::Tweens::killTweensOf(this);
    _lockedAssets.clear();
}

void GameState::createLoadTasks(UltimateStateLoader& loader) {
    loader.createTask<LoadLanguage>();
    loader.createTask<LoadScenario>();
    loader.createTask<LoadAdditionalData>();
    loader.createTask<LoadServerData>();
    loader.createTask<LoadLockStateAssets>();
    loader.createTask<LoadStaticData>();
}

void GameState::lockAsset(const std::string& name) {
    _lockedAssets.push_back(assets::AssetManager::hold(name));
}

void GameState::initialize() {
    _initialized = true;
    player::Analytics::track("init", "9.State loaded", std::string(stateName()));
}

void GameState::show() {
    dispatchEvent(events::Event(SHOW_COMPLETE));
}

void GameState::start() {
    constexpr double SLOW_FIRST_FRAMES = 2;  // seconds that the average frame rate leaves out
    // The call belongs to this state, so a stop() within the two seconds cancels it. A state left
    // after one second never resets the counter.
    tween::Delayed::call(SLOW_FIRST_FRAMES, this, [] { shell::FPSCounter::getInstance().reset(); });
}

void GameState::hide() {
    dispatchEvent(events::Event(HIDE_COMPLETE));
}

void GameState::stop() {
    _initialized = false;
    tween::Tweens::killTweensOf(this);
}

void GameState::requestState(std::string_view stateId, const shell::GameStateData& data) {
    dispatchEvent(StateEvent(StateEvent::REQUEST_STATE, stateId, data));
}

void GameState::requestReloadState(std::string_view stateId, const shell::GameStateData& data) {
    dispatchEvent(StateEvent(StateEvent::REQUEST_RELOAD_STATE, stateId, data));
}

void GameState::cancelLoadState() {
    // A state that has been replaced must not cancel the load of its successor, so only the
    // current one gets through.
    if (StateManager& manager = StateManager::getInstance(); manager.currentState() == this) {
        manager.cancelLoadState();
    }
}

}  // namespace game::flow
