#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// Adds friends, mail, gifts, posts and tops, and starts the client of the chosen network. The SocialApi must be there
/// already. A network whose SDK port has not been added gets its stand-in.
void installSocial(context::AppContext& context);

}  // namespace game::player
