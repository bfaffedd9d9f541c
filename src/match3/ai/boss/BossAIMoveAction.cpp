/*
 * Carries a boss's turn from the search for a move to the explosion that opens his cycle. The
 * search reports to a callback, which either gives the turn back or queues the announcement of the
 * best move; for a swap, the announcement shows the hand and queues the swap as one more action.
 * Swipes and rolling ice creams need no swap action and explode straight from the announcement.
 * Each path that makes a move ends in explodeBossMove(), and the delays between the actions leave
 * time for the views.
 */
#include "match3/ai/boss/BossAIMoveAction.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossAIHintManager.h"
#include "match3/ai/BossViewActions.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// The cycle opens at once and the explosion is queued into it, so the delay is spent inside the
// boss's cycle. The bossAIMove flag is cleared as soon as the explosion is queued, not when it has
// run.
void explodeBossMove(ActionsFactory& level, const std::vector<Combination*>& combinations, float delay) {
    SwapAction::userMarchSet(combinations);
    level.timeline->startCycle(CycleMode::BOSS_MOVE);
    level.timeline->addAction(make<ExplodeCombinationsAction>(combinations, true), delay);
    level.timeline->show(BossAIHideHandViewAction{});
    level.field->bossAIMove = false;
}

/// Ends the boss's turn without a move. As no cycle ends here, this gives the board and the hints back to the player.
void passBossTurn(ActionsFactory& level) {
    level.bossAIController->returnToUserControl();
    if (level.field->isLevelEnd() == LevelStatus::PLAYING) {
        level.timeline->addAction(make<ActivateFieldAction>(std::string(InteractionController::FORCE_ALL)), 0);
        level.hintsManager->showHints();
    }
}

void onCombinationFound(ActionsFactory& level, const BossAIHintManager& manager) {
    Combination* best = manager.getBestCombination();
    if (!best) {
        passBossTurn(level);
        return;
    }
    SwapAction::userMarchSet({best});
    // Only what the analysis left of one second is waited for: after 0.3 s of analysis the delay
    // is 0.7 s, after 1.4 s it is 0 and not negative.
    const float delay = level.bossAIController->speedUp() ? 0.06f : std::max(1 - manager.getAnalizeTime(), 0.0f);
    level.timeline->addAction(make<BossAIMoveCombinationAction>(best), delay);
}

}  // namespace

void BossAIMoveAction::execute() {
    // The closure holds the factory and the manager but not the action, so the callback doesn't
    // need this action to be alive when the analysis ends.
    const auto onComplete = [level = factory, manager = &_manager] { onCombinationFound(*level, *manager); };
    _manager.analyze(Delegate<void()>::closure(&_manager, onComplete));
}

void BossAIMoveCombinationAction::execute() {
    GameField& field = *factory->field;
    const bool speedUp = factory->bossAIController->speedUp();
    // Counted before the partner is looked up, so a move that ends in passBossTurn() counts as
    // well.
    factory->counter->addCounterValue("ai_move_count", 1);
    if (_combination->swipe) {
        swipe(speedUp);
        return;
    }
    GameStone* stone = _combination->stone();
    GameStone* partner = SwapAction::findPartner(field, *factory->combinationFinder, stone, _combination->direction());
    if (!partner) {
        passBossTurn(*factory);
    } else if (stone->countsAs() == StoneType::ICE_CREAM && SwapAction::iceCreamNoSwap(stone, partner)) {
        // The two stones are not swapped here; the roll is worked out from where they stand and
        // explodes without delay.
        explodeBossMove(*factory, SwapAction::findRollCombinations(field, stone, partner), 0);
    } else {
        factory->timeline->show(BossAIStartMoveStateViewAction{_combination}, speedUp ? 0.06f : 0.8f);
        factory->timeline->addAction(make<BossAISwapAction>(stone, partner), speedUp ? 0.3f : 2.0f);
    }
}

/// The path explodes after the hand has drawn it.
void BossAIMoveCombinationAction::swipe(bool speedUp) {
    const auto stones = static_cast<float>(_combination->stones().size());
    _combination->stone()->destructibleSwipe = true;
    factory->swipeBonusController->updateCombination(_combination);
    // The delay grows with the path: five stones give 0.5 s when sped up, otherwise (5 + 2) * 0.45
    // + 1.45 = 4.6 s.
    explodeBossMove(*factory, {_combination}, speedUp ? stones * 0.1f : (stones + 2) * 0.45f + 1.45f);
    factory->timeline->show(BossAISwipeActionView{_combination, speedUp});
}

void BossAISwapAction::execute() {
    GameField& field = *factory->field;
    GameTimeline& timeline = *factory->timeline;
    // The swap comes before the search, as findCombinations() has to see the stones in their new
    // places.
    field.swap(_stone1, _stone2);
    timeline.show(UpdateStonesAction{{_stone1, _stone2}});
    const std::vector<Combination*> combinations = field.findCombinations(std::vector{_stone1, _stone2});

    Combination* centered = SwapAction::getCenteredCombination(combinations);
    Combination* merging = centered ? centered : SwapAction::getRolledCombination(combinations);
    if (merging) {
        // The merge stone is the one of the swapped pair that the combination is not built on. A
        // centered combination takes precedence over a rolled one.
        merging->mergeStone = merging->stone() == _stone1 ? _stone2 : _stone1;
    }
    if (centered) {
        timeline.show(MergeSwapViewAction{centered->stone(), centered->mergeStone});
        explodeBossMove(*factory, combinations, MergeSwapViewAction::DURATION);
    } else if (merging && _stone2->effect() != StoneEffect::ICE_CREAM) {
        // Swapped back only after the search, so the combinations are still those of the swapped
        // board.
        field.swap(_stone1, _stone2);  // an ice cream rolls from where it was
        explodeBossMove(*factory, combinations, 0);
    } else {
        timeline.show(PlayerSwapViewAction{_stone1, _stone2});
        explodeBossMove(*factory, combinations, PlayerSwapViewAction::DURATION);
    }
}

}  // namespace game::match3
