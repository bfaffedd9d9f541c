/*
 * Ties the event dialog classes to their keys in the player module. The rows fall into four
 * groups: general events, event levels, the league, and the call and chest dialogs. One function
 * makes all the registrations on the manager it is given and keeps no state of its own.
 */
#include "player/dialogs/eventDialogs.h"

#include "dialogs/events/EventNotificationDialog.h"
#include "dialogs/events/EventPreLoseDialog.h"
#include "dialogs/events/EventProgressDialog.h"
#include "dialogs/events/EventRewardDialog.h"
#include "dialogs/events/EventsMainDialog.h"
#include "dialogs/events_chest/EventDialog.h"
#include "dialogs/events_league/EventLeaderboardDialog.h"
#include "dialogs/events_league/HintLeagueDialog.h"
#include "dialogs/events_location/EventLocationInfoDialog.h"
#include "dialogs/events_location/EventLocationLoseDialog.h"
#include "dialogs/events_location/EventLocationStartDialog.h"
#include "dialogs/events_location/EventLocationWinDialog.h"
#include "game/dialogs/registerDialogs.h"

namespace game::app {

void registerEventDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    using namespace player;
    manager.registerDialog<EventsMainDialog>(EVENTS_MAIN_DIALOG);
    // Key and class names differ here: EVENT_SINGLE_DIALOG leads to the progress dialog.
    manager.registerDialog<EventProgressDialog>(EVENT_SINGLE_DIALOG);
    manager.registerDialog<EventRewardDialog>(EVENT_REWARD_DIALOG);
    manager.registerDialog<EventPreLoseDialog>(EVENT_PRE_LOOSE_DIALOG);
    manager.registerDialog<EventNotificationDialog>(CONTEST_INFO_DIALOG);

    manager.registerDialog<EventLocationInfoDialog>(EVENT_LEVELS_INFO_DIALOG);
    manager.registerDialog<EventLocationStartDialog>(EVENT_LEVELS_DIALOG);
    manager.registerDialog<EventLocationWinDialog>(EVENT_LEVEL_WIN_DIALOG);
    manager.registerDialog<EventLocationLoseDialog>(EVENT_LEVEL_LOOSE_DIALOG);

    manager.registerDialog<EventLeaderboardDialog>(EVENTS_LEAGUE_DIALOG);
    manager.registerDialog<HintLeagueDialog>(HINT_LEAGUE_DIALOG);

    // EventCallDialog and GetEventDialog have no include of their own name, so one of the headers
    // above brings them in; check this before removing an include.
    manager.registerDialog<EventCallDialog>(EVENT_CALL_DIALOG);
    manager.registerDialog<EventDialog>(EVENT_DIALOG);
    manager.registerDialog<GetEventDialog>(GET_EVENT_DIALOG);
}

}  // namespace game::app
