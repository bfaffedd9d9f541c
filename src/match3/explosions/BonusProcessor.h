// Explodes bonuses.
#pragma once

#include <span>
#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BonusPairs;
class BonusTargets;
class CellColor;
class Combination;
class Explosion;
class GameField;
class GameStone;

class BonusProcessor : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The explosions that a bonus causes, in their order; they become children of its own explosion. Empty for a stone
    /// without a bonus, or with a layer on it, and where nothing is hit. Their delays are left to the caller.
    ///
    /// The target of a flying square is locked: it takes part in nothing until the square lands.
    std::vector<Explosion*> explodeProcess(Explosion* explosion);

    /// The combinations of two swapped stones, given with the moved one first. Empty unless both are bonuses that go
    /// together.
    virtual std::vector<Combination*> findSuperCombinations(std::span<GameStone* const> stones);

    /// Rockets that a hero throws at up to count targets, which they paint in the colour, if there is one. Null when
    /// there is nothing to aim at.
    Combination* createRocketCombination(const CellColor* cellColor, int count);

private:
    std::vector<GameStone*> explodeBonus(Explosion& explosion);
    void reserve(const GameStone* target) const;

    GameField* _field = nullptr;
    BonusTargets* _targets = nullptr;
    BonusPairs* _pairs = nullptr;
};

}  // namespace game::match3
