#pragma once

#include <vector>

namespace game::match3 {

class AbstractStonePathfinder;
class GameCell;
class GameField;
class GameStone;
class RandomGenerator;

/// Ranks the stones that a chest may turn into runes, so that a rune has a long way to its exit.
class RuneDropCell {
public:
    using Stones = std::vector<GameStone*>;

    RuneDropCell(const GameField& field, RandomGenerator& random, const AbstractStonePathfinder& fallController)
        : _field(field), _random(random), _fallController(fallController) {}

    /// Appends all candidates that stand on drop arrows. If those are fewer than maxCount, also moves candidates from
    /// the fall paths into the rune exits to highPriority, the farthest from an exit first.
    void selectHightPriority(Stones& highPriority, Stones& regular, Stones& bonus, int maxCount) const;

private:
    /// The cells of the active area from which stones fall into the exit, the nearest first.
    std::vector<GameCell*> getPath(const GameCell* exit) const;
    bool activeField(const GameCell* cell) const;

    const GameField& _field;
    RandomGenerator& _random;
    const AbstractStonePathfinder& _fallController;
};

}  // namespace game::match3
