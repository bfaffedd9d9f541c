// Decides which bonus a match earns, and puts it in the place of one of its stones.
#pragma once

#include <span>

#include "match3/matching/Combination.h"
#include "match3/matching/MatchShapes.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class CategoryLevels;
class Explosion;
class GameField;
class StoneCounter;

class BonusCollector : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The bonus of the first shape that the match has; NONE for none.
    const StoneEffect* getBonus(const Combination& combination) const;

    /// Makes the match's bonus part of its explosions, which are already there for the centre and each other stone.
    /// Puts the centre in front of the match's stones.
    void updateExplosion(Explosion& explosion, Combination& combination) const;

    /// The first stone that can become a bonus or be replaced by one; null for none.
    static GameStone* getStoneForBonus(const Combination::Stones& stones);

    /// Off while the board is dealt, so that it doesn't begin with bonuses.
    bool enabled = false;

protected:
    /// The shapes that earn a bonus, the most valuable first.
    virtual std::span<const BonusShape> effectsCheckers() const;

private:
    GameField* _field = nullptr;
    CategoryLevels* _statistics = nullptr;
    StoneCounter* _stoneCounter = nullptr;
};

}  // namespace game::match3
