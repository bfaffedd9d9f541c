// Finds the moves that a board offers.
#pragma once

#include <vector>

#include "match3/board/DirectionRules.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Combination;
class CombinationFinder;
class GameCell;
class GameField;

/// A move is a Combination whose direction says where its centre is to be moved. A swap that makes a match lists what
/// explodes with the centre; any other move has isSuper set and lists the stone that is swapped with it, or into which
/// an ice cream rolls.
///
/// The board stays as it is; only the last moves of the stones that were tried are changed.
class CombinationHintFinder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Combinations = std::vector<Combination*>;

    /// All possible moves, searched column by column, each stone in the four directions.
    Combinations findPossibleCombination(GameField* field, DirectionRule checkRule);
    /// Whether any move exists; faster than finding all.
    bool hasPossibleCombination(GameField* field, DirectionRule checkRule);
    /// Swaps of stones of the random type that would line up with other such stones.
    Combinations findPossibleCombinationForRandomStones(GameField* field);

    /// One stone's moves.
    void findCombinations(GameField* field, GameStone* stone, DirectionRule checkRule, Combinations& result);
    void findCombinationsRandomStones(GameField* field, GameStone* stone, Combinations& result);

private:
    enum class Until { First, Last };
    template <class Search>
    Combinations searchMovable(GameField* field, Until end, Search search);
    Combinations findPossibleCombination(GameField* field, DirectionRule checkRule, Until end);
    template <class CheckRule>
    void trySwap(const GameField* field, GameStone* stone, GameStone* partner, const Direction* direction,
                 CheckRule&& checkRule, bool onlySimpleCombinations, Combinations& result);
    void addIceCreamMove(GameField* field, GameStone* stone, GameStone* partner, const Direction* direction,
                         Combinations& result);

    CombinationFinder* _combinationFinder = nullptr;
    std::vector<GameStone*> _stonesSelectCache;
};

}  // namespace game::match3
