#pragma once

#include <string>

#include "match3/levels/LocationData.h"

namespace game::shell {

/// The parameters of one switch to another state.
struct GameStateData {
    /// The id of the state that the record is meant for.
    std::string stateName = {};
    /// The location that the map is to show.
    Ref<const match3::LocationData> location = {};
    /// The map points out the levels that still have stars to win, and opens no dialogs.
    bool showStarsHint = false;
    /// The map opens the start dialog of the next level at once.
    bool fastOpenLevelStartDialog = false;
};

}  // namespace game::shell
