/*
 * Hands the level over to the state named bonusState when run.
 */
#include "match3/timeline/BonusGameAction.h"

#include "match3/states/FieldStates.h"

namespace game::match3 {

void BonusGameAction::execute() {
    factory->states->setState("bonusState");
}

}  // namespace game::match3
