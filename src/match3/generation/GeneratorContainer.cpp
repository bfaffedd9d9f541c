/*
 * Answers requests for new stones by asking several generators and passing on the first result.
 * For a falling stone the order is the cell's list, then the bonus colour, then the balance;
 * start, shuffle and rune stones go straight to StoneGenerator, which holds the state behind most
 * of these calls. The container itself keeps the level's settings for unique stones, the statistic
 * of fallen stones and the listener that makes a level easier once. initialise() must run before
 * stones are requested, since it hands the bonus generator its types.
 */
#include "match3/generation/GeneratorContainer.h"

#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/BonusGenerator.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/StoneListGenerator.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/statistics/CategoryLevels.h"

namespace game::match3 {

const ClassInfo& GeneratorContainer::info() {
    static const ClassInfo info =
        ClassInfo::of<GeneratorContainer, Object>("match3.generation.GeneratorContainer")
            .inject(&GeneratorContainer::_field)
            .inject(&GeneratorContainer::_builderDO)
            .inject(&GeneratorContainer::_stoneGenerator)
            .inject(&GeneratorContainer::_bonusGenerator)
            .inject(&GeneratorContainer::_stoneListGenerator)
            .inject(&GeneratorContainer::_categoryLevels)
            .inject(&GeneratorContainer::_repository, "M3Repository", ClassInfo::Need::Optional)
            .postConstruct(&GeneratorContainer::initialise)
            .preDestroy(&GeneratorContainer::dispose);
    return info;
}

void GeneratorContainer::initialise() {
    _uniqueStonePercent = _builderDO->getUniqueStonePercent();
    _fallingUniqueStones = _builderDO->getFallingUniqueStones();
    // Without this call the bonus generator has no colours to choose from and doesn't hear of
    // bought moves.
    _bonusGenerator->initialize(_builderDO->balanceData.stones.children);
    // Levels that don't allow simplification never register the listener, so their balance stays
    // as it is whatever boosters are used.
    if (_builderDO->balanceData.allowSimplification && _repository) {
        _repository->addEventListener(M3GameEvent::BOOSTER_SIMPLIFICATION,
                                      {this, &GeneratorContainer::applyBoosterHandler});
    }
}

void GeneratorContainer::countCreated(const GameStone& stone) {
    // The comparison adds 1 for a swipe stone and 0 for others.
    _categoryLevels->createdSwipesCount += stone.effect() == StoneEffect::SWIPE;
}

void GeneratorContainer::dispose() {
    if (_bonusGenerator) {
        _bonusGenerator->dispose();
    }
    // This runs whether the listener is still registered, has already removed itself in
    // applyBoosterHandler() or was never added.
    if (_repository) {
        _repository->removeEventListener(M3GameEvent::BOOSTER_SIMPLIFICATION,
                                         {this, &GeneratorContainer::applyBoosterHandler});
    }
}

/// Makes the level easier after the first paid booster, and only then.
void GeneratorContainer::applyBoosterHandler(events::Event& event) {
    _stoneGenerator->makeEasier(event.data().toInt());
    // _repository needs no null test here, because the listener is added only when it exists.
    _repository->removeEventListener(M3GameEvent::BOOSTER_SIMPLIFICATION,
                                     {this, &GeneratorContainer::applyBoosterHandler});
}

GameStone* GeneratorContainer::nextFallStone(int x, int y) {
    if (GameStone* listed = _stoneListGenerator->next(_field->getCell(x, y))) {
        return listed;
    }
    // The bonus generator counts each stone it hands out towards its limit, so it must be asked
    // only after the list had nothing. Otherwise a listed stone would use up a bonus stone.
    if (GameStone* bonus = _bonusGenerator->next(x, y)) {
        return bonus;
    }
    GameStone* stone = getStone(x, y, true);
    // Listed and bonus stones have returned above and are not counted, so the statistic shows what
    // the balance alone produced. The stone must not be null here, which is why StoneGenerator has
    // to deliver one even when nothing may fall.
    ++_statistic[stone->countsAs()];
    return stone;
}

GameStone* GeneratorContainer::getStone(int x, int y, bool updatePeriod) {
    // updatePeriod is true for stones that really fall in through nextFallStone(). Other callers
    // decide for themselves.
    return _stoneGenerator->nextFallStone(x, y, false, updatePeriod);
}

GameStone* GeneratorContainer::nextStartStone(int x, int y, const StoneEffect* currentEffect) {
    return _stoneGenerator->nextStoneStart(x, y, currentEffect);
}

GameStone* GeneratorContainer::nextUniqueStone(int x, int y, GameStone* stoneDestination) {
    return _stoneGenerator->nextUniqueStone(x, y, stoneDestination);
}

GameStone* GeneratorContainer::getShuffleStone(int x, int y) {
    return _stoneGenerator->nextShuffleStone(x, y);
}

GameStone* GeneratorContainer::createEmpty(int x, int y) {
    GameStone* stone = _field->fieldTable()->createStone(StoneType::EMPTY, x, y);
    stone->afterRemove = true;
    return stone;
}

const StoneType* GeneratorContainer::getStoneTypeForCombination(const Combination* combination, bool force) {
    // The pointer is dereferenced at once, so callers must pass a combination even when they force
    // a type.
    return _stoneGenerator->getStoneTypeForCombination(*combination, force);
}

GameStone* GeneratorContainer::getRune(bool firstRune, bool chest) {
    return _stoneGenerator->forceGetRune(firstRune, chest);
}

bool GeneratorContainer::availableDropRune(bool chest) {
    return _stoneGenerator->availableDropRune(chest);
}

bool GeneratorContainer::checkRuneIsPending(int x, int y) {
    return _stoneGenerator->checkRuneIsPending(x, y);
}

GameStone* GeneratorContainer::getClimb(int x, int y) {
    return _stoneGenerator->getClimb(x, y);
}

void GeneratorContainer::climbUpdatePeriodCounter(int x, int y) {
    _stoneGenerator->climbUpdatePeriodCounter(x, y);
}

const StoneType* GeneratorContainer::getPatternStoneType(int pattern) {
    return _stoneGenerator->getPatternStoneType(pattern);
}

std::vector<const StoneType*> GeneratorContainer::getCommonStoneTypes(int x, int y) {
    return _stoneGenerator->getCommonStoneTypes(x, y);
}

std::vector<GameStone*> GeneratorContainer::getSpecialArrowThumbnailStones(int x, int y) {
    return _stoneGenerator->getSpecialArrowThumbnailStones(x, y);
}

bool GeneratorContainer::needCreateUnique(bool falling) const {
    // A percentage of 0 switches replacement off altogether. Falling stones also need
    // _fallingUniqueStones: at 30 percent with that flag off, start stones may be replaced but
    // falling ones not. StoneGenerator is asked only when both settings permit it.
    return _uniqueStonePercent != 0 && (!falling || _fallingUniqueStones) && _stoneGenerator->needCreateUnique();
}

const EaseData* GeneratorContainer::ease() const {
    return _stoneGenerator->ease();
}

int GeneratorContainer::getIndexByBooster() const {
    return _stoneGenerator->getIndexByBooster();
}

void GeneratorContainer::startBonusState() {
    // The bonus generator is not told, because it works out in next() from the moves and the
    // level's status whether it is active.
    _stoneGenerator->startBonusState();
}

void GeneratorContainer::reset() {
    // _statistic survives this and needs resetStatistic(). The bonus generator's round isn't
    // touched either.
    _stoneGenerator->reset();
}

void GeneratorContainer::increaseAvailableCounters(const GameStone* stone) {
    _stoneGenerator->increaseAvailableCounters(stone);
}

void GeneratorContainer::decreaseAvailableCounters(const GameStone* stone) {
    _stoneGenerator->decreaseAvailableCounters(stone);
}

void GeneratorContainer::updateCollectPeriod(const GameStone* stone) {
    _stoneGenerator->updateCollectPeriod(stone);
}

}  // namespace game::match3
