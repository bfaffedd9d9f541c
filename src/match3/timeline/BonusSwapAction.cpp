/*
 * Runs one action object twice: the first run swaps the stones in the field and queues the same
 * object again for the end of the animation, the second looks for matches that the swapped stones
 * now form. _isSwapped tells the two runs apart and is never reset, so an object serves for one
 * swap.
 */
#include "match3/timeline/BonusSwapAction.h"

#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

void BonusSwapAction::execute() {
    if (std::exchange(_isSwapped, true)) {
        startExplosions();
    } else {
        swap();
    }
}

void BonusSwapAction::swap() {
    GameTimeline& timeline = *factory->timeline;
    timeline.startCycle(CycleMode::BOOSTER);
    // The field changes at once; the picture catches up during the seconds that makeAnimation()
    // returns.
    factory->field->swap(_stones[0], _stones[1]);
    timeline.addAction(refTo(this), makeAnimation(_stones[0], _stones[1]));
}

float BonusSwapAction::makeAnimation(GameStone* stone1, GameStone* stone2) {
    factory->timeline->show(RegularSwapViewAction{stone1, stone2, M3GameConstants::DURATION_GHOST_SWIPE});
    return M3GameConstants::DURATION_GHOST_SWIPE;
}

void BonusSwapAction::startExplosions() {
    constexpr bool FIND_SUPER = false;
    GameTimeline& timeline = *factory->timeline;
    timeline.show(UpdateStonesAction{_stones});
    timeline.show(RemoveBoosterMarksAction{_stones});
    const std::vector<Combination*> combinations = factory->field->findCombinations(_stones, FIND_SUPER);
    // The swap stands even without a match. No explosion follows then, so the field and the
    // boosters are activated from here.
    if (combinations.empty()) {
        timeline.addAction(make<ActivateFieldAction>("BOOSTER"), 0);
        timeline.show(ActivateBoostersAction{});
    } else {
        SwapAction::userMarchSet(combinations);
        timeline.addAction(make<ExplodeCombinationsAction>(combinations, true), 0);
    }
}

}  // namespace game::match3
