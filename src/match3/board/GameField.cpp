/*
 * Ties the grid of a running level to the counters, generators and mechanic controllers that keep
 * records about it. Cells and stones are read and written through the FieldTable, while matching,
 * scoring, moves and the end of the level are delegated to the injected controllers. Inserting a
 * stone or replacing its kind goes through a pair of counting helpers, so that the stone counter
 * and the generators' available counters move together. The grid must have its size before the
 * level source is set, because the controllers take stock of the cells that it fills.
 */
#include "match3/board/GameField.h"

#include "match3/ai/BossAIController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/ScoreController.h"
#include "match3/explosions/SuccessfulActionController.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/matching/Combination.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/matching/CombinationHintFinder.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

const ClassInfo& GameField::info() {
    // Built once, on the first call. The registered pointers are null until they are injected, and
    // apart from dispose() the methods here use them without a check.
    static const ClassInfo info = ClassInfo::of<GameField, Object>("match3.board.GameField")
                                      .inject(&GameField::_fieldTable)
                                      .inject(&GameField::_generator)
                                      .inject(&GameField::_combinationFinder)
                                      .inject(&GameField::_combinationHintFinder)
                                      .inject(&GameField::_bonusProcessor)
                                      .inject(&GameField::_counter)
                                      .inject(&GameField::_stoneCounter)
                                      .inject(&GameField::_scoreController)
                                      .inject(&GameField::_levelCompleteController)
                                      .inject(&GameField::_actionController)
                                      .inject(&GameField::_perkUseHelper)
                                      .inject(&GameField::_stoneFallController)
                                      .inject(&GameField::_bossAIController)
                                      .inject(&GameField::_chestController)
                                      .inject(&GameField::_flowerController)
                                      .inject(&GameField::_hornController)
                                      .inject(&GameField::_inkController)
                                      .inject(&GameField::_inkwellController)
                                      .inject(&GameField::_mirrorController)
                                      .inject(&GameField::_runeController)
                                      .inject(&GameField::_sandController)
                                      .inject(&GameField::_waterController);
    return info;
}

void GameField::setLevelSource(std::span<const FieldCellDataSource> src, bool saveColor) {
    // Comes first, since the controllers below count and link what is on the grid. The fall
    // controller likewise gets its field before it is asked for teleport directions and spawn
    // points.
    _fieldTable->setLevel(src, _generator, saveColor);
    _inkController->updateInkCounter();
    _sandController->updateSandCount(true, true);
    _waterController->updateWaterCount(true, true);
    _stoneFallController->setField(this);
    _stoneFallController->buildTeleportsDirections();
    _chestController->setLevel();
    _chestController->updateChests();
    _inkController->updateInkElementsCount(true);
    _stoneFallController->findSpawnPoint();
    _bossAIController->update();
    _hornController->updateHornCount(true);
    _inkwellController->updateInkwellCount(true);
}

void GameField::setRequirements(const LevelRequirements& requirements) {
    _perkUseHelper->setRequirements(requirements);
    _actionController->setRequirements(requirements);
}

void GameField::dispose() {
    // The checks allow disposing of a field whose dependencies were never injected.
    if (_fieldTable) {
        _fieldTable->fillCells();
    }
    if (_generator) {
        _generator->dispose();
    }
}

GameCell* GameField::getCellNear(int x, int y, const Direction* direction, SelectType selectType) const {
    const Position near{x + direction->x, y + direction->y};
    // The active area may reach beyond the grid, so a position can pass this check and still give
    // null from getCell(). With other select types the grid's edge is the only limit.
    return checkStoneInActiveField(near.x, near.y, selectType) ? getCell(near.x, near.y) : nullptr;
}

GameStone* GameField::getStoneNear(int x, int y, const Direction* direction, SelectType selectType) const {
    const GameCell* cell = getCellNear(x, y, direction, selectType);
    return cell && !cell->isNull ? cell->getStone() : nullptr;
}

void GameField::selectCellsAround(const GameStone* stone, std::vector<GameCell*>& result) const {
    for (const Direction* direction : Direction::normal()) {
        if (GameCell* cell = getCellNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD)) {
            result.push_back(cell);
        }
    }
}

// Counterpart of countOut(). To change a stone's kind, count it out while it still has the old
// one, change it, then count it in; otherwise the wrong kind would be credited.
void GameField::countIn(const GameStone* stone) {
    _stoneCounter->increaseStoneCounter(stone);
    _generator->decreaseAvailableCounters(stone);
}

void GameField::countOut(const GameStone* stone, bool giveBack) {
    _stoneCounter->decreaseStoneCounter(stone);
    // Without giving back, the stone leaves the stone counter, but the generators go on treating
    // it as used.
    if (giveBack) {
        _generator->increaseAvailableCounters(stone);
    }
}

