/*
 * Spreads water at the end of a cycle. The cycle start clears _waterDestroyed, update() sets it
 * when a hit reaches open water, and the cycle end then either skips the flood or lets fillWater()
 * change the board. After that the waters are counted again, and sounds, counters, ink and boss
 * health follow from the list of changed stones.
 */
#include "match3/mechanics/WaterController.h"

#include <algorithm>

#include "match3/ai/BlockersUpdateBossHealthAction.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// Water under amber or a net is shut in: it neither spreads nor counts as destroyed when it is
// hit.
bool waterCanFill(const GameStone* water) {
    return !water->isAmber() && !water->isNet();
}

// The cell pointer must be valid, but its stone may be null, which is tested before the stone is
// read. A mirror keeps water out as long as it has neither ice nor a puddle.
bool waterMayEnter(GameCell* cell) {
    static const StoneTypeSet spared{StoneType::EMPTY, StoneType::GLASS, StoneType::MOTION};
    const bool isBareMirror = cell->mirror && !cell->hasIce() && !cell->hasPuddle();
    const GameStone* stone = cell->getStone();
    return !cell->isNull && !isBareMirror && !isBrokenPartOfColumn(cell) && stone &&
           !spared.contains(stone->countsAs()) && stone->effect() != StoneEffect::KEY && !stone->lockCombination &&
           !stone->isBarrier() && stone->notBlocked() && !stone->isIndestructible() && !stone->mark;
}

}  // namespace

const ClassInfo& WaterController::info() {
    static const ClassInfo info = ClassInfo::of<WaterController, Object>("match3.mechanics.WaterController")
                                      .inject(&WaterController::_field)
                                      .inject(&WaterController::_timeline)
                                      .inject(&WaterController::_counter)
                                      .inject(&WaterController::_bossFightController)
                                      .inject(&WaterController::_stoneCounter)
                                      .inject(&WaterController::_fallController)
                                      .inject(&WaterController::_random);
    return info;
}

void WaterController::updateWaterCount(bool force, bool onInitialise) {
    if (!force && !_canExecute) {
        return;
    }
    const int count = static_cast<int>(_field->fieldTable()->selectStones(selectors::WATER).size());
    // Once this turns false, a call without force returns early, so water that appears later by
    // other means needs a forced call to be counted.
    _canExecute = count > 0;
    // Explosions lower the counter in the meantime, so it may have to be set although the number of stones is the same.
    const std::string_view key = StoneType::WATER->name;
    if (count == _waterCount && count == _counter->getValue(key)) {
        return;
    }
    _waterCount = count;
    _counter->setCounterValue(key, count);
    if (_bossFightController->isBossLevel()) {
        _bossFightController->bossCounter()->setCounterValue(key, count);
    }
    if (!onInitialise) {
        _timeline->addAction(make<BossDamageAction>(nullptr), 0);
    }
}

void WaterController::update(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    // The flag stays set for the rest of the cycle. waterCanFill() sees the stone as it is now, so
    // the explosion's own flags are needed to rule out a hit that was spent on amber or a net.
    _waterDestroyed = _waterDestroyed || (stone->countsAs() == StoneType::WATER && waterCanFill(stone) &&
                                          !explosion->amberExploded && !explosion->netExploded);
}

void WaterController::executeCycleStartMechanic() {
    CycleStartEndMechanicBase::executeCycleStartMechanic();
    // Hits from before this cycle must not hold back its flood.
    _waterDestroyed = false;
}

CycleEndMechanicResult WaterController::internalExecuteCycleEndMechanic() {
    // Reads and resets the flag in one step. One destroyed water is enough to prevent both
    // flooding and deepening.
    const Stones changed = std::exchange(_waterDestroyed, false) ? Stones() : fillWater();
    // Has to follow fillWater(), so that the new water is in the count.
    updateWaterCount();
    if (changed.empty()) {
        return CycleEndMechanicResult::NONE;
    }
    const std::string key(StoneType::WATER->name);
    Stones flooded = changed;
    // Deepened waters have level 2 by now, so level 1 leaves just the newly flooded stone. With
    // one flooded and one deepened, changed has two stones and flooded one.
    std::erase_if(flooded, [](const GameStone* stone) { return stone->level() != 1; });
    _timeline->show(PlaySoundViewAction{"water"});
    _timeline->show(UpdateCounterAction{key, static_cast<int>(changed.size())});
    destroyInks(changed);
    _timeline->addAction(make<BlockersUpdateBossHealthAction>(key, flooded), 0);
    _timeline->show(UpdateStonesAction{changed});
    return CycleEndMechanicResult::NONE;
}

// Picks the stone to flood first, because the number of waters to deepen depends on whether there
// is one. The stone itself is converted last.
WaterController::Stones WaterController::fillWater() {
    const FieldTable& table = *_field->fieldTable();
    Stones candidates = selectPotentialStonesForFill();
    GameStone* flooded = takeRandom(candidates);

    Stones changed;
    if (!table.selectStones(selectors::WATER_LVL2, SelectType::ACTIVE_FIELD).empty()) {
        // Listed before the flooded stone becomes water, so that stone can't deepen in the same
        // move.
        Stones shallow = table.selectStones(selectors::WATER_LVL1, SelectType::ACTIVE_FIELD);
        for (int count = flooded ? 1 : 2; count > 0 && !shallow.empty(); --count) {
            // takeRandom() removes its choice from the list, so two rounds never deepen the same
            // water, and the loop condition rules out a null result.
            changed.emplace_back(takeRandom(shallow))->setLevel(2);
        }
    }
    if (flooded) {
        // The counter is handed the stone itself, so it must be lowered while the old kind is
        // still set, and raised after the kind, effect and level are new.
        _stoneCounter->decreaseStoneCounter(flooded);
        flooded->setStoneType(StoneType::WATER);
        flooded->setEffect(StoneEffect::NONE);
        flooded->clearCounterEffect();
        flooded->setLevel(1);
        _stoneCounter->increaseStoneCounter(flooded);
        _fallController->resetPrimaryDirectionsCache();
        changed.push_back(flooded);
    }
    return changed;
}

WaterController::Stones WaterController::selectPotentialStonesForFill() const {
    std::vector<GameCell*> around;
    for (const GameStone* water : _field->fieldTable()->selectStones(selectors::WATER, SelectType::ACTIVE_FIELD)) {
        if (waterCanFill(water)) {
            _field->selectCellsAround(water, around);
        }
    }
    Stones stones;
    for (GameCell* cell : around) {
        if (waterMayEnter(cell)) {
            stones.push_back(cell->getStone());
        }
    }
    return stones;
}

GameStone* WaterController::takeRandom(Stones& stones) const {
    if (stones.empty()) {
        return nullptr;
    }
    const auto chosen = stones.begin() + _random->nextInt(static_cast<int>(stones.size()));
    // The pointer is copied first, since erasing invalidates the iterator.
    GameStone* stone = *chosen;
    stones.erase(chosen);
    return stone;
}

// Washes the ink off the cells under the changed stones. The cells change at once, and one view
// action shows them together. Each stone must stand on a cell of the field, as the cell is used
// without a null test.
void WaterController::destroyInks(const Stones& stones) const {
    std::vector<GameCell*> washed;
    for (const GameStone* stone : stones) {
        if (GameCell* cell = _field->getCell(stone->posX(), stone->posY()); cell->hasInk()) {
            cell->inkLevel = 0;
            washed.push_back(cell);
        }
    }
    if (!washed.empty()) {
        _timeline->show(UpdateCellsAction{washed});
    }
}

}  // namespace game::match3
