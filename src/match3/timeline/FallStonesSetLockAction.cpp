/*
 * Forwards holds, releases and cache resets to the level's pathfinder. The actions keep no count
 * themselves, so each hold needs a matching release, or the stones stay where they are.
 */
#include "match3/timeline/FallStonesSetLockAction.h"

#include "match3/levels/FieldBuilderDO.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

void FallStonesSetLockAction::execute() {
    if (factory->fieldBuilderDO->oldMode()) {
        return;
    }
    AbstractStonePathfinder& finder = *factory->fallController;
    _lock ? finder.hold() : finder.letGo();
}

void ResetFallDirectionsCacheAction::execute() {
    factory->fallController->resetPrimaryDirectionsCache();
}

}  // namespace game::match3
