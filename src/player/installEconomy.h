#pragma once

#include "platform/context/AppContext.h"

namespace game::player {

/// Adds the members that rewards, the shop, tasks and live events need, with the stand-in store, and puts the match-3
/// modules into the user's task managers. The repository and the user, with its M3User, must be there already.
///
/// A member that the context has already stays, so that the farm, a real store or a test can put in its own first.
void installEconomy(context::AppContext& context);

}  // namespace game::player
