/*
 * Puts the event's points on the win dialog of a level, and gives the event a result of `None`
 * when the dialog closes.
 */
#include "dialogs/events_location/EventLocationWinDialog.h"

#include "dialogs/events_location/eventLocation.h"
#include "screens/level/afterLevel.h"

namespace game::dialogs {

void EventLocationWinDialog::initialize() {
    // The state is held weakly and may be gone; `_userEvent` then stays null, and one plain point
    // is shown.
    if (const Ref<player::ILevelState> state = params(player::EVENT_LEVEL_WIN_DIALOG).state.lock()) {
        _userEvent = screens::getCurLevelEvent(state->getLevel());
    }
    LevelWinDialog::initialize();
    if (_userEvent) {
        showEventPoints(*this, *_userEvent);
    } else {
        showPlainEventPoints(*this, 1);
    }
}

void EventLocationWinDialog::close() {
    if (_userEvent) {
        _userEvent->setLevelResult(0, player::UserGameEvent::LevelResult::None);
    }
    LevelWinDialog::close();
}

}  // namespace game::dialogs
