#include "match3/timeline/ExplodeAction.h"

#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

float ExplodeAction::offset() const {
    return factory->effectsConfiguration->getStoneStartEffectDurration(*_explosion);
}

void ExplodeAction::initComplete() {
    for (Explosion* child : _explosion->explosions) {
        child->addDelaySec(factory->effectsConfiguration->getChildExplodeDelay(*_explosion, *child));
    }
}

}  // namespace game::match3
