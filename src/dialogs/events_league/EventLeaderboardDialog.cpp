/*
 * Shows the league ranking of a tournament and a countdown to its end. The opening fills in what
 * the device knows, starts a tick each second and asks the server for the ranking. The reply
 * updates the shared event object, from which one LeagueItem per participant is then built. Being
 * offline or getting an error leads to showNoConnection instead.
 */
#include "dialogs/events_league/EventLeaderboardDialog.h"

#include <algorithm>

#include "dialogs/events_league/LeagueItem.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/commands/EventCommands.h"
#include "player/dialogs/eventDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "shell/Ticker.h"

namespace game::dialogs {

const ClassInfo& EventLeaderboardDialog::info() {
    using Self = EventLeaderboardDialog;
    static const ClassInfo info = ClassInfo::of<Self, NoticeDialog>("dialogs.EventLeaderboardDialog")
                                      .bind(&Self::_containerImageLeague, "PopupCanvas.ContainerImageLeague")
                                      .bind(&Self::_scrollContainer, "PopupCanvas.ScrollContainer");
    return info;
}

void EventLeaderboardDialog::initialize() {
    _userEvent = params(player::EVENTS_LEAGUE_DIALOG).event;
    _scrollContainer->horisontalScrollEnabled(false);
    _scrollContainer->setHasClipRect(true);
    _scrollContainer->setSpringDirections(0, 0, 0.15F, 0.15F);
    _scrollContainer->ignoreWheelToggleEnableEvents = true;
    _scrollContainer->repositionItems();
    setTfText("PopupCanvas.tfLeagueName.tfLeagueName", services::T::text(_userEvent->config->title));
    _containerImageLeague->drawEventLeague(farm::FarmUser::instance().leagueData());
    wireButton("ButtonClose");
    wireButton("ButtonInfo", {}, {this, &EventLeaderboardDialog::onInfo});
    wireButton("ButtonAbout", "about", {this, &EventLeaderboardDialog::onInfo});
    _ticking = shell::Ticker::getInstance().listenSec1({this, &EventLeaderboardDialog::onTick});
    // Fills the timer at once; otherwise it would keep the template's text until the first tick.
    onTick(0);

    // Hides just the icon while the request runs. The block itself is hidden when the ranking
    // arrives, and showNoConnection brings the icon back.
    part("BlockNoConnection.Icon").setVisible(false);
    if (net::ApiConnector& connector = net::ApiConnector::getInstance(); connector.online()) {
        connector.call(make<player::MethodEventLeaderBoard>(*_userEvent),
                       {this, &EventLeaderboardDialog::onLeaderboardLoaded});
    } else {
        showNoConnection();
    }
}

void EventLeaderboardDialog::onTick(float /*milliseconds*/) {
    // An event that ended while the dialog is open stays at zero instead of counting into negative
    // time.
    setTfText("PopupCanvas.tfTimer.tfTimer", player::TimeUtil::formatHMS(std::max(0, _userEvent->timeLeft())));
}

void EventLeaderboardDialog::onInfo() {
    player::openDialog(player::HINT_LEAGUE_DIALOG, nullptr, {.top = true});
}

void EventLeaderboardDialog::onLeaderboardLoaded(const Value& reply) {
    // The reply can come after the dialog was disposed, when its parts must no longer be touched.
    if (disposed()) {
        return;
    }
    if (reply.has("error") || !net::ApiConnector::getInstance().online()) {
        showNoConnection();
        return;
    }
    // Has to precede the loop, which reads the participants from the updated event, as does the
    // lookup of the player's own entry.
    _userEvent->updateLeaderboardData(reply["response"], player::M3Repository::getInstance().socialIdOnServer());
    part("BlockNoConnection").setVisible(false);
    for (const player::EventLeaderboardUser& user : _userEvent->leaderboardUsers()) {
        _scrollContainer->addItem(make<LeagueItem>(_userEvent, user));
    }
    // The new rows need their places before the list can scroll to one of them.
    _scrollContainer->repositionItems();
    if (const auto& me = _userEvent->leaderboardMe()) {
        // Positions count from 1 and tiles from 0: position 1 scrolls to tile 0, position 12 to
        // tile 11.
        _scrollContainer->scrollToTile(me->position - 1);
    }
}

void EventLeaderboardDialog::showNoConnection() {
    part("BlockNoConnection.Icon").setVisible(true);
    translate("BlockNoConnection.tfNoConnection", "no_connection");
}

}  // namespace game::dialogs
