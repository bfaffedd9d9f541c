/*
 * Holds the two stones of each climbing step still while the step is shown: added() gathers and
 * locks them, and execute() shows the steps and queues the unlocking of that same list after the
 * length of the animation.
 */
#include "match3/mechanics/climb/ClimbMoveAction.h"

#include "match3/board/GameStone.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/UnlockFallAction.h"

namespace game::match3 {

void ClimbMoveAction::added() {
    for (const ClimbStoneMoveData& step : _climsToMove) {
        _stones.insert(_stones.end(), {step.climb, step.stone});
    }
    for (GameStone* stone : _stones) {
        stone->lockFall = true;
        stone->lockCombination = true;
        stone->lastStepMove = true;
    }
}

void ClimbMoveAction::execute() {
    factory->timeline->show(ClimbMoveViewAction{_climsToMove});
    factory->timeline->addAction(make<UnlockStonesAction>(_stones), ClimbMoveViewAction::DURATION);
}

}  // namespace game::match3
