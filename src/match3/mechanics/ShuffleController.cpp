/*
 * Rearranges the stones that the level's shuffle types select. At a cycle end this happens only if
 * the board offers no combination; shuffleNow does it on request, in a cycle of its own. Both let
 * BoardShuffle remove the combinations that arise and end in showShuffle, except when a cycle end
 * finds the board still without a move: then noAvailableMoves is set on the counter and nothing is
 * shown.
 */
#include "match3/mechanics/ShuffleController.h"

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ShuffleAction.h"

namespace game::match3 {

const ClassInfo& ShuffleController::info() {
    static const ClassInfo info = ClassInfo::of<ShuffleController, Object>("match3.mechanics.ShuffleController")
                                      .inject(&ShuffleController::_ed)
                                      .inject(&ShuffleController::_field)
                                      .inject(&ShuffleController::_gameTimeline)
                                      .inject(&ShuffleController::_statistics)
                                      .inject(&ShuffleController::_builderDO)
                                      .inject(&ShuffleController::_counter)
                                      .inject(&ShuffleController::_chestController)
                                      .inject(&ShuffleController::_mirrorController)
                                      .postConstruct(&ShuffleController::initialise);
    return info;
}

void ShuffleController::initialise() {
    // Built once, after injection, because it needs the level's data; all selections here share
    // it, so the stones that are moved and those that are shown follow the same rule.
    _shuffleSelector = selectors::SHUFFLE_STONES(_builderDO->shuffleData.types);
}

CycleEndMechanicResult ShuffleController::executeCycleEndMechanic() {
    // Bought moves or a booster may have made moves possible again since this was set.
    _counter->noAvailableMoves = false;
    return needToRefresh() ? refreshStones() : CycleEndMechanicResult::NONE;
}

bool ShuffleController::needToRefresh() const {
    // The tutorial flag is tested first, which spares the search for combinations; a chest that is
    // still awaited also puts the shuffle off.
    return !_gameTimeline->tutorial && !BoardShuffle::havePossibleCombinations(*_field) &&
           !_chestController->isWaitedChest();
}

CycleEndMechanicResult ShuffleController::refreshStones() {
    _statistics->addShuffle();
    _ed->dispatchEvent(events::Event(M3GameEvent::SHUFFLE_ANALITICS, false, false, refTo(_counter)));
    BoardShuffle::fillFieldAndRemoveCombinations(*_field, _shuffleSelector, *_ed);
    // Rearranging may not help, for instance with too few stones that can change places, so the
    // board is searched again.
    if (!BoardShuffle::havePossibleCombinations(*_field)) {
        _counter->noAvailableMoves = true;
        return CycleEndMechanicResult::NONE;
    }
    showShuffle();
    return CycleEndMechanicResult::BREAK;
}

bool ShuffleController::shuffleNow() {
    // Refused before the start, during a running cycle, in a tutorial and after the end of the
    // game.
    if (!_gameTimeline->isGameStarted() || _gameTimeline->cycleStarted() || _gameTimeline->tutorial ||
        _field->gameEnded) {
        return false;
    }
    // MoveEndController accepts the mode BOOSTER, so this shuffle is opened and closed like a
    // move.
    _gameTimeline->startCycle(CycleMode::BOOSTER);
    // The board may well have moves here, so the stones are mixed explicitly before the
    // combinations are removed.
    _field->fieldTable()->shuffle(_field->fieldTable()->selectStones(_shuffleSelector, SelectType::ACTIVE_FIELD));
    BoardShuffle::fillFieldAndRemoveCombinations(*_field, _shuffleSelector, *_ed);
    showShuffle();
    return true;
}

void ShuffleController::showShuffle() {
    // Mirrors are updated before the action is made. The stones are selected again, because they
    // have changed places since the last selection.
    _mirrorController->updateAllStones();
    _gameTimeline->addAction(
        make<ShuffleAction>(_field->fieldTable()->selectStones(_shuffleSelector, SelectType::ACTIVE_FIELD)), 0.1f);
}

}  // namespace game::match3
