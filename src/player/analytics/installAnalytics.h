#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// Adds the trackers, started with the start parameters, the session and the commands to the application's context.
/// Where the context has no SDKs of the services, stand-ins take their place.
void installAnalytics(context::AppContext& context);

}  // namespace game::player