void GameField::manualStoneInsert(int x, int y, GameStone* stone, bool previousGeneratorIncrease) {
    // The previous stone is looked up and counted out before putStone() overwrites it. A hole or
    // an empty cell gives null and there is nothing to count out.
    if (const GameStone* previous = getStone(x, y)) {
        countOut(previous, previousGeneratorIncrease);
    }
    stoneSetPosition(stone, x, y);
    _fieldTable->putStone(x, y, stone);
    countIn(stone);
    // Grows by one per insertion, also when a stone was replaced, so it tells how many were put
    // down and not how many are present.
    _counter->addCounterValue("stone_count", 1);
    _runeController->runeAdd(stone);
}

// The place must already hold a stone and must not be a hole, because the stone on the board is
// rewritten, not exchanged. Pointers to it therefore stay valid, and the given stone is only read.
GameStone* GameField::manualStoneUpdate(int x, int y, const GameStone* stone, bool forceUpdateLevel) {
    GameStone* onBoard = getStone(x, y);
    countOut(onBoard);
    onBoard->setStoneType(stone->ownKind());
    if (stone->effect() != StoneEffect::NONE) {
        onBoard->setEffect(stone->effect());
    }
    // A mark can be gained here but not lost.
    onBoard->mark = onBoard->mark || stone->mark;
    // If the stone on the board has level 3 at this point and the other has 2, it stays at 3
    // unless forced; a 5 would raise it to 5.
    if (forceUpdateLevel || onBoard->level() < stone->level()) {
        onBoard->setLevel(stone->level());
    }
    countIn(onBoard);
    _counter->addCounterValue("stone_count", 1);
    _runeController->runeAdd(onBoard);
    return onBoard;
}

// Leaves "stone_count" alone, since no new stone is put down.
void GameField::replaceStoneType(GameStone* stone, const StoneType* stoneType) {
    countOut(stone);
    stone->setStoneType(stoneType);
    countIn(stone);
}

bool GameField::removeStone(GameStone* stone) {
    // A duplicate counts as removed without a look at the grid.
    if (stone->duplicate) {
        return true;
    }
    // Compares identity, not kind: another stone may have taken the place since. getStone() gives
    // null for a hole, so a stone in one is refused too.
    if (getStone(stone->posX(), stone->posY()) != stone) {
        return false;
    }
    // A stone that isn't destroyed stays where it is, and the result is still true.
    if (stone->isDestroyed()) {
        _fieldTable->putStone(stone->posX(), stone->posY(), _generator->createEmpty(stone->posX(), stone->posY()));
    }
    return true;
}

std::vector<GameStone*> GameField::removeStones(std::span<GameStone* const> stones) {
    std::vector<GameStone*> removed;
    // The predicate does the removal itself, once per entry and in order. If a destroyed stone
    // that isn't a duplicate is listed twice, the second call finds the empty stone in its place
    // and leaves that entry out.
    std::ranges::copy_if(stones, std::back_inserter(removed), [this](GameStone* stone) { return removeStone(stone); });
    return removed;
}

// Leaves the cell with no stone at all, whereas removeStone() leaves an empty one. Whatever stands
// at the stone's stored position is cleared, so that position must be current.
void GameField::removeEmptyStone(const GameStone* emptyStone) {
    _fieldTable->putStone(emptyStone->posX(), emptyStone->posY(), nullptr);
}

void GameField::stoneSetPosition(GameStone* stone, int x, int y) {
    stone->setPosition(x, y);
    // Comes after the new position is set, so that the mirrors are updated from where the stone is
    // now.
    mirrorUpdateStone(stone);
}

void GameField::swapPositions(GameStone* stone1, GameStone* stone2) {
    // Saved because the next line overwrites it. With stones at (2, 3) and (3, 3), the second
    // would otherwise be sent back to (3, 3).
    const Position old{stone1->posX(), stone1->posY()};
    stoneSetPosition(stone1, stone2->posX(), stone2->posY());
    stoneSetPosition(stone2, old.x, old.y);
}

void GameField::mirrorUpdateStone(GameStone* stone, bool udateView) {
    _mirrorController->updateStone(stone, udateView);
}

void GameField::swap(GameStone* one, GameStone* two) {
    // Both stones have their final places before either mirror update runs.
    swapStones(one, two);
    mirrorUpdateStone(one);
    mirrorUpdateStone(two);
}

void GameField::removeBarriers() {
    // The selection is a separate list made beforehand, so changing kinds during the loop doesn't
    // affect which stones are visited.
    for (GameStone* stone : _fieldTable->selectStones(selectors::ALL)) {
        removeBarrier(stone);
    }
}

