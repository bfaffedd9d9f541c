#include "match3/mechanics/cell_color/CreateColorCellsAction.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossViewActions.h"
#include "match3/board/CellColor.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

/// Whether the boss has reached his goals. That stands until they are checked anew, so the next move would lose again.
bool CreateColorCellsAction::hasBossWon() const {
    const BossAIController& boss = *factory->bossAIController;
    return boss.isBossLevel() && std::ranges::all_of(boss.bossReq(), [&](const Ref<LevelRequirement>& goal) {
               return factory->lCController->checkRequirementComplete(*goal, *boss.bossCounter(), false);
           });
}

bool CreateColorCellsAction::isNeeded() const {
    const auto hasColorGoal = [](const LevelRequirements& goals) {
        return LevelCompleteController::findRequirementByType(goals, "cell_color");
    };
    return (factory->counter->getValue(CellColor::LIGHT->nameColor) == 0 || hasBossWon()) &&
           (hasColorGoal(factory->bossAIController->userReq()) || hasColorGoal(factory->lCController->requirements()));
}

void CreateColorCellsAction::execute() {
    constexpr int ROCKETS = 10;
    constexpr float WINDING_UP = 1;
    if (!isNeeded()) {
        return;
    }
    GameTimeline& timeline = *factory->timeline;
    Combination* rockets = factory->bonusProcessor->createRocketCombination(CellColor::LIGHT, ROCKETS);
    if (rockets) {
        resetCheckers();
        factory->lCController->lockForOnceCycle();
    }
    if (!timeline.cycleStarted()) {
        timeline.startCycle(CycleMode::BOOSTER);
    }
    if (rockets) {
        timeline.show(PlayHeroAnimationAction{HeroState::PREPARE_SPAWN_BONUS});
        timeline.addAction(make<ExplodeCombinationsAction>(std::vector{rockets}), WINDING_UP);
        timeline.show(PlayHeroAnimationAction{HeroState::SPAWN_BONUS}, WINDING_UP);
    }
}

void CreateColorCellsAction::resetCheckers() {
    LevelCompleteController& judge = *factory->lCController;
    const BossAIController& boss = *factory->bossAIController;
    const LevelCounter& counter = boss.isBossLevel() ? *boss.bossCounter() : *factory->counter;
    for (const Ref<LevelRequirement>& goal : boss.isBossLevel() ? boss.bossReq() : judge.requirements()) {
        judge.resetChecker(counter, *goal);
    }
}

}  // namespace game::match3
