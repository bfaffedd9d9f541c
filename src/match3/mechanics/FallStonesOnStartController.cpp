/*
 * Decides at the start of a game whether a cycle runs before the first move. A board that is at
 * rest, has no matches and leaves the player a move gets its falling locked; any other board
 * starts a cycle, whose end then judges it.
 */
#include "match3/mechanics/FallStonesOnStartController.h"

#include "match3/board/GameField.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& FallStonesOnStartController::info() {
    static const ClassInfo info =
        ClassInfo::of<FallStonesOnStartController, Object>("match3.mechanics.FallStonesOnStartController")
            .inject(&FallStonesOnStartController::_timeline)
            .inject(&FallStonesOnStartController::_field)
            .inject(&FallStonesOnStartController::_fieldBuilderDO)
            .inject(&FallStonesOnStartController::_lCController)
            .inject(&FallStonesOnStartController::_fallController);
    return info;
}

void FallStonesOnStartController::executeGameStartMechanic() {
    const std::vector<Combination*> matches = BoardShuffle::getAllCombinations(*_field, false);
    // If the player can't move, a cycle is needed, too: the board is shuffled, or the level is lost, at the end of one.
    const bool canMove =
        _lCController->hasMovesLeft() && (_timeline->tutorial || BoardShuffle::havePossibleCombinations(*_field));
    // All three conditions must hold. Without matches but with no possible move, for example, a
    // cycle starts with no explosion queued, just to reach its end.
    if (!_fieldBuilderDO->balanceData.stones.fallingStart && matches.empty() && canMove) {
        _fallController->setLock(true);
        return;
    }
    // The cycle is started first, so that the explosions queued below belong to it.
    _timeline->startCycle(CycleMode::GAME_START);
    if (!matches.empty()) {
        _timeline->addAction(make<ExplodeCombinationsAction>(matches), 0);
    }
}

}  // namespace game::match3
