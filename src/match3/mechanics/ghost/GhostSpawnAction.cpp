/*
 * Locks new ghosts when the action is added, so they can't be relocated while it waits, then shows
 * them and queues their unlocking for 0.4 after they start to appear.
 */
#include "match3/mechanics/ghost/GhostSpawnAction.h"

#include "match3/board/GameStone.h"
#include "match3/mechanics/ghost/GhostViewActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/UnlockFallAction.h"

namespace game::match3 {

void GhostSpawnAction::added() {
    for (GameStone* ghost : _newGhosts) {
        ghost->lockCombination = true;
    }
}

void GhostSpawnAction::execute() {
    constexpr float APPEARING = 0.4f;
    factory->timeline->show(GhostSpawnViewAction{_newGhosts});
    factory->timeline->addAction(make<UnlockStonesAction>(_newGhosts), APPEARING);
}

}  // namespace game::match3
