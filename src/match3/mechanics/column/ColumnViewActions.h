// What there is to be seen of columns. These are shown like those of ViewActions.h.
#pragma once

namespace game::match3 {

class GameCell;

/// One cell of a column has lost a level.
struct ExplodeColumnViewAction {
    GameCell* cell;
    /// The cell's level before the hit.
    int level;
};

}  // namespace game::match3
