#include "flow/StateEventProxy.h"

#include "platform/util/Cc.h"

namespace game::flow {

void StateEventProxy::addEvents(events::EventDispatcher& dispatcher) {
    for (const char* type : {StateEvent::REQUEST_STATE, StateEvent::REQUEST_RELOAD_STATE}) {
        dispatcher.addEventListener(type, {this, &StateEventProxy::onRequest});
    }
}

void StateEventProxy::removeEvents(events::EventDispatcher& dispatcher) {
    for (const char* type : {StateEvent::REQUEST_STATE, StateEvent::REQUEST_RELOAD_STATE}) {
        dispatcher.removeEventListener(type, {this, &StateEventProxy::onRequest});
    }
}

void StateEventProxy::onRequest(events::Event& event) {
    const auto& request = dynamic_cast<const StateEvent&>(event);
    const bool isReload = request.type() == StateEvent::REQUEST_RELOAD_STATE;
    Cc::debugch("StateEventProxy",
                (isReload ? "proxying reload state to " : "Proxying request state to ") + request.stateId);
    if (!_processor || !_processor->processStateEvent(request, *this)) {
        dispatchEvent(event);
    }
}

}  // namespace game::flow
