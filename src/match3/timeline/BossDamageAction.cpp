#include "match3/timeline/BossDamageAction.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

bool BossDamageAction::isNeeded(const GameField& field) {
    return field.bossAIController()->isBossLevel() || field.bossFightController()->isBossLevel();
}

void BossDamageAction::execute() {
    const GameField& field = *factory->field;
    if (field.bossAIController()->isBossLevel()) {
        field.bossAIController()->bossDamage(_explosion);
    }
    if (field.bossFightController()->isBossLevel()) {
        field.bossFightController()->updateDamage();
    }
}

}  // namespace game::match3
