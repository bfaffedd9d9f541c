/*
 * Puts a level back into play by resetting the combo and the mark for no moves, returning control
 * from the boss, queueing the colour and climb cells, and then giving the board back. The last
 * step is static, so the boosters that add moves use it without a command.
 */
#include "match3/commands/ContinueGameCommand.h"

#include "match3/ai/BossAIController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/ScoreController.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/mechanics/cell_color/CreateColorCellsAction.h"
#include "match3/mechanics/climb/CreateClimbCellsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& ContinueGameCommand::info() {
    static const ClassInfo info = ClassInfo::of<ContinueGameCommand, Object>("match3.commands.ContinueGameCommand")
                                      .inject(&ContinueGameCommand::_timeLine)
                                      .inject(&ContinueGameCommand::_field)
                                      .inject(&ContinueGameCommand::_scoreController)
                                      .inject(&ContinueGameCommand::_counter)
                                      .inject(&ContinueGameCommand::_bossAIController);
    return info;
}

void ContinueGameCommand::execute() {
    _scoreController->resetCombo();
    _counter->noAvailableMoves = false;  // until the next search for moves
    if (!_field->player) {
        _bossAIController->returnToUserControl();
    }
    // Both actions are queued ahead of the step that unlocks the board or starts a cycle.
    _timeLine->addAction(make<CreateColorCellsAction>(), 0);
    _timeLine->addAction(make<CreateClimbCellsAction>(), 0);
    returnBoardToPlayer(*_field, *_timeLine);
}

void ContinueGameCommand::returnBoardToPlayer(GameField& field, GameTimeline& timeline) {
    // Nothing may unlock the board in the middle of a cycle, so this comes before the search for
    // moves.
    if (timeline.cycleStarted()) {
        return;
    }
    if (BoardShuffle::havePossibleCombinations(field)) {
        timeline.addAction(make<ActivateFieldAction>("FORCE_ALL"), 0);
    } else {
        timeline.startCycle(CycleMode::BOOSTER);  // at its end the board is shuffled, or lost again
    }
}

}  // namespace game::match3
