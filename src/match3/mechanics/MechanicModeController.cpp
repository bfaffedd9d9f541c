#include "match3/mechanics/MechanicModeController.h"

#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/CombinationsCleanController.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& MechanicModeController::info() {
    static const ClassInfo info =
        ClassInfo::of<MechanicModeController, Object>("match3.mechanics.MechanicModeController")
            .inject(&MechanicModeController::_fieldBuilderDo)
            .inject(&MechanicModeController::_field)
            .inject(&MechanicModeController::_timeline)
            .inject(&MechanicModeController::_combinationClean)
            .postConstruct(&MechanicModeController::initialise);
    return info;
}

void MechanicModeController::initialise() {
    _combinationClean->lock = _fieldBuilderDo->oldMode();
}

bool MechanicModeController::doExecuteCycleStart(CycleMode, LevelStatus) {
    return _fieldBuilderDo->oldMode();
}

void MechanicModeController::executeCycleStartMechanic() {
    _timeline->addAction(make<DeactivateFieldAction>("DEFAULT"), 0);
    _field->stoneFallController()->setLock(true);
}

bool MechanicModeController::doExecuteCycleEnd(CycleEndMode, LevelStatus) {
    return _fieldBuilderDo->oldMode();
}

CycleEndMechanicResult MechanicModeController::executeCycleEndMechanic() {
    AbstractStonePathfinder& fall = *_field->stoneFallController();
    fall.executeCycleEndMechanic();
    if (fall.lock()) {
        fall.setLock(false);
        return CycleEndMechanicResult::BREAK;
    }
    const bool hasExploded = _combinationClean->manualExecute();
    fall.setLock(true);
    if (hasExploded) {
        return CycleEndMechanicResult::BREAK;
    }
    if (_timeline->isTimelineEmpty()) {
        return CycleEndMechanicResult::NONE;
    }
    _timeline->addAction(make<EmptyAction>(), 0.2f);
    return CycleEndMechanicResult::BREAK;
}

void MechanicModeController::releaseFallStoneLock() {
    AbstractStonePathfinder& fall = *_field->stoneFallController();
    if (_releasedOnStart || _fieldBuilderDo->oldMode() || !fall.lock()) {
        return;
    }
    _releasedOnStart = true;
    fall.setLock(false);
    _combinationClean->lock = false;
}

}  // namespace game::match3
