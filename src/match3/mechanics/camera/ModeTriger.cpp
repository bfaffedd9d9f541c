/*
 * Moves on by progress: a camera is entered once its own requirements are met, counted from
 * snapshots. makeRequirementsCopy() copies the live counter for the camera after the given one,
 * and the difference between the two is the progress since then. findCamera() tests only the next
 * camera, while getNextFeasibleCamera() asks whether the current one still offers work and may
 * wrap round to the first. The snapshots are kept in the level's shared camera list, not in the
 * mode.
 */
#include "match3/mechanics/camera/ModeTriger.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/camera/CameraController.h"

namespace game::match3 {

namespace {

bool needsAll(const CameraItem& camera) {
    return camera.triggerMode == "AND";
}

bool isCounting(const CameraRequirement& requirement, const CameraRequirmentCounter& counter) {
    return !requirement.activeRequirement || counter.active;
}

}  // namespace

const ClassInfo& ModeTriger::info() {
    static const ClassInfo info = ClassInfo::of<ModeTriger, CameraMode>("match3.mechanics.ModeTriger")
                                      .inject(&ModeTriger::_counter)
                                      .inject(&ModeTriger::_bossAIController)
                                      .inject(&ModeTriger::_bossFightController);
    return info;
}

CameraItem* ModeTriger::getStartCamera() {
    return makeRequirementsCopy(_cameraController->getCamera(0), false);
}

CameraItem* ModeTriger::cameraAfter(const CameraItem* camera, bool enclosedCircle) const {
    const int next = static_cast<int>(camera - _cameraController->cameras().data()) + 1;
    // With four cameras, index 3 leads to 4 % 4 = 0 in a circle; otherwise getCamera(4) returns
    // null.
    return _cameraController->getCamera(enclosedCircle ? next % _cameraController->camerasCount() : next);
}

CameraItem* ModeTriger::makeRequirementsCopy(CameraItem* camera, bool enclosedCircle) const {
    CameraItem* next = cameraAfter(camera, enclosedCircle);
    if (!next) {
        return camera;
    }
    for (CameraRequirement& each : next->requirements) {
        // Old snapshots are dropped first, since a camera can be prepared repeatedly and each
        // leftover would be tested too.
        each.resetCounters();
        each.addCounter({.counter = _counter->copy(), .baseCounter = _counter});
        // On these levels the boss's progress gets its own snapshot beside the general one, and
        // updateActive() switches between the two.
        if (_bossAIController->isBossLevel() && (_bossAIController->isBossCounter(*each.requirement) ||
                                                 _bossAIController->isUserCounter(*each.requirement))) {
            each.addCounter({.active = _bossAIController->isBossCounter(*each.requirement) && !_gameField->player,
                             .counter = _bossAIController->bossCounter()->copy(),
                             .baseCounter = _bossAIController->bossCounter(),
                             .boss = true});
        }
    }
    return camera;
}

CameraItem* ModeTriger::findCamera() {
    CameraItem* next = cameraAfter(_cameraController->getCurrentCamera(), false);
    if (!next) {
        return nullptr;
    }
    // A camera without requirements starts as met, so it is entered at the first check with "AND"
    // as well as "OR".
    bool isAnyMet = next->requirements.empty();
    bool areAllMet = true;
    for (CameraRequirement& requirement : next->requirements) {
        for (CameraRequirmentCounter& counter : requirement.counters) {
            updateActive(requirement, counter);
            const bool met = isMet(requirement, counter);
            isAnyMet = isAnyMet || met;
            areAllMet = areAllMet && met;
        }
    }
    // Starts the counters of the camera after next. Those of next stay as they are, so a repeated
    // search before the move can find it again.
    return (needsAll(*next) ? areAllMet : isAnyMet) ? makeRequirementsCopy(next, false) : nullptr;
}

void ModeTriger::updateActive(const CameraRequirement& requirement, CameraRequirmentCounter& counter) const {
    if (!requirement.activeRequirement) {
        return;
    }
    const LevelRequirement& goal = *requirement.requirement;
    // The test for an inactive counter keeps this from taking a new snapshot at each search, which
    // would wipe out the progress made since activation.
    if (_bossFightController->isBossLevel() && !counter.active && _bossFightController->isRequirementActive(goal)) {
        counter.active = true;
        counter.counter = _counter->copy();  // pieces that were collected before don't count
    }
    if (_bossAIController->isBossLevel()) {
        counter.active = _gameField->player ? !counter.boss && _bossAIController->isUserCounter(goal)
                                            : counter.boss && _bossAIController->isBossCounter(goal);
    }
}

bool ModeTriger::isMet(const CameraRequirement& requirement, const CameraRequirmentCounter& counter) const {
    if (!isCounting(requirement, counter)) {
        return false;
    }
    const Ref<LevelCounter> progress = counter.baseCounter->difference(*counter.counter);
    // A requirement that checks feasibility also passes when no stone of the active field can
    // serve it; the view might otherwise wait for progress that can't come.
    return _lCController->checkRequirementComplete(*requirement.requirement, *progress, true) ||
           (requirement.checkFeasibility && !isFeasible(requirement, counter, true));
}

bool ModeTriger::isFeasible(const CameraRequirement& requirement, const CameraRequirmentCounter& counter,
                            bool doCheckForComplete) const {
    const Ref<LevelCounter> progress = counter.baseCounter->difference(*counter.counter);
    const auto serves = [&](GameCell*, GameStone* stone) {
        return stone &&
               _lCController->isStoneGoalForCamera(*requirement.requirement, *stone, *progress, doCheckForComplete);
    };
    return !_gameField->fieldTable()->selectStones({serves, 1}, SelectType::ACTIVE_FIELD).empty();
}

/// An "AND" camera is skipped when one of its requirements can't be served any more, an "OR" camera when none can.
CameraItem* ModeTriger::getNextFeasibleCamera(const CameraItem* current) {
    if (std::ranges::none_of(current->requirements, &CameraRequirement::checkFeasibility)) {
        return nullptr;
    }
    // Kept as a lambda because it restarts counters and may run only when the camera is really
    // skipped.
    const auto skip = [&] { return makeRequirementsCopy(cameraAfter(current, true), true); };
    for (const CameraRequirement& requirement : current->requirements) {
        for (const CameraRequirmentCounter& counter : requirement.counters) {
            if (!isCounting(requirement, counter)) {
                if (needsAll(*current)) {
                    return nullptr;
                }
            } else if (requirement.checkFeasibility) {
                const bool hasWork = isFeasible(requirement, counter, false);
                // The first telling result decides: no work under "AND" skips, work under "OR"
                // stays. If the loop ends without one, an "AND" camera stays and an "OR" camera is
                // skipped.
                if (hasWork != needsAll(*current)) {
                    return hasWork ? nullptr : skip();
                }
            }
        }
    }
    return needsAll(*current) ? nullptr : skip();
}

CameraItem* ModeTriger::getCameraNearRespawns() {
    CameraItem* best = nullptr;
    size_t mostArrows = 0;
    for (CameraItem& camera : _cameraController->cameras()) {
        const Area shown = _cameraController->createCameraArea(camera.posX, camera.posY);
        const size_t arrows =
            _gameField->fieldTable()->selectCells(selectors::DROP_ARROWS, SelectType::ALL_FIELD, &shown).size();
        // Starting at 0 with >= means that a camera is chosen even when none shows an arrow; null
        // is left for an empty list.
        if (arrows >= mostArrows) {
            mostArrows = arrows;
            best = &camera;
        }
    }
    return best;
}

}  // namespace game::match3
