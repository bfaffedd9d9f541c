/*
 * Passes goal damage on to the boss controllers that claim the level. The two are asked
 * independently, so neither excludes the other, and the first one gets the explosion, which may be
 * null.
 */
#include "match3/timeline/BossDamageAction.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

bool BossDamageAction::isNeeded(const ActionsFactory& level) {
    return level.bossAIController->isBossLevel() || level.bossFightController->isBossLevel();
}

void BossDamageAction::execute() {
    if (factory->bossAIController->isBossLevel()) {
        factory->bossAIController->bossDamage(_explosion);
    }
    if (factory->bossFightController->isBossLevel()) {
        factory->bossFightController->updateDamage();
    }
}

}  // namespace game::match3
