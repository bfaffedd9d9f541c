#pragma once

#include <string>

#include "platform/events/Event.h"
#include "shell/states/GameStateData.h"

namespace game::flow {

/// A request for a state, or an announcement of the state manager on the application's shared dispatcher.
class StateEvent : public events::Event {
public:
    // Requests; see GameState::requestState().
    static constexpr events::EventOf<StateEvent> REQUEST_STATE = "request_state";
    static constexpr events::EventOf<StateEvent> REQUEST_RELOAD_STATE = "request_reload_state";

    // The steps of a switch, in their order. They carry no data.
    static constexpr events::EventOf<StateEvent> STATE_LOAD = "stateLoad";  ///< the old state is still untouched
    static constexpr events::EventOf<StateEvent> STATE_SWITCHED =
        "stateSwitched";  ///< the new state is built, behind the load view
    static constexpr events::EventOf<StateEvent> STATE_STARTED = "stateStarted";  ///< the new state takes touches

    /// After a switch and after each resize of the window. It carries no id.
    static constexpr events::EventOf<StateEvent> STATE_RESIZED = "stateResized";

    explicit StateEvent(events::EventOf<StateEvent> type, std::string_view id = {}, shell::GameStateData data = {})
        : Event(type), stateId(id), stateData(std::move(data)) {}

    const std::string stateId;
    const shell::GameStateData stateData;
};

}  // namespace game::flow
