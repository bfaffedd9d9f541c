#pragma once

#include <map>
#include <string>

#include "platform/context/AppContext.h"
#include "player/user/UserLevel.h"

namespace game::screens {

/// What a location's views remember from one visit of the map to the next. It lasts for a run and is never saved.
struct MapMemory : Object {
    static MapMemory& getInstance() { return context::AppContext::getOrAdd<MapMemory>(); }

    /// The level at whose checkpoint the heroine stood last; 0 before she was first placed.
    int previousCharacterCheckpointId = 0;
    /// The last animation of each location's bonus gates, by location id.
    std::map<int, std::string> previousAnimationStates;
    /// A won level whose mailbox hint was put off because the player left the map; null for none.
    Ref<player::UserLevel> postponedEndedLevel;
};

}  // namespace game::screens
