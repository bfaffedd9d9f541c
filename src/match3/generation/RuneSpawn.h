#pragma once

namespace game::match3 {

class GameCell;
class GameField;

/// Runes wait until the way down is full: a place that is still to be filled would let them fall too far.
struct RuneSpawn {
    RuneSpawn() = delete;

    /// Whether a rune may enter the board at this cell now.
    static bool checkAllowRunes(const GameField& field, int x, int y);
    /// Whether there is a stone that will fall straight into the cell.
    static bool isSourceMovable(const GameField& field, const GameCell* cell);
};

}  // namespace game::match3
