#pragma once

#include <string>

#include "match3/levels/LocationData.h"

namespace game::match3 {
struct PlayReplayParams;
}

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

    /// Lets the server open a level that the player hasn't reached, as for a replay.
    bool addLevel = false;
    /// The level is started again from its retry dialog.
    bool reload = false;
    /// The recorded attempt that the level plays again, and whether time jumps over the pauses in it.
    Ref<const match3::PlayReplayParams> replay = {};
    bool replaySkipsDelays = false;
};

}  // namespace game::shell
