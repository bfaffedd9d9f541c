/*
 * Builds and queues the explode action only when run, and passes on the explosion's own delay at
 * that point.
 */
#include "match3/timeline/DelayedAddExplodeAction.h"

#include "match3/explosions/Exploder.h"
#include "match3/explosions/Explosion.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void DelayedAddExplodeAction::execute() {
    Exploder& exploder = *factory->exploder;
    exploder.addActionToTimeline(exploder.createExplodeAction(_explosion), _explosion->delay());
}

}  // namespace game::match3
