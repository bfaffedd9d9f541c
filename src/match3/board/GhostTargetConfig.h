// The cells that a level may ask its ghosts to prefer.
#pragma once

namespace game::match3 {

class GameCell;
class GameStone;

/// One object for each target; levels name them by their numbers.
class GhostTargetConfig {
public:
    int id;
    /// The stone is null on an empty cell.
    bool (*matchCellAndStone)(const GameCell& cell, const GameStone* stone);

    /// Null for a number that no target has.
    static const GhostTargetConfig* getByID(int id);
    /// Ghosts have a rule of their own for roads.
    bool isMuseRoad() const { return id == 23; }
};

}  // namespace game::match3
