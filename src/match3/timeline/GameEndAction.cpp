/*
 * Reads the level's status and announces a loss or a win, unless the game has already ended.
 * Negative values are losses; any other status except WON dispatches nothing.
 */
#include "match3/timeline/GameEndAction.h"

#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

void GameEndAction::execute() {
    if (factory->field->gameEnded) {
        return;
    }
    const int status = static_cast<int>(factory->field->isLevelEnd());
    if (status < 0) {
        factory->ed->dispatchEvent(events::Event(M3GameEvent::LEVEL_FAIL, false, false, status));
    } else if (status == static_cast<int>(LevelStatus::WON)) {
        // Stops the clock before the event, so listeners find the timeline already off the
        // juggler. A loss leaves it there.
        factory->timeline->removeJugger();
        factory->ed->dispatchEvent(events::Event(M3GameEvent::LEVEL_COMPLETE, false, false, status));
    }
}

}  // namespace game::match3
