/*
 * Runs the old mode by switching the fall lock of _fallController back and forth. The cycle start
 * closes the field and locks falling; each cycle end then either unlocks it or, finding it
 * unlocked, explodes matches and locks it again. BREAK is returned until no match explodes and the
 * timeline is empty.
 */
#include "match3/mechanics/MechanicModeController.h"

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
            .inject(&MechanicModeController::_timeline)
            .inject(&MechanicModeController::_combinationClean)
            .inject(&MechanicModeController::_fallController)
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
    _fallController->setLock(true);
}

bool MechanicModeController::doExecuteCycleEnd(CycleEndMode, LevelStatus) {
    return _fieldBuilderDo->oldMode();
}

CycleEndMechanicResult MechanicModeController::executeCycleEndMechanic() {
    _fallController->executeCycleEndMechanic();
    if (_fallController->lock()) {
        _fallController->setLock(false);
        return CycleEndMechanicResult::BREAK;
    }
    const bool hasExploded = _combinationClean->manualExecute();
    // Locked again whether or not anything exploded, so that stones hold still during the
    // explosions and the next call begins with the unlocking branch.
    _fallController->setLock(true);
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
    // Works once, and only in the usual mode. A call that finds the lock open returns before
    // _releasedOnStart is set, so it doesn't use up the release.
    if (_releasedOnStart || _fieldBuilderDo->oldMode() || !_fallController->lock()) {
        return;
    }
    _releasedOnStart = true;
    _fallController->setLock(false);
    _combinationClean->lock = false;
}

}  // namespace game::match3
