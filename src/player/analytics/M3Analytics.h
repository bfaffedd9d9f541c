#pragma once

#include "player/analytics/Area.h"

namespace game::player {

/// Composes the areas with which events are reported.
struct M3Analytics {
    M3Analytics() = delete;

    /// The area of a level, with the player's test group: "Group2:Level_007".
    static std::string areaLevel(int level);
    /// "Location_012".
    static std::string areaLocation(int locationId);
    /// The level that the player has to win next.
    static std::string areaLastLv();
    /// The highest regular location that the player has opened.
    static std::string areaLastLocation();
    /// No area while no level is selected.
    static Area areaSelectedLv();
};

}  // namespace game::player
