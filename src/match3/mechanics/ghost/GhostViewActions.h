// What there is to be seen of ghosts. These are shown like those of ViewActions.h.
#pragma once

#include <vector>

namespace game::match3 {

class GameStone;

/// The ghosts leave their cells. Their stones are empty ones by now, or have become ghosts again.
struct GhostHideOldAction {
    std::vector<GameStone*> oldGhosts;
};

/// The stones have become ghosts.
struct GhostSpawnViewAction {
    std::vector<GameStone*> newGhosts;
};

}  // namespace game::match3
