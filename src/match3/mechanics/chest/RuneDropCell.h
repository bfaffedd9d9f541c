#pragma once

#include <vector>

namespace game::match3 {

class GameCell;
class GameField;
class GameStone;

/// Ranks the stones that a chest may turn into runes, so that a rune has a long way to its exit.
class RuneDropCell {
public:
    using Stones = std::vector<GameStone*>;

    explicit RuneDropCell(const GameField& field) : _field(field) {}

    /// Appends all candidates that stand on drop arrows. If those are fewer than maxCount, also moves candidates from
    /// the fall paths into the rune exits to highPriority, the farthest from an exit first.
    void selectHightPriority(Stones& highPriority, Stones& regular, Stones& bonus, int maxCount) const;

private:
    /// The cells of the active area from which stones fall into the exit, the nearest first.
    std::vector<GameCell*> getPath(const GameCell* exit) const;
    bool activeField(const GameCell* cell) const;

    const GameField& _field;
};

}  // namespace game::match3
