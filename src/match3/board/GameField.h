// A running level's access to its board.
#pragma once

#include <span>
#include <vector>

#include "match3/board/DirectionRules.h"
#include "match3/board/FieldTable.h"
#include "match3/board/LevelSource.h"
#include "match3/explosions/Score.h"
#include "match3/goals/LevelRequirement.h"
#include "match3/mechanics/CycleMechanics.h"

namespace game::match3 {

class AbstractStonePathfinder;
class BonusProcessor;
class BossAIController;
class ChestController;
class Combination;
class CombinationFinder;
class CombinationHintFinder;
class FlowerController;
class GeneratorContainer;
class HornController;
class InkController;
class InkwellController;
class LevelCompleteController;
class LevelCounter;
class MirrorController;
class PerkUseHelper;
class RuneController;
class SandController;
class ScoreController;
class StoneCounter;
class SuccessfulActionController;
class WaterController;

/// The cells belong to its FieldTable. Whenever a stone is added, changed or removed through this class, the counters
/// of the level and of the generators are updated, in a fixed order.
class GameField : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Building the board, in this order.

    void setLevelSize(int width, int height) { _fieldTable->resize(width, height); }
    void setActiveSize(int activeWidth, int activeHeight) { _fieldTable->setActiveSize(activeWidth, activeHeight); }
    void setLevelSource(std::span<const FieldCellDataSource> src, bool saveColor);
    void setRequirements(const LevelRequirements& requirements);
    void dispose() override;

    int width() const { return _fieldTable->width(); }
    int height() const { return _fieldTable->height(); }
    const Area& activeArea() const { return _fieldTable->activeArea(); }
    const CameraItem* currentCamera() const { return _fieldTable->currentCamera(); }
    void setCamera(const CameraItem* camera) { _fieldTable->setCamera(camera); }

    // Looking at cells and stones. "Near" is one step away; with ACTIVE_FIELD there is nothing beyond the active area.

    GameCell* getCell(int x, int y) const { return _fieldTable->getCell(x, y); }
    GameStone* getStone(int x, int y) const { return _fieldTable->getStone(x, y); }
    GameCell* getCellNear(int x, int y, const Direction* direction, SelectType selectType) const;
    GameStone* getStoneNear(int x, int y, const Direction* direction, SelectType selectType) const;
    bool checkStoneInActiveField(int x, int y, SelectType selectType) const {
        return selectType != SelectType::ACTIVE_FIELD || activeArea().contains(x, y);
    }
    /// Appends the cells above, below, to the left and to the right that lie in the active area, including holes.
    void selectCellsAround(const GameStone* stone, std::vector<GameCell*>& result) const;

    /// Walks in a line from the neighbour of a cell and appends the stones that the check rule lets it pass, without
    /// those that the skip rule refuses, that are locked or that stand in holes. Ends at the first cell without a
    /// stone, at the edge of the active area, or when the list holds the given number. A stone that is waiting to
    /// explode is returned as a new empty stone in its place.
    template <class CheckRule, class SkipRule = decltype(RULE_ANY)>
    void selectStonesByDirection(const Direction* direction, const StoneType* stoneType, int posX, int posY,
                                 int maxStonesCount, CheckRule&& checkRule, std::vector<GameStone*>& list,
                                 SkipRule&& skipRule = {}) const;
    /// The same, as if `first` stood where the walk begins.
    template <class CheckRule, class SkipRule = decltype(RULE_ANY)>
    void selectStonesByDirection(const GameStone* first, const Direction* direction, const StoneType* stoneType,
                                 int posX, int posY, int maxStonesCount, CheckRule&& checkRule,
                                 std::vector<GameStone*>& list, SkipRule&& skipRule = {}) const;

    // Changing stones.

    /// Puts a new stone on the board. The replaced stone is credited back to the generators, unless that is turned off.
    void manualStoneInsert(int x, int y, GameStone* stone, bool previousGeneratorIncrease = true);
    /// Gives the stone at a place the other's kind, effect, mark and level, and returns it. A lower level and no effect
    /// keep the existing values, unless the level is forced.
    GameStone* manualStoneUpdate(int x, int y, const GameStone* stone, bool forceUpdateLevel = false);
    void replaceStoneType(GameStone* stone, const StoneType* stoneType);
    /// Puts a hole in the place of a destroyed stone. False when the stone doesn't stand there any more.
    bool removeStone(GameStone* stone);
    /// Returns the stones for which removeStone() returned true.
    std::vector<GameStone*> removeStones(std::span<GameStone* const> stones);
    void removeEmptyStone(const GameStone* emptyStone);

    // Moving stones. The first three change only the stones' own positions, not the cells.

    void stoneSetPosition(GameStone* stone, int x, int y);
    void swapPositions(GameStone* stone1, GameStone* stone2);
    void mirrorUpdateStone(GameStone* stone, bool udateView = true);
    /// Also updates the cells. For trial moves: mirrors are not notified.
    void swapStones(GameStone* one, GameStone* two) { _fieldTable->swapStones(one, two); }
    void swap(GameStone* one, GameStone* two);

