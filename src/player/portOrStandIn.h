#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// The port to an outside service. Where the context has none, its stand-in is added and takes its place.
template <class Port, class StandIn>
Port& portOrStandIn(context::AppContext& context) {
    Port* const port = context::AppContext::find<Port>();
    return port ? *port : *context.add<StandIn, Port>();
}

}  // namespace game::player
