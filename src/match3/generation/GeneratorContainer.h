// Where a level's new stones come from.
#pragma once

#include <vector>

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Combination;
class GameField;
class GameStone;
class RandomGenerator;

/// New stones belong to the level's board, but are not on it yet.
class GeneratorContainer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The colours of the level, at least one; the first five unless it says otherwise.
    std::vector<const StoneType*> colors;

    GeneratorContainer();

    virtual GameStone* nextFallStone(int x, int y);
    /// With the effect that the cell's stone must keep; null for none.
    virtual GameStone* nextStartStone(int x, int y, const StoneEffect* currentEffect);
    /// One that makes no match with its neighbours.
    virtual GameStone* nextUniqueStone(int x, int y, GameStone* stoneDestination);
    virtual GameStone* getShuffleStone(int x, int y);
    /// The hole that a removed stone leaves.
    virtual GameStone* createEmpty(int x, int y);

    /// One kind for all stones of a combination; null when there is none and it isn't forced.
    virtual const StoneType* getStoneTypeForCombination(const Combination* combination, bool force);

    // For the keys of cells; null or empty when there is nothing.
    virtual GameStone* getRune(bool firstRune, bool chest);
    virtual const StoneType* getPatternStoneType(int pattern);
    virtual std::vector<GameStone*> getSpecialArrowThumbnailStones(int x, int y);

    /// A stone came to the board or left it: limits of how many may be there at once follow.
    virtual void increaseAvailableCounters(const GameStone*) {}
    virtual void decreaseAvailableCounters(const GameStone*) {}

private:
    GameStone* createStone(int x, int y, const StoneType* kind);
    const StoneType* randomColor();
    bool matches(int x, int y, const StoneType* color) const;

    GameField* _field = nullptr;
    RandomGenerator* _random = nullptr;
};

}  // namespace game::match3
