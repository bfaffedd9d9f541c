#pragma once

#include <vector>

#include "match3/board/StoneType.h"

namespace game::match3 {

class AbstractStonePathfinder;
class CellColor;
class GameField;
class GameStone;
class RandomGenerator;
struct ChestDataItem;

/// Chooses the stones that the items of one chest will replace. Made for a single opening attempt, from the active
/// area as it is then; stones of the spared kinds stay.
class ChestTargets {
public:
    using Stones = std::vector<GameStone*>;

    ChestTargets(const GameField& field, const StoneTypeSet& spared, RandomGenerator& random,
                 const AbstractStonePathfinder& fallController);

    /// Up to item.getCount() targets; dropStone is the item's template. Later items get other stones.
    Stones updateStonesForDrop(const ChestDataItem& item, const GameStone& dropStone);

private:
    Stones selectTargets(const ChestDataItem& item, const GameStone& dropStone);
    /// The targets that suit the item best. May take stones out of the two lists of candidates.
    Stones selectHighPriority(const ChestDataItem& item, const GameStone& dropStone, Stones& regular, Stones& bonus);
    /// The candidates on whose cells the template may stand, shuffled.
    Stones selectAvailableStones(const Stones& stones, const GameStone& dropStone) const;
    Stones cellColorSelector(const CellColor* cellColor) const;
    /// Puts the stones first that have the fewest cells below them.
    void sortByGravity(Stones& stones) const;

    const GameField& _field;
    RandomGenerator& _random;
    const AbstractStonePathfinder& _fallController;
    /// Candidates: plain stones, stones with a bonus, and stones on cells where a ghost may appear.
    Stones _regular;
    Stones _bonus;
    Stones _forGhost;
    /// Targets of the earlier items.
    Stones _used;
};

}  // namespace game::match3
