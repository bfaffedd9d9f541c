/*
 * Turns requests about hints into actions for the board views, and keeps no state of its own.
 * Locking includes deactivating.
 */
#include "match3/commands/InteractionCommand.h"

#include "match3/timeline/BoardViews.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

const ClassInfo& InteractionCommand::info() {
    static const ClassInfo info = ClassInfo::of<InteractionCommand, Object>("match3.commands.InteractionCommand")
                                      .inject(&InteractionCommand::_event)
                                      .inject(&InteractionCommand::_views);
    return info;
}

void InteractionCommand::activateHints() {
    _views->show(HelpTimersAction{true});
    _views->show(RestartFieldAnimationsAction{});
}

void InteractionCommand::deactivateHints() {
    _views->show(HelpTimersAction{false});
    _views->show(RestartFieldAnimationsAction{});
}

void InteractionCommand::lockHints() {
    deactivateHints();
    _views->show(LockHintsAction{});
}

void InteractionCommand::unlockHints() {
    constexpr double USUAL_DELAY = 5;
    const Value& delay = _event->data();
    // An event with the number 3 gives a delay of 3 and false. One without data gives 5 and true,
    // and data of another type gives 5 and false.
    _views->show(UnlockHintsAction{delay.isNumber() ? delay.asDouble() : USUAL_DELAY, delay.isNull()});
}

}  // namespace game::match3
