/*
 * Carries a chest from its last lost layer to the landing of its items as a chain of timeline
 * actions, most of which queue their successor. The locks set at the start last until the burst,
 * and in between the attempts repeat until the controller accepts one or the board has rested too
 * long. Each thrown item then flies and lands through its own pair of actions. The landing checks
 * the target again, because the board may have changed during the flight.
 */
#include "match3/mechanics/chest/chestActions.h"

#include <fmt/format.h>

#include "match3/board/ChestData.h"
#include "match3/board/GameField.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/chest/ChestViewActions.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/UnlockFallAction.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/Cc.h"

namespace game::match3 {

void ExplodeChestAction::added() {
    _chest->lockExplode = true;
    _chest->lockCombination = true;
    factory->timeline->show(ChestGlowViewAction{_chest});
}

void ExplodeChestAction::execute() {
    if (!factory->fieldBuilderDO->oldMode()) {
        factory->timeline->addAction(make<TryExplodeChestAction>(_chest), 0);
    }
}

void TryExplodeChestAction::initComplete() {
    factory->chestController->addWaitedChest(_chest);
}

void TryExplodeChestAction::execute() {
    // The boss's move is tested first, so the controller isn't even asked while it lasts.
    if (factory->field->bossAIMove || !factory->chestController->tryExplodeChest(_chest)) {
        wait();
        return;
    }
    log("Succes");
    // The attempts don't hold the cycle, so it may have ended before one succeeds; the burst is
    // queued with a cycle running.
    startCycle();
    factory->timeline->addAction(make<SuccesExplodeChestAction>(_chest), SuccesExplodeChestAction::DELAY);
}

void TryExplodeChestAction::wait() {
    constexpr float PAUSE = 0.25f;
    // Enough attempts for the GameEndAction of the last cycle to have run before, if there was one.
    constexpr int MOST_ATTEMPTS_AT_REST = 3;

    if (!std::exchange(_hasWaited, true)) {
        log("Wait");
    }
    const bool isAtRest = !factory->timeline->cycleStarted() && !factory->field->bossAIMove;
    // Only attempts in a row count, and activity in between sets the number back to 0. At 0.25 s
    // apart, a board that stays at rest gets its third and last attempt 0.5 s after the first.
    _attemptsAtRest = isAtRest ? _attemptsAtRest + 1 : 0;
    if (_attemptsAtRest < MOST_ATTEMPTS_AT_REST) {
        // The same object is queued again, because a new one would lose _hasWaited and the count.
        factory->timeline->addAction(refTo(this), PAUSE);
        return;
    }
    factory->chestController->removeWaitedChest(_chest);
    factory->chestController->retryAtCycleEnd(_chest);
    startCycle();  // at its end the level is judged, and the player gets the board back
}

void TryExplodeChestAction::startCycle() const {
    if (!factory->timeline->cycleStarted()) {
        factory->timeline->startCycle(CycleMode::CHEST);
    }
}

void TryExplodeChestAction::log(const char* outcome) const {
    if (!factory->field->unitTest) {
        Cc::log(fmt::format("{} TryExplodeChestAction cycleStarted:{}, levelStatus:{}", outcome,
                            factory->timeline->cycleStarted(), static_cast<int>(factory->field->isLevelEnd())));
    }
}

void SuccesExplodeChestAction::execute() {
    factory->chestController->removeWaitedChest(_stone);
    _stone->lockExplode = false;
    _stone->lockCombination = false;
    // Layers or uses are taken off here, before isDestroyed() decides about the fall; a chest that
    // remains is merely unlocked and shown bursting.
    _stone->chestData->destroyed = _stone->chestData->remove();
    if (_stone->isDestroyed()) {
        factory->timeline->addAction(make<UnlockFallAction>(_stone), _stone->ownKind()->unlockFallDelay);
    }
    factory->timeline->show(ExplodeStoneViewAction{_stone});
}

void ChestSpawnAction::added() {
    // Remembered when the throw is queued, so that the landing can tell whether a different stone
    // has come to the cell since.
    _targetStone = _data.targetCell->getStone();
}

void ChestSpawnAction::execute() {
    factory->timeline->show(ChestSpawnViewAction{_data});
    factory->timeline->addAction(make<ChestSpawnEndAction>(_data, _targetStone), ChestSpawnViewAction::DURATION);
}

void ChestSpawnEndAction::execute() {
    GameStone* stone = _data.targetCell->getStone();
    // Released before the checks below, so that a throw that finds no target doesn't leave the
    // cell locked.
    _data.targetCell->chestSpawnLocked = false;
    if (const CellColor* color = getCellColor(); color && stone) {
        paint(stone, color);
    }
    // An item of kind EMPTY can only colour the cell: no stone is replaced, yet the landing still
    // counts as executed.
    if (_data.spawedStone->ownKind() != StoneType::EMPTY) {
        GameStone* target = checkAndUpdateTargetStone(stone);
        if (!target) {
            factory->chestController->giveBack(_data.spawedStone);
            // The log's arguments also take the failed throw off the item's spawnedCount, so this
            // call can't be dropped as mere logging.
            Cc::log(fmt::format("Can't spawn chest stone at x:{}, y:{}, type: {}, spawnedCount: {}",
                                _data.targetCell->posX(), _data.targetCell->posY(), _data.item->key,
                                --_data.item->spawnedCount));
            return;
        }
        replace(target);
    }
    ++factory->timeline->explodeActionsExecuted;
}

/// The item's own colour, or else that of the cell on which the chest stands.
const CellColor* ChestSpawnEndAction::getCellColor() const {
    if (_data.spawedStone->spawnCellColor) {
        return _data.spawedStone->spawnCellColor;
    }
    const GameCell* cell = factory->field->getCell(_data.chest->posX(), _data.chest->posY());
    return cell ? cell->cellColor : nullptr;
}

void ChestSpawnEndAction::paint(GameStone* stone, const CellColor* color) const {
    Explosion* explosion = factory->exploder->createExplosion(stone);
    explosion->cellColor = color;
    factory->colorController->update(explosion);
    if (BossDamageAction::isNeeded(*factory)) {
        factory->timeline->addAction(make<BossDamageAction>(explosion), 0);
    }
}

GameStone* ChestSpawnEndAction::checkAndUpdateTargetStone(GameStone* targetStone) const {
    // The planned stone is accepted without asking the selector, and so is an empty one; a stone
    // that arrived during the flight has to suit.
    if (targetStone && (targetStone == _startTargetStone || targetStone->ownKind() == StoneType::EMPTY)) {
        return targetStone;
    }
    const GameField& field = *factory->field;
    const StoneTypeSet spared = factory->lCController->getReqStoneTypes();
    const StoneSelector suits = selectors::REGULAR_CHEST(spared, true);
    if (suits.check(_data.targetCell, targetStone)) {
        return targetStone;
    }
    // A chest that is destroyed can't repeat a failed throw later, so it looks farther for another target.
    const int largestRadius = _data.chest->isDestroyed() ? 8 : 2;
    // The squares grow outwards, so that a near stone is preferred to a far one. For a chest that
    // remains, the search ends after radius 2 and the item is given back.
    for (int radius = 1; radius <= largestRadius; ++radius) {
        const Area square = Area::radial(_data.targetCell->posX(), _data.targetCell->posY(), radius + 1, 0);
        const std::vector<GameStone*> found =
            field.fieldTable()->selectStones({suits.check, 1}, SelectType::ALL_FIELD, &square);
        if (!found.empty()) {
            Cc::warn(fmt::format("Chest spawn target changed to {}:{}", found[0]->posX(), found[0]->posY()));
            return found[0];
        }
    }
    Cc::warn("No suitable stones for chest found");
    return nullptr;
}

void ChestSpawnEndAction::replace(GameStone* target) const {
    constexpr float LOCK_SECONDS = 0.2f;
    GameField& field = *factory->field;
    GameStone* spawned = _data.spawedStone;
    for (GameStone* stone : {spawned, target}) {
        stone->lockFall = true;
        stone->lockCombination = true;
        stone->lastStepMove = true;
    }
    field.removeStone(target);
    factory->generator->increaseAvailableCounters(spawned);  // manualStoneInsert() subtracts it again
    // The old stone is still needed after its removal: its position says where to insert the new
    // one, and the view receives it as well.
    field.manualStoneInsert(target->posX(), target->posY(), spawned);
    factory->fallController->resetPrimaryDirectionsCache();
    factory->timeline->show(ChestSpawnEndViewAction{spawned, target});
    field.updateMechanics(spawned, _data.chest->chestData->flowerRandom);
    factory->timeline->addAction(make<UnlockStonesAction>(std::vector{spawned}), LOCK_SECONDS);
}

}  // namespace game::match3
