#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// Adds all members of the `player` module to the application's context: the clock, the configuration, the user, the
/// economy, the offline record and the connector. They are empty until the handshake has brought the configuration and
/// the user.
///
/// The context must already have the M3Repository and the ApplicationConfig, and LocalData must have its prefix. A
/// platform port that the context already has is used; for the others a stand-in is added.
void installPlayer(context::AppContext& context);

}  // namespace game::player
