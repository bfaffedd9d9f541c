#pragma once

#include <vector>

#include "match3/mechanics/activation/ActivationChecker.h"

namespace game::match3 {

class GameCell;

/// What conveyors and platforms have in common: a group of cells whose stones are carried when it is activated.
struct Carrier {
    /// Buttons and levers with this id make it move.
    int id;
    /// Its outline sparkles while the player hesitates.
    bool glowed;
    ActivationChecker checker;
    /// Never empty; the first is the cell that has its settings.
    std::vector<GameCell*> unionCells;

    GameCell* cell() const { return unionCells.front(); }
};

}  // namespace game::match3
