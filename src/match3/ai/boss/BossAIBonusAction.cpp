#include "match3/ai/boss/BossAIBonusAction.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/HeroState.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/generation/BlockerSelectors.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/CellColorController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

void BossAIBonusAction::execute() {
    GameField& field = *factory->field;
    GameTimeline& timeline = *factory->timeline;
    notBuiltYet("the colour of the rockets that a streak earns");
    Combination* rockets = createCombination(nullptr);
    timeline.show(FieldGlowAction{false});
    if (!rockets) {
        factory->ed->dispatchEvent(events::Event(M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN));
        factory->ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::IDLE));
        return;
    }
    // The rockets may take back what the boss had reached.
    for (const Ref<LevelRequirement>& goal : field.bossAIController()->bossReq()) {
        field.levelCompleteController()->resetChecker(*field.bossAIController()->bossCounter(), *goal);
    }
    factory->hintsManager->resetAnalizeCombinations();
    timeline.show(ToggleHintsLayerAction{false, false});
    factory->ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::SPAWN_BONUS));
    timeline.addAction(make<ExplodeCombinationsAction>(std::vector{rockets}), 0.6f);
}

/// Null when there is nothing to hit. Rockets that paint leave mirrors alone.
Combination* BossAIBonusAction::createCombination(const CellColor* cellColor) const {
    FieldTable& table = *factory->field->fieldTable();
    const BonusTargets::Stones skip =
        cellColor ? table.selectStones(selectors::MIRROR_STONES, SelectType::ACTIVE_FIELD) : BonusTargets::Stones{};
    const BonusTargets::Stones targets = _targets.squareArray({.cellColor = cellColor, .isRocket = true}, _count, skip);
    if (targets.empty()) {
        return nullptr;
    }
    GameStone* centre = table.createStone(StoneType::RANDOM, targets.front()->posX(), targets.front()->posY());
    centre->duplicate = true;
    auto* rockets =
        table.arena().create<Combination>(centre, nullptr, targets, Combination::Line{}, ExplosionEffect::BOSS_AI_BONUS,
                                          std::nullopt, Combination::Line{}, true);
    rockets->cellColor = cellColor;
    rockets->barrierExploderFlag = 0;
    return rockets;
}

}  // namespace game::match3
