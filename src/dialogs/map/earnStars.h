// What the two dialogs about missing stars share.
#pragma once

#include <string>

#include "match3/levels/LocationData.h"

namespace game::dialogs {

/// "16-30"
std::string levelRangeOf(const match3::LocationData& location);

/// Closes all dialogs and leads the player to where the location still has stars to earn.
void goToEarnStars(const Ref<const match3::LocationData>& location);

}  // namespace game::dialogs
