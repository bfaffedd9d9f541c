#pragma once

#include "screens/map/MapState.h"
#include "shell/Repository.h"

namespace game::dialogs {

/// Null while another state runs, and while the map is still loading.
inline screens::MapState* currentMap() {
    auto* const map = dynamic_cast<screens::MapState*>(shell::Repository::getInstance()->currentState());
    return map && map->initialized() ? map : nullptr;
}

/// The location in the middle of the map; null without a map.
inline Ref<const match3::LocationData> focusedMapLocation() {
    return currentMap() ? currentMap()->camera().focusedLocation() : nullptr;
}

}  // namespace game::dialogs
