// What the board's view shows of chests; see match3/timeline/ViewActions.h.
#pragma once

#include "match3/mechanics/chest/ChestExplostionData.h"

namespace game::match3 {

/// The chest has lost its last layer and is about to open.
struct ChestGlowViewAction {
    const GameStone* stone;
};

/// One item flies from the chest to its target cell.
struct ChestSpawnViewAction {
    static constexpr float DURATION = 1.5f;
    ChestExplostionData data;
};

/// A thrown stone has landed and replaced the stone that stood there.
struct ChestSpawnEndViewAction {
    const GameStone* spawedStone;
    const GameStone* oldStone;
};

}  // namespace game::match3
