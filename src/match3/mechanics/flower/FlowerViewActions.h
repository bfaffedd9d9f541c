// What the board's view shows of flowers; see match3/timeline/ViewActions.h.
#pragma once

namespace game::match3 {

class GameStone;

/// A flower unfolds its petals, after a delay in seconds.
struct FlowersViewCreateAction {
    const GameStone* stone;
    float delay = 0;
};

}  // namespace game::match3
