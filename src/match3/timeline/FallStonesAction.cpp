/*
 * Moves stones one cell per step. FallStonesAction asks the pathfinder which stones can move,
 * locks them and schedules a FallStoneComplete for each; that action unlocks the stone, and the
 * timeline's next check of the board may then send it on. The locks keep a stone out of other
 * falls and matches between the two.
 */
#include "match3/timeline/FallStonesAction.h"

#include <algorithm>
#include <array>

#include "match3/board/GameField.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

/// The seconds that a stone takes for each cell of its fall. The last value also holds for all later cells.
constexpr auto STEP_DURATIONS = [] {
    std::array<float, 12> durations{};
    float speed = M3GameConstants::STONE_SPEED;
    for (float& duration : durations) {
        // The cap applies to the duration alone; the speed itself goes on growing, by gravity
        // times the time that the cell took.
        duration = CELL / std::min(M3GameConstants::MAX_SPEED, speed);
        speed = speed + M3GameConstants::GRAVITY * (CELL / speed);
    }
    return durations;
}();
// Proves that the table has the right length: top speed is reached exactly at its last entry.
// Changed constants may need another size.
static_assert(STEP_DURATIONS[10] > STEP_DURATIONS[11] && STEP_DURATIONS[11] == CELL / M3GameConstants::MAX_SPEED);

}  // namespace

const ClassInfo& FallStonesAction::info() {
    static const ClassInfo info = ClassInfo::of<FallStonesAction, Object>("match3.timeline.FallStonesAction")
                                      .inject(&FallStonesAction::_timeline)
                                      .inject(&FallStonesAction::_field)
                                      .inject(&FallStonesAction::_limit)
                                      .inject(&FallStonesAction::_fallController);
    return info;
}

float FallStonesAction::getFallDurationForStone(const GameStone* stone) {
    // Iterations 0 and 1 both give the first entry, 5 gives index 4, and 12 or more give the last.
    const int index = std::clamp(stone->spawnIteration - 1, 0, static_cast<int>(STEP_DURATIONS.size()) - 1);
    return STEP_DURATIONS[static_cast<size_t>(index)];
}

bool FallStonesAction::execute() {
    if (!_timeline->cycleStarted() || !_limit->allowsFalls()) {
        return false;
    }
    const std::vector<GameStone*>& moved = _fallController->findStonesPaths();
    for (GameStone* stone : moved) {
        stone->isMoving = true;
        stone->lockFall = true;
        stone->lockCombination = true;
        stone->lastStepMove = false;
        const float duration = getFallDurationForStone(stone);
        if (!_field->unitTest) {
            _timeline->show(FallStoneViewAction{stone, std::exchange(stone->movePath, {}), duration});
        }
        // One frame less, because the timeline has already advanced its frame number when it calls
        // execute(). If the action adds no offset of its own, 0.1 s becomes 9 frames from the new
        // number, so the stone lands 10 frames after the one just played and can fall on in that
        // same frame.
        _timeline->addAction(make<FallStoneComplete>(stone), duration - 0.01f);
    }
    // Queuing anything counts as news for the timeline, so the board is checked again although no
    // stone moved.
    if (moved.empty() && _fallController->hasSwapLockedCells()) {
        _timeline->addAction(make<EmptyAction>(), 0.2f);
    }
    return _fallController->isSettling();
}

void FallStoneComplete::execute() {
    _stone->lockFall = false;
    // The lock against matching outlasts the landing for a stone marked destroyFromSquare.
    _stone->lockCombination = _stone->lockCombination && _stone->destroyFromSquare;
    _stone->lastStepMove = true;
    _stone->finishFall = true;
    _stone->isMoving = false;
    // The first landing frees the cell where the stone was spawned; clearing the pointer makes
    // later landings skip this.
    if (GameCell* spawn = std::exchange(_stone->spawnedCell, nullptr)) {
        spawn->spawnLocked = false;
    }
}

}  // namespace game::match3
