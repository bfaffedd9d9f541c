#pragma once

#include "shell/states/GameStateData.h"
#include "shell/states/IGameState.h"

namespace game::shell {

/// What the modules below `flow` need of the state manager.
class IStateManager {
public:
    virtual ~IStateManager() = default;

    /// Null before the first state.
    virtual IGameState* currentState() const = 0;
    /// Asks for a switch to the state with this id.
    virtual void manualStateRequest(std::string_view stateName, const GameStateData& data) = 0;
    /// A synchronisation has changed the player's levels or locations: the current state has to show them anew.
    virtual void requestRestartStateAfterSync() = 0;
};

}  // namespace game::shell
