/*
 * Resets the field's checkers only while the timeline counts at least one executed explode action;
 * at zero, execute leaves them as they are and costs just the comparison.
 */
#include "match3/mechanics/ResetCheckersController.h"

#include "match3/board/GameField.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& ResetCheckersController::info() {
    static const ClassInfo info =
        ClassInfo::of<ResetCheckersController, Object>("match3.mechanics.ResetCheckersController")
            .inject(&ResetCheckersController::_gameTimeline)
            .inject(&ResetCheckersController::_field);
    return info;
}

void ResetCheckersController::execute() {
    if (_gameTimeline->explodeActionsExecuted > 0) {
        _field->resetCheckers();
    }
}

}  // namespace game::match3
