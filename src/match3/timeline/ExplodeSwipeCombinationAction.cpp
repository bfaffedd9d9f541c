/*
 * Turns a swipe into a user move: it prepares the combination, opens the cycle, locks the input
 * and explodes the match.
 */
#include "match3/timeline/ExplodeSwipeCombinationAction.h"

#include "match3/ai/HintsManager.h"
#include "match3/board/GameStone.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

void ExplodeSwipeCombinationAction::execute() {
    // Recorded first, while the board still offers the moves that the player could choose from.
    factory->statistics->addAvailableMovesList(factory->hintsManager->getCombinations());
    _combination->stone()->destructibleSwipe = true;
    factory->swipeBonusController->updateCombination(_combination);
    // The cycle must run before the explosion is added, because stones fall only inside one.
    factory->timeline->startCycle(CycleMode::USER_MOVE);
    factory->timeline->addAction(make<DeactivateFieldAction>("SWIPE"), 0);
    factory->timeline->addAction(make<ExplodeCombinationsAction>(std::vector{_combination}, true), 0);
}

}  // namespace game::match3
