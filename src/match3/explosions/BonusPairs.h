// What happens when two bonuses are swapped with each other.
#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BonusTargets;
class Combination;
class CombinationFinder;
class GameField;
class GameStone;
class MirrorController;
struct BonusPair;

/// Nineteen pairs, among them two with a plain stone; where a swap fits several, the first in the table counts.
class BonusPairs : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Combinations = std::vector<Combination*>;

    /// `one` is the stone that was moved, already in its new place. Both lose what they carried, or take on their
    /// combined effect; their targets may become bonuses too. Empty when the two don't form a pair; nothing is changed
    /// then.
    Combinations createCombinations(GameStone* one, GameStone* two);

private:
    bool accepts(const BonusPair& pair, const GameStone* one, const GameStone* two) const;
    Combinations build(const BonusPair& pair, GameStone* one, GameStone* two);
    Combination* destroyOtherStoneCombination(GameStone* one, GameStone* two, int barrierExploderFlag) const;
    Combinations leaveBonusMatches(Combination& main) const;

    GameField* _field = nullptr;
    BonusTargets* _targets = nullptr;
    MirrorController* _mirrorController = nullptr;
    CombinationFinder* _combinationFinder = nullptr;
};

}  // namespace game::match3
