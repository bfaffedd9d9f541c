/*
 * Books a player's move in the level counters, then tells the boss AI, and dispatches the event
 * last, so that listeners read the new numbers.
 */
#include "match3/mechanics/UserMoveController.h"

#include "match3/ai/BossAIController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"

namespace game::match3 {

const ClassInfo& UserMoveController::info() {
    static const ClassInfo info = ClassInfo::of<UserMoveController, Object>("match3.mechanics.UserMoveController")
                                      .inject(&UserMoveController::_ed)
                                      .inject(&UserMoveController::_counter)
                                      .inject(&UserMoveController::_bossAIController);
    return info;
}

void UserMoveController::executeCycleStartMechanic() {
    _counter->addCounterValue("move_count", 1);
    // Copied after the increment, so both counters agree. ActivationChecker::movesMade() reads
    // move_count too, to time periodical carriers.
    _counter->setCounterValue("moves_made", _counter->getValue("move_count"));
    _bossAIController->userMarchAction();
    _ed->dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

}  // namespace game::match3
