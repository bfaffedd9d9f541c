/*
 * Works out how many cells the player needs painted and turns that number into a rocket
 * combination. The goals are reset and the level judge is locked before the rockets are queued on
 * the timeline, between two hero animations.
 */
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

int CreateColorCellsAction::cellsToPaint() const {
    constexpr int WITHOUT_LIGHT = 10;
    if (!LevelCompleteController::findRequirementByType(factory->lCController->requirements(), "cell_color")) {
        return 0;
    }
    // The larger need wins: with no LIGHT left and 7 cells to take from the boss it is 10, with 25
    // to take it is 25. The 0 also catches a negative number from the boss.
    const bool isLightGone = factory->counter->getValue(CellColor::LIGHT->nameColor) == 0;
    return std::max(isLightGone ? WITHOUT_LIGHT : 0, cellsToTakeFromBoss());
}

/// A boss who has won must have some way to go again, or the moves that were bought would be lost with his next one.
int CreateColorCellsAction::cellsToTakeFromBoss() const {
    const LevelCompleteController& judge = *factory->lCController;
    const BossAIController& boss = *factory->bossAIController;
    if (!boss.isBossLevel() || !judge.isRequirementComplete(*boss.boss())) {
        return 0;
    }
    // Kept in a local, since the goal found below is still read in the return.
    const LevelRequirements goals = boss.bossReq();
    const LevelRequirement* goal = LevelCompleteController::findRequirementByType(goals, "cell_color");
    // Aims to leave the boss three fifths of his goal: with a goal of 50 and 52 dark cells it is
    // 52 - 150 / 5 = 22. The product has to come before the division, as 3 / 5 alone is 0 in
    // integers.
    return goal ? boss.bossCounter()->getValue(CellColor::DARKNESS->nameColor) - goal->getCount() * 3 / 5 : 0;
}

void CreateColorCellsAction::execute() {
    constexpr float WINDING_UP = 1;
    const int cells = cellsToPaint();
    if (cells == 0) {
        return;
    }
    GameTimeline& timeline = *factory->timeline;
    Combination* rockets = factory->bonusProcessor->createRocketCombination(CellColor::LIGHT, cells);
    if (rockets) {
        resetCheckers();
        factory->lCController->lockForOnceCycle();
    }
    // A running cycle is reused. One is started even when no rockets came back.
    if (!timeline.cycleStarted()) {
        timeline.startCycle(CycleMode::BOOSTER);
    }
    if (rockets) {
        timeline.show(PlayHeroAnimationAction{HeroState::PREPARE_SPAWN_BONUS});
        // The burst and the second animation share one delay, so they start together.
        timeline.addAction(make<ExplodeCombinationsAction>(std::vector{rockets}), WINDING_UP);
        timeline.show(PlayHeroAnimationAction{HeroState::SPAWN_BONUS}, WINDING_UP);
    }
}

void CreateColorCellsAction::resetCheckers() {
    LevelCompleteController& judge = *factory->lCController;
    const BossAIController& boss = *factory->bossAIController;
    // The same condition picks the counter here and the goals below, so that a boss's goals are
    // measured by his own counter.
    const LevelCounter& counter = boss.isBossLevel() ? *boss.bossCounter() : *factory->counter;
    for (const Ref<LevelRequirement>& goal : boss.isBossLevel() ? boss.bossReq() : judge.requirements()) {
        judge.resetChecker(counter, *goal);
    }
}

}  // namespace game::match3
