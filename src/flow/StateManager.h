// The game shows one state at a time: the main menu, the map, a level or the farm.
//
//     request -> StateEventProxy -> StateManager builds the state -> UltimateStateLoader runs its load tasks behind a
//     load view -> the last task switches the states -> the view goes -> the new state starts
#pragma once

#include <functional>
#include <map>
#include <string>

#include "flow/GameState.h"
#include "flow/StateEventProxy.h"
#include "platform/context/AppContext.h"
#include "shell/states/IStateManager.h"

namespace game::flow {

class StateEvent;

/// Has the table of states by id, and replaces the current state on request. It announces the steps of each switch as
/// StateEvents on the application's shared dispatcher.
///
/// The load tasks begin in the frame after the request, so the running state is never stopped inside the call that
/// asked for another. A request during a load abandons that load.
class StateManager : public events::EventDispatcher, public shell::IStateManager {
public:
    using Factory = std::function<Ref<GameState>()>;

    static StateManager& getInstance() { return context::AppContext::get<StateManager>(); }

    void construct() override;
    void dispose() override;

    /// Replaces an earlier entry of this id. The manager injects into what the factory returns.
    void addState(std::string_view stateId, Factory factory);
    template <std::derived_from<GameState> State>
    void addState(std::string_view stateId) {
        addState(stateId, [] { return make<State>(); });
    }
    bool hasState(std::string_view stateId) const { return _stateClasses.contains(stateId); }

    void manualStateRequest(std::string_view stateName, const shell::GameStateData& data) override;
    void requestRestartStateAfterSync() override;
    /// Abandons the running load, for the state that it names as its way out, or the previous one, or the main menu.
    void cancelLoadState();

    /// The state that runs or is being loaded; null before the first.
    GameState* currentState() const override { return _currentState.get(); }
    /// The state that is being replaced, until the switch.
    GameState* oldState() const { return _oldState.get(); }
    /// The current or else the old state, if it has this id.
    GameState* getState(std::string_view stateId) const;
    bool isStateStarted() const { return _stateStarted; }
    StateEventProxy& eventProxy() const { return *_stateEventProxy; }

    // For the loader.

    /// Closes all dialogs, stops the old state and initializes the current one.
    void switchState();
    void stateStarted();

private:
    void requestState(StateEvent& event);
    void requestReloadState(StateEvent& event);
    void updateState();
    void startState(const std::string& name, const shell::GameStateData& data, bool deactivateOld);
    void retire(Ref<GameState>& state);
    void onStateLoadCancel(events::Event& event);
    void onResize(events::Event& event);
    void announce(events::EventOf<StateEvent> type, std::string_view stateId = {}) const;

    std::map<std::string, Factory, std::less<>> _stateClasses;
    Ref<StateEventProxy> _stateEventProxy;
    Ref<UltimateStateLoader> _stateLoader;
    Ref<GameState> _currentState;
    Ref<GameState> _oldState;
    Hold _hearingCancel;
    bool _stateStarted = false;
};

}  // namespace game::flow
