/*
 * Counts newly covered stones toward a boss fight: the first active task that fits a stone grows
 * by one, and the boss's count by that task's damage.
 */
#include "match3/ai/BlockersUpdateBossHealthAction.h"

#include "match3/ai/BossFightController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void BlockersUpdateBossHealthAction::execute() {
    // A stone that is listed twice counts twice.
    for (const GameStone* stone : _stones) {
        if (LevelRequirement* task = findRequirement(*stone)) {
            factory->bossFightController->boss()->addCountAdd(task->damage);
            task->addCountAdd(1);
        }
    }
}

LevelRequirement* BlockersUpdateBossHealthAction::findRequirement(const GameStone& stone) const {
    // The search ends at the first fitting task, so one stone never adds to two.
    for (const BossFightData& active : factory->bossFightController->active()) {
        LevelRequirement& task = *active.requirement;
        if ((task.getType() == _typeFill || task.getSubType() == _typeFill) && task.isSpreading() &&
            factory->lCController->isGoal(task, stone)) {
            return &task;
        }
    }
    return nullptr;
}

}  // namespace game::match3
