#pragma once

#include <map>
#include <vector>

#include "match3/ai/clone/CombinationData.h"
#include "match3/board/ColumnData.h"
#include "platform/base/Arena.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class ChestController;
class CombinationFinder;
class CycleLimit;
class GameCell;
class GameField;
class GameTimeline;
class MotionController;
class RandomGenerator;
class ScoreController;
class StoneCounter;
class SwipeBonusController;
class SwipeController;

/// Plays single moves on a board that nobody sees, to find out what they would do on the live one. It is a member of
/// the clone's context; see CloneGameBuilder.
///
/// A trial has the rules of a move up to its last explosion: matches, bonuses, chain reactions, blockers and counters.
/// No stone falls, and no mechanic has its turn at the start or the end of the cycle.
///
/// State is copied by position, never by pointer. Each cell keeps one stone object for the whole level, which takes the
/// state of whichever live stone stands there; all that a trial creates is freed before the next one.
class CloneGame : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    GameField& getField() const { return *_field; }

    /// Makes the clone equal to the live board: cells, stones, counters, camera, turn and random streams. The result of
    /// the last trial is no longer valid.
    void configure(const GameField& live);

    /// Plays a possible move of the live board to its end. Afterwards the clone equals the live board again, so the
    /// exploded stones of the result stand where they stood before the move.
    CombinationData startCreateCombinationData(Combination& move, const GameField& live);

private:
    void initField();
    void copyBoard(const GameField& live);
    void copyCell(const GameCell& from, GameCell& to);
    void updateColonum(const GameCell& from, GameCell& to);
    void copyStone(const GameStone& from, GameStone& to);
    std::vector<Combination*> getCombinations(const Combination& move);
    std::vector<Combination*> getSwipeCombination(const Combination& move, GameStone* swipeStone);
    GameStone* getCloneStone(const GameStone* live) const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    CycleLimit* _cycleLimit = nullptr;
    MotionController* _motionController = nullptr;
    SwipeController* _swipeController = nullptr;
    SwipeBonusController* _swipeBonusController = nullptr;
    RandomGenerator* _random = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    ScoreController* _scoreController = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
    ChestController* _chestController = nullptr;
    CombinationFinder* _combinationFinder = nullptr;

    /// The stone object of each cell, column by column.
    std::vector<GameStone*> _cellStones;
    /// For cells that had no column when the clone was dealt.
    std::map<const GameCell*, ColumnData> _lateColumns;
    /// Whatever the arena holds beyond this belongs to one trial.
    Arena::Mark _dealt;
};

}  // namespace game::match3
