#pragma once

#include "flow/StateEvent.h"
#include "platform/events/EventDispatcher.h"

namespace game::flow {

class StateEventProxy;

/// Sees each request for a state before the manager does. The tutorial redirects levels with a lesson in this way.
class IStateEventProxyProcessor {
public:
    /// Returns true to take the request over; it can then dispatch another one on the proxy.
    virtual bool processStateEvent(const StateEvent& event, StateEventProxy& proxy) = 0;

protected:
    ~IStateEventProxyProcessor() = default;
};

/// Collects the requests of the states and of the manager, and dispatches those that its processor lets pass.
class StateEventProxy : public events::EventDispatcher {
public:
    void addEvents(events::EventDispatcher& dispatcher);
    void removeEvents(events::EventDispatcher& dispatcher);

    /// There is at most one processor. It has to be removed before it is destroyed.
    void addProcessor(IStateEventProxyProcessor& processor) { _processor = &processor; }
    void removeProcessor() { _processor = nullptr; }

private:
    void onRequest(StateEvent& event);

    IStateEventProxyProcessor* _processor = nullptr;
};

}  // namespace game::flow
