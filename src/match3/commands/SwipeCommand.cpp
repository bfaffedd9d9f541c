/*
 * Passes the stages of a drawn path on to SwipeController: the start with the event's stone, each
 * further step with the finger, and the end, for which nothing is read from the event.
 */
#include "match3/commands/SwipeCommand.h"

#include "match3/mechanics/swipe/SwipeController.h"

namespace game::match3 {

const ClassInfo& SwipeCommand::info() {
    static const ClassInfo info = ClassInfo::of<SwipeCommand, Object>("match3.commands.SwipeCommand")
                                      .inject(&SwipeCommand::_event)
                                      .inject(&SwipeCommand::_swipeController);
    return info;
}

void SwipeCommand::swipeStart() {
    _swipeController->startSwipe(_event->swipeStone);
}

void SwipeCommand::swipeNext() {
    _swipeController->followFinger(_event->finger);
}

void SwipeCommand::swipeEnd() {
    _swipeController->endSwipe();
}

}  // namespace game::match3
