/*
 * Builds a list with the running events first and the coming ones after them, and keeps their
 * timers up to date. initialize() fills it once; from then on a tick each second goes to the rows
 * in _items, until close() stops it and records the highest id among the running events. A tap on
 * a running event goes through openDialogOfEvent(), which picks the dialog that suits it.
 */
#include "dialogs/events/EventsMainDialog.h"

#include <algorithm>

#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

namespace {

// The first match wins, so the order matters. A tournament with an "m3location" goal opens the
// levels dialog and not the league. A completed tournament without such a goal passes the league
// branch and, unless its name matches the next test, ends at the single dialog, which plays the
// completion.
void openDialogOfEvent(const Ref<player::UserGameEvent>& event) {
    const auto params = make<player::EventRewardDialogParams>(event);
    if (event->completed() && ui::DialogManager::getInstance().windowInQueue(player::EVENT_SINGLE_DIALOG.id)) {
        // It has ended while the list was open, and the map's dialog about the reward waits behind the list.
        player::findDialogManager()->closeWindow(player::EVENTS_MAIN_DIALOG.id);
    } else if (event->config->getGoalByName("", "m3location")) {
        player::openDialog(player::EVENT_LEVELS_INFO_DIALOG, params, {.top = true});
    } else if (event->eventConfig().isTournamentEvent() && !event->completed()) {
        player::openDialog(player::EVENTS_LEAGUE_DIALOG, params, {.top = true});
    } else if (event->name() == "e_piggy_bank") {
        player::openDialog(player::PIGGY_BANK_BUY_DIALOG, nullptr, {.top = true});
    } else {
        player::openDialog(player::EVENT_SINGLE_DIALOG, params, {.top = true});
    }
}

}  // namespace

const ClassInfo& EventsMainDialog::info() {
    static const ClassInfo info = ClassInfo::of<EventsMainDialog, DialogWindowScenery>("dialogs.EventsMainDialog")
                                      .bind(&EventsMainDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&EventsMainDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
                                      .bind(&EventsMainDialog::_container, "PopupCanvas.ScrollContainer");
    return info;
}

void EventsMainDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates(ui::TemplateVariants::both("PopupQuestsMain"));
}

void EventsMainDialog::initialize() {
    _tfTitle->setText(services::T::domainText("eventsMainDialog", "title"));
    ui::whenClicked(this, _buttonClose, [this] { close(); });
    _container->horisontalScrollEnabled(false);
    _container->setHasClipRect(true);
    _container->setSpringDirections(0, 0, 0.15F, 0.15F);
    _container->ignoreWheelToggleEnableEvents = true;
    addRunningEvents();
    addComingEvents();
    // Needed once, after both groups of rows are in the container.
    _container->repositionItems();
    _ticking = shell::Ticker::getInstance().listenSec1({this, &EventsMainDialog::onTick});
}

void EventsMainDialog::addRunningEvents() {
    for (const Ref<player::UserGameEvent>& event : player::User::instance().events().getActiveEvents()) {
        addRow(make<EventDialogItem>(event));
        // Only running events count as seen; with none, the id stays 0.
        _maxSeenEventId = std::max(_maxSeenEventId, event->id());
        // addRow() has just put this row last, so back() is the right one. The handler holds its
        // own reference to the event.
        ui::whenClicked(this, _items.back().get(), [event] { openDialogOfEvent(event); });
    }
    // Works only because this method runs before addComingEvents(), which also fills _items. The
    // empty row has no timer and goes straight into the container, so it gets no ticks.
    if (_items.empty()) {
        _container->addItem(make<EventDialogItemEmpty>());
    }
}

/// Adds the events of the next two days, or else the nearest one, or else a row that only promises more events.
void EventsMainDialog::addComingEvents() {
    player::GameEventsManager& events = player::User::instance().events();
    // Each later search runs only if the one before found nothing, so the loop below has at least
    // one definition.
    auto coming = events.getComingSoonEvents(player::TimeUtil::instance().nowPlusDelta(0, 0, 0, 2), true);
    if (coming.empty()) {
        coming = events.getComingSoonEvents(0, true, 1);
    }
    if (coming.empty()) {
        // A definition made from an empty map lets the promise of more events use the same kind of
        // row as a real one.
        coming.push_back(make<player::GameEventData>(Value::map()));
    }
    for (const Ref<player::GameEventData>& definition : coming) {
        // These rows get no click handler, as there is no running event to open.
        addRow(make<EventDialogItem>(definition));
    }
}

// Each row goes into two places: _items, for the ticks, and the container, which displays it.
void EventsMainDialog::addRow(const Ref<EventDialogItem>& row) {
    _items.push_back(row);
    _container->addItem(row);
}

void EventsMainDialog::onTick(float /*milliseconds*/) {
    for (const Ref<EventDialogItem>& row : _items) {
        row->tick();
    }
}

void EventsMainDialog::close() {
    // Stops the ticks first, so that none reaches the rows while the dialog closes.
    _ticking.release();
    player::User::instance().events().updateLastSeenUserEventId(_maxSeenEventId);
    DialogWindowScenery::close();
}

}  // namespace game::dialogs
