/*
 * Hands the board back after the throw: it starts a game-start cycle unless one has started
 * already, and activates the field. The lock on falling stones goes 0.35 seconds later, and the
 * event doesn't wait for that.
 */
#include "match3/mechanics/start_boosters/StartBoostersFinishAction.h"

#include "match3/board/M3GameEvent.h"
#include "match3/timeline/FallStonesSetLockAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

void StartBoostersFinishAction::execute() {
    constexpr float UNTIL_STONES_FALL = 0.35F;
    GameTimeline& timeline = *factory->timeline;
    if (!timeline.cycleStarted()) {
        timeline.startCycle(CycleMode::GAME_START);
    }
    timeline.addAction(make<ActivateFieldAction>("BOOSTER"), 0);
    timeline.addAction(make<FallStonesSetLockAction>(false), UNTIL_STONES_FALL);
    factory->ed->dispatchEvent(events::Event(M3GameEvent::START_BOOSTER_FINISHED));
}

}  // namespace game::match3
