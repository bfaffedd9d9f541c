#pragma once

#include "match3/levels/LocationManager.h"
#include "shell/Repository.h"
#include "shell/states/StateIds.h"

namespace game::screens {

/// Asks for the map of this location. A map never changes its location in place: each has a state of its own.
inline void checkoutToLocation(int locationId) {
    shell::Repository::getInstance()->stateManager->manualStateRequest(
        shell::StateIds::MAP, {.location = match3::LocationManager::getInstance().getLocationById(locationId)});
}

}  // namespace game::screens
