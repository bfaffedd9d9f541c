/*
 * Forwards the cancel to the booster controller when its turn in the timeline comes.
 */
#include "match3/timeline/CancelBoostersAction.h"

#include "match3/boosters/BoosterController.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void CancelBoostersAction::execute() {
    factory->boosterController->useCancel();
}

}  // namespace game::match3
