/*
 * Brackets a move between two cycle steps. The start step sets a flag, opens the move on the field
 * and announces it; the end step runs only while that flag is set, then shows the combo, closes
 * the move and announces its end. The level's status travels from doExecuteCycleEnd to
 * executeCycleEndMechanic in a member, so the two must be called in that order.
 */
#include "match3/mechanics/MoveEndController.h"

#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/explosions/ScoreController.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

const ClassInfo& MoveEndController::info() {
    static const ClassInfo info =
        ClassInfo::of<MoveEndController, Object>("match3.mechanics.MoveEndController")
            .inject(&MoveEndController::_field)
            .inject(&MoveEndController::_counter)
            .inject(&MoveEndController::_scoreController)
            .inject(&MoveEndController::_statistics)
            .inject(&MoveEndController::_ed)
            .inject(&MoveEndController::_repository, "M3Repository", ClassInfo::Need::Optional)
            .inject(&MoveEndController::_timeline);
    return info;
}

void MoveEndController::executeCycleStartMechanic() {
    _statistics->superComboUserMove = true;
    _execute = true;
    _field->startMove();
    _ed->dispatchEvent(events::Event(M3GameEvent::MOVE_BEGIN, false, false, refTo(_counter)));
}

bool MoveEndController::doExecuteCycleEnd(CycleEndMode, LevelStatus levelState) {
    _levelStatus = levelState;
    return _execute;
}

CycleEndMechanicResult MoveEndController::executeCycleEndMechanic() {
    // Cleared first, so that a further cycle end does nothing until another move has started.
    _execute = false;
    // In a duel, the turn has passed to the other side already.
    if (_timeline->currrentMode() != CycleMode::BOSS_MOVE && _levelStatus == LevelStatus::PLAYING) {
        _timeline->show(ShowComplementAction{_scoreController->getScoresCombo()});
    }
    // The action above reads the combo score, so the reset has to come after it.
    _scoreController->resetCombo();
    // The repository is injected as optional and may be null.
    if (_repository) {
        _repository->dispatchEvent(QuestEvent(QuestEvent::PROGRESS_FIELD, refTo(_counter)));
    }
    _field->endMove();
    playSoundLeftMoves();
    _ed->dispatchEvent(events::Event(M3GameEvent::MOVE_END));
    return CycleEndMechanicResult::NONE;
}

void MoveEndController::playSoundLeftMoves() {
    // Tests for equality, so the music belongs to one exact count: with has_moves at 30 it plays
    // when move_count is 25, not at 24 or 26.
    if (_counter->getValue("has_moves") == _counter->getValue("move_count") + 5 &&
        _field->isLevelEnd() == LevelStatus::PLAYING) {
        _timeline->show(PlayMusicViewAction{"music_left_5moves"});
    }
}

}  // namespace game::match3
