#pragma once

#include "match3/levels/LocationManager.h"
#include "player/analytics/M3Analytics.h"

namespace game::player {

struct CategoryProgression {
    CategoryProgression() = delete;

    /// The number of the location that holds the level; 0 while the game has no locations.
    static int locationOf(int level) {
        const auto location = match3::LocationManager::getInstance().getLocationFromLevel(level);
        return location ? location->location : 0;
    }
    static std::string areaLocationByLevel(int level) { return M3Analytics::areaLocation(locationOf(level)); }
};

}  // namespace game::player