bool GameField::removeBarrier(GameStone* stone) {
    GameCell* cell = getCell(stone->posX(), stone->posY());
    if (!cell) {
        return false;
    }
    // A chest doesn't count as a barrier here. It can still pass the next test as a target, and
    // then keeps its kind unless its cell has a column.
    const bool isBarrier = stone->isBarrier() && stone->ownKind() != StoneType::CHEST;
    if (!isBarrier && !LevelSource::checkIfStoneIsZurivHandTarget(cell, stone)) {
        return false;
    }
    // Must precede the changes below, so that popping "cathand" brings back the state from before
    // the booster.
    cell->snapshotStashPush("cathand");
    // The column takes precedence over the barrier. A target that is neither keeps its kind and
    // effect and loses only its layers and marks.
    if (cell->isColumn()) {
        stone->setStoneType(StoneType::EMPTY_COLUMN);
        stone->setEffect(StoneEffect::NONE);
    } else if (isBarrier) {
        // Only the kind of the generated stone is used; the stone on the board remains the same
        // object.
        stone->setStoneType(generateShuffleStone(stone->posX(), stone->posY())->ownKind());
        stone->setEffect(StoneEffect::NONE);
    }
    stone->netLevel = 0;
    stone->amberLevel = 0;
    stone->sandLevel = 0;
    stone->inkElementLevel = 0;
    stone->mark = false;
    cell->clinchId = 0;
    cell->iceLevel = 0;
    cell->inkLevel = 0;
    return true;
}

GameStone* GameField::generateFallStone(int x, int y) {
    return _generator->nextFallStone(x, y);
}

GameStone* GameField::generateStartStone(int x, int y, const StoneEffect* currentEffect) {
    GameStone* stone = _generator->nextStartStone(x, y, currentEffect);
    // Copies onto the stone already at this place, so the cell must have been filled before.
    manualStoneUpdate(x, y, stone);
    return stone;
}

GameStone* GameField::generateShuffleStone(int x, int y) {
    return _generator->getShuffleStone(x, y);
}

bool GameField::tryCreateCombination(Combination* combination, bool force) {
    const StoneType* kind = _generator->getStoneTypeForCombination(combination, force);
    // Without a kind the stones of the combination are left as they were.
    if (!kind) {
        return false;
    }
    replaceStoneType(combination->stone(), kind);
    for (GameStone* stone : combination->stones()) {
        replaceStoneType(stone, kind);
    }
    return true;
}

// At most one controller is told, by the first test that matches.
void GameField::updateMechanics(GameStone* stone, bool flowerRandom) {
    if (stone->ownKind() == StoneType::FLOWER) {
        _flowerController->updateSpawnFlower(stone, flowerRandom);
    } else if (stone->ownKind() == StoneType::INKWELL) {
        _inkwellController->updateInkwellCount(true);
    } else if (stone->isSand()) {
        _sandController->updateSandCount(true, false);
    }
}

std::vector<Combination*> GameField::findCombinations(std::span<GameStone* const> stones, bool findSuper,
                                                      bool filterSame, std::vector<Combination*> result) {
    if (findSuper) {
        std::vector<Combination*> super = _bonusProcessor->findSuperCombinations(stones);
        if (!super.empty()) {
            // Super combinations are returned alone: the ordinary search is skipped, and anything
            // already in `result` is not part of the answer.
            return super;
        }
    }
    return _combinationFinder->findAll(stones, filterSame, std::move(result));
}

std::vector<Combination*> GameField::findPossibleCombination(DirectionRule checkRule) {
    return _combinationHintFinder->findPossibleCombination(this, checkRule);
}

std::vector<Combination*> GameField::findPossibleCombinationForRandomStones() {
    return _combinationHintFinder->findPossibleCombinationForRandomStones(this);
}

bool GameField::hasPossibleCombination(DirectionRule checkRule) {
    return _combinationHintFinder->hasPossibleCombination(this, checkRule);
}

void GameField::startMove() {
    _actionController->startMove();
}

void GameField::endMove() {
    _actionController->endMove();
}

bool GameField::actionSuccess() const {
    return _actionController->success();
}

Score GameField::addBonusScore(Score score) {
    const Score counted = _scoreController->addScores(score, nullptr);
    // Sets the total instead of adding `score`, because the points credited may differ from those
    // asked for.
    _counter->setCounterValue("scores", _scoreController->getScores());
    return counted;
}

void GameField::addMarkCounter() {
    _counter->addCounterValue("mark", 1);
}

Explosion* GameField::addMarkScore(GameStone* stone) {
    // Belongs to the board's arena, so the caller must not delete it or keep it longer than the
    // board.
    auto* explosion = arena().create<Explosion>(stone, ExplosionEffect::MARK);
    _scoreController->addScoreForStone(explosion, stone, false);
    _scoreController->sinhroniseScores();
    return explosion;
}

LevelStatus GameField::isLevelEnd() const {
    return _levelCompleteController->getStatus();
}

void GameField::resetCheckers() {
    _levelCompleteController->resetCheckers();
}

}  // namespace game::match3