    // The hand booster: clears barriers and blockers, and keeps a snapshot "cathand" of each cell that it changed.

    void removeBarriers();
    bool removeBarrier(GameStone* stone);

    // New stones.

    GameStone* generateFallStone(int x, int y);
    /// Fills the cell with a stone for the initial board, and returns the generated stone that it was copied from.
    GameStone* generateStartStone(int x, int y, const StoneEffect* currentEffect);
    GameStone* generateShuffleStone(int x, int y);
    /// Gives all stones of a combination one kind, if the generators have one for it.
    bool tryCreateCombination(Combination* combination, bool force = false);
    /// Call after a mechanic's stone was put on the board.
    void updateMechanics(GameStone* stone, bool flowerRandom);

    // Matches and moves.

    /// Pairs of swapped bonuses come first, unless `findSuper` is false.
    std::vector<Combination*> findCombinations(std::span<GameStone* const> stones, bool findSuper = true,
                                               bool filterSame = true, std::vector<Combination*> result = {});
    std::vector<Combination*> findPossibleCombination(DirectionRule checkRule);
    std::vector<Combination*> findPossibleCombinationForRandomStones();
    /// Whether findPossibleCombination() would find anything; stops at the first.
    bool hasPossibleCombination(DirectionRule checkRule);

    void startMove();
    void endMove();
    /// Whether the last move achieved anything.
    bool actionSuccess() const;

    // Counters and the end of the level.

    LevelCounter* getCounter() const { return _counter; }
    /// Returns the points actually credited, which may be more.
    Score addBonusScore(Score score);
    void addMarkCounter();
    Explosion* addMarkScore(GameStone* stone);
    LevelStatus isLevelEnd() const;
    void resetCheckers();

    FieldTable* fieldTable() const { return _fieldTable; }
    Arena& arena() const { return _fieldTable->arena(); }

    LevelSource levelSource;
    /// The player may touch the board.
    bool active = false;
    /// Nothing is shown: moves are only tried on this board, or a level plays itself.
    bool unitTest = false;
    /// The level is being played back from a replay.
    bool replay = false;
    /// The current move is the player's, not the boss's.
    bool player = true;
    bool fallingStart = false;
    bool bossAIMove = false;
    bool gameEnded = false;

private:
    void countIn(const GameStone* stone);
    void countOut(const GameStone* stone, bool giveBack = true);

    FieldTable* _fieldTable = nullptr;
    GeneratorContainer* _generator = nullptr;
    CombinationFinder* _combinationFinder = nullptr;
    CombinationHintFinder* _combinationHintFinder = nullptr;
    BonusProcessor* _bonusProcessor = nullptr;

    LevelCounter* _counter = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    ScoreController* _scoreController = nullptr;
    LevelCompleteController* _levelCompleteController = nullptr;
    SuccessfulActionController* _actionController = nullptr;
    PerkUseHelper* _perkUseHelper = nullptr;

    // These keep records of what is on the board, and are told when it is built or changed.
    AbstractStonePathfinder* _stoneFallController = nullptr;
    BossAIController* _bossAIController = nullptr;
    ChestController* _chestController = nullptr;
    FlowerController* _flowerController = nullptr;
    HornController* _hornController = nullptr;
    InkController* _inkController = nullptr;
    InkwellController* _inkwellController = nullptr;
    MirrorController* _mirrorController = nullptr;
    RuneController* _runeController = nullptr;
    SandController* _sandController = nullptr;
    WaterController* _waterController = nullptr;
};

template <class CheckRule, class SkipRule>
void GameField::selectStonesByDirection(const Direction* direction, const StoneType* stoneType, int posX, int posY,
                                        int maxStonesCount, CheckRule&& checkRule, std::vector<GameStone*>& list,
                                        SkipRule&& skipRule) const {
    const GameCell* start = getCell(posX, posY);
    selectStonesByDirection(start ? start->getStone() : nullptr, direction, stoneType, posX, posY, maxStonesCount,
                            checkRule, list, skipRule);
}

template <class CheckRule, class SkipRule>
void GameField::selectStonesByDirection(const GameStone* first, const Direction* direction, const StoneType* stoneType,
                                        int posX, int posY, int maxStonesCount, CheckRule&& checkRule,
                                        std::vector<GameStone*>& list, SkipRule&& skipRule) const {
    const GameStone* previous = first;
    for (int x = posX + direction->x, y = posY + direction->y; activeArea().contains(x, y);
         x += direction->x, y += direction->y) {
        const GameCell* cell = getCell(x, y);
        GameStone* stone = cell ? cell->getStone() : nullptr;
        if (!stone || !checkRule(previous, stone, stoneType)) {
            return;
        }
        if (!cell->isNull && !stone->lockCombination && skipRule(previous, stone, stoneType)) {
            list.push_back(stone->isDelayedExplosion() ? _fieldTable->createStone(StoneType::EMPTY, x, y) : stone);
            if (std::ssize(list) == maxStonesCount) {
                return;
            }
        }
        previous = stone;
    }
}

}  // namespace game::match3
