/*
 * Passes lock flags to the interaction controller and tells the views about the boosters. Every
 * lock deactivates these, while an unlock with a flag other than FORCE_ALL leaves them as they
 * are.
 */
#include "match3/timeline/FieldLockActions.h"

#include "match3/board/InteractionController.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void ActivateFieldAction::execute() {
    if (_unlockFlag == InteractionController::FORCE_ALL) {
        factory->views->show(ActivateBoostersAction{});
    }
    factory->interactionController->unlock(_unlockFlag);
}

void DeactivateFieldAction::execute() {
    factory->interactionController->lock(_lockFlag);
    factory->views->show(DeactivateBoostersAction{});
}

}  // namespace game::match3
