/*
 * Ends the locks on stones after an explosion or a failed swap, and brings the columns and fall
 * directions up to date after an explosion.
 */
#include "match3/timeline/UnlockFallAction.h"

#include "match3/board/GameField.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void UnlockFallAction::execute() {
    GameField& field = *factory->field;
    const bool isOpenChest = _stone->ownKind() == StoneType::CHEST && _stone->notBlocked();
    // A destroyed stone and an unblocked chest keep their locks, but the steps after this run for
    // them as well.
    if (!_stone->isDestroyed() && !isOpenChest) {
        _stone->lockCombination = false;
        _stone->lockFall = false;
        _stone->lockExplode = false;
    }
    field.removeStone(_stone);
    factory->columnController->updateType(_stone);
    factory->fallController->resetPrimaryDirectionsCache();
}

void UnlockStonesAction::execute() {
    for (GameStone* stone : _stones) {
        stone->lockFall = false;
        stone->lockCombination = false;
    }
}

}  // namespace game::match3
