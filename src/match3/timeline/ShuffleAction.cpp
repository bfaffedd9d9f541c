/*
 * Deactivates the field and locks the falling of stones as soon as the action is added, so both
 * hold before it executes. Executing it plays the animation in three parts and lifts both locks
 * when the last part starts.
 */
#include "match3/timeline/ShuffleAction.h"

#include "match3/board/GameStone.h"
#include "match3/timeline/FallStonesSetLockAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

constexpr const char* FLAG = "SHUFFLE";
constexpr float REVERSE = 1.6f;
constexpr float END = 2.4f;

}  // namespace

void ShuffleAction::added() {
    factory->timeline->addAction(make<DeactivateFieldAction>(FLAG), 0);
    factory->timeline->addAction(make<FallStonesSetLockAction>(true), 0);
}

void ShuffleAction::execute() {
    for (GameStone* stone : _stones) {
        stone->lastStepMove = true;
    }
    GameTimeline& timeline = *factory->timeline;
    timeline.show(ShuffleStartAction{_stones});
    timeline.show(ShuffleReverseAction{_stones}, REVERSE);
    timeline.show(ShuffleEndAction{}, END);
    // This has to name the same flag as the deactivation in added().
    timeline.addAction(make<ActivateFieldAction>(FLAG), END);
    timeline.addAction(make<FallStonesSetLockAction>(false), END);
}

}  // namespace game::match3
