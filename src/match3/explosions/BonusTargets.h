// The targets of bonuses that choose them.
#pragma once

#include <vector>

#include "match3/board/StoneEffect.h"
#include "match3/generation/SquareSelectors.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIController;
class CategoryLevels;
class CellColorController;
class ColumnController;
class CombinationFinder;
class Direction;
class Explosion;
class GameField;
class GameStone;
class GeneratorContainer;
class HintsManager;
class MotionController;
class RandomGenerator;
class StoneCounter;
class StoneType;
struct BonusEffect;

/// Some targets are stand-ins: a new stone of the random kind for a hit on the cell itself, an empty one for a second
/// hit where the first leaves nothing. A stone that is listed twice is hit twice.
class BonusTargets : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Stones = std::vector<GameStone*>;

    // What each bonus hits when it explodes.

    Stones explodeSquare(Explosion& explosion);
    /// The targets of a square that was swapped with another bonus. When something else set it off it hits nothing.
    Stones explodeSquarePair(Explosion& explosion, const BonusEffect& pair);
    /// All stones of a random colour.
    Stones explodeBonusSuperStones(GameStone* stone, const Explosion* parentExplosion);
    /// All stones of this stone's colour, if it has one; they become bombs.
    Stones explodeBonusSuperBombStones(GameStone* stone);
    /// The ice cream rolls in a random direction. If it can't roll anywhere, the explosion becomes invisible.
    Stones explodeIceCreamStone(Explosion& explosion);
    /// What a key opens: a lock, else a portal.
    Stones selectLockAndPortalIn();
    /// The motion stone that gets energy.
    Stones selectMotion();

    /// The targets of up to `count` flying squares. When they carry an effect, the bonuses that they drop come first,
    /// as stones of the given kind: duplicates that stand for their targets. Plain squares don't aim at each other for
    /// ever: without allowOtherSquere they leave squares alone.
    Stones squareArray(const SelectorParams& params, int count, const Stones& skip = {},
                       const StoneType* stoneType = nullptr, bool allowOtherSquere = true);
    /// For the rest of the level plain squares drop bombs.
    void setSquareBomb() { _squareBomb = true; }
    bool squareBomb() const { return _squareBomb; }

    /// All stones of the target's own type.
    Stones selectByTargetType(const GameStone* target) const;
    // The same without those that carry another bonus. All become bonuses of one sort, if they weren't already.
    Stones superBombStones(const GameStone* target, int level);
    Stones superDiagonalStones(const GameStone* target);
    Stones superLineStones(const GameStone* target);
    Stones superSquareStones(const GameStone* target);

    /// The targets of two super stones: the whole board. Stones with many levels are hit more than once.
    Stones selectSuperWithSuperTargets() const;
    /// The targets of an ice cream and a super stone: the whole board, twice.
    Stones selectIceCreamWithSuperTargets() const;

    /// The stones that an ice cream rolls over, with the given number of lanes to each side of it. It starts from one
    /// of the two stones that were swapped; these are hit only if they are more than a spent ice cream. With an effect,
    /// plain stones on the way get it. Blockers of two levels and more can be hit twice.
    Stones selectIceCreamDirectionTargets(const Direction* direction, GameStone* startStone, GameStone* secondStone,
                                          int radius, const StoneEffect* changeEffect, bool doubleDamageBlockers);

private:
    Stones squareSkip(const Explosion& explosion) const;
    Stones selectByTypeEffects(const GameStone* target, StoneEffectSet effects, bool skipLockCombination) const;
    void changeStoneEffect(GameStone* stone, const StoneEffect* effect, int level = 1);
    void spread(const StoneEffect* effect, const Stones& stones);
    void drawKind(GameStone* stone);
    Stones select(const StoneSelector& condition);

    GameField* _field = nullptr;
    CombinationFinder* _combinationFinder = nullptr;
    GeneratorContainer* _generator = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    CellColorController* _cellColor = nullptr;
    ColumnController* _columnController = nullptr;
    MotionController* _motionController = nullptr;
    BossAIController* _bossAIController = nullptr;
    RandomGenerator* _random = nullptr;
    SquareSelectors* _squareSelectors = nullptr;
    HintsManager* _hintsManager = nullptr;
    CategoryLevels* _statistics = nullptr;
    bool _squareBomb = false;
};

}  // namespace game::match3
