/*
 * Listens to the requests of every dispatcher it was added to and dispatches them again on itself,
 * so that one listener on the proxy hears them all. The same two types are added and removed,
 * which keeps both loops in step.
 */
#include "flow/StateEventProxy.h"

#include "platform/util/Cc.h"

namespace game::flow {

void StateEventProxy::addEvents(events::EventDispatcher& dispatcher) {
    for (const auto& type : {StateEvent::REQUEST_STATE, StateEvent::REQUEST_RELOAD_STATE}) {
        dispatcher.addEventListener(type, {this, &StateEventProxy::onRequest});
    }
}

void StateEventProxy::removeEvents(events::EventDispatcher& dispatcher) {
    for (const auto& type : {StateEvent::REQUEST_STATE, StateEvent::REQUEST_RELOAD_STATE}) {
        dispatcher.removeEventListener(type, {this, &StateEventProxy::onRequest});
    }
}

void StateEventProxy::onRequest(StateEvent& event) {
    const bool isReload = event.type() == StateEvent::REQUEST_RELOAD_STATE;
    Cc::debugch("StateEventProxy",
                (isReload ? "proxying reload state to " : "Proxying request state to ") + event.stateId);
    // Without a processor, or when it declines with false, the request goes on unchanged.
    if (!_processor || !_processor->processStateEvent(event, *this)) {
        dispatchEvent(event);
    }
}

}  // namespace game::flow
