#pragma once

#include "platform/events/EventDispatcher.h"

namespace game::flow {

/// What a state's load needs of the handshake with the server. It dispatches "complete" at the end of each run.
class InitScenario : public events::EventDispatcher {
public:
    virtual bool completed() const = 0;
};

}  // namespace game::flow
