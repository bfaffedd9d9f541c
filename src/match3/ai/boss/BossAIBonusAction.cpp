/*
 * Carries out the boss's bonus throw: it creates a rocket combination, prepares the goals and the
 * hints for the change, and queues the explosion on the timeline. If no rockets can be made, the
 * hero goes back to idle and nothing else on the board is touched.
 */
#include "match3/ai/boss/BossAIBonusAction.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/HeroState.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

void BossAIBonusAction::execute() {
    GameTimeline& timeline = *factory->timeline;
    Combination* rockets =
        factory->bonusProcessor->createRocketCombination(factory->colorController->getLastClolor(), _count);
    timeline.show(FieldGlowAction{false});
    // The glow is already off here, so both outcomes end it.
    if (!rockets) {
        factory->ed->dispatchEvent(events::Event(M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN));
        factory->ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::IDLE));
        return;
    }
    // The rockets may destroy what had completed the boss's goals, so these are checked anew.
    for (const Ref<LevelRequirement>& goal : factory->bossAIController->bossReq()) {
        factory->lCController->resetChecker(*factory->bossAIController->bossCounter(), *goal);
    }
    // The rockets will change the board, so the analysed moves are dropped and steps still queued
    // do nothing.
    factory->hintsManager->resetAnalizeCombinations();
    timeline.show(ToggleHintsLayerAction{false});
    factory->ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::SPAWN_BONUS));
    // The delay lets the throwing animation, requested just before, run for 0.6 seconds before the
    // rockets explode.
    timeline.addAction(make<ExplodeCombinationsAction>(std::vector{rockets}), 0.6f);
}

}  // namespace game::match3
