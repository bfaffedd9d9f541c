/*
 * Asks the user's events once a second whether there is something new and shows or hides the mark
 * to match, and opens the events dialog on a tap.
 */
#include "widgets/menu/UIEventsButtonDovizudiv.h"

#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/events/GameEventsManager.h"
#include "player/user/User.h"
#include "shell/Ticker.h"

namespace game::widgets {

const ClassInfo& UIEventsButtonDovizudiv::info() {
    static const ClassInfo info = ClassInfo::of<UIEventsButtonDovizudiv, UIButton>("widgets.UIEventsButtonDovizudiv")
                                      .bind(&UIEventsButtonDovizudiv::_exclamationPoint, "BtnInfoBg");
    return info;
}

void UIEventsButtonDovizudiv::onUIInitialized() {
    _ticking = shell::Ticker::getInstance().listenSec1({this, &UIEventsButtonDovizudiv::onTick});
    // The first check is made by hand; otherwise the mark would keep the template's state until
    // the first tick.
    onTick(0);
}

void UIEventsButtonDovizudiv::onTick(float /*milliseconds*/) {
    _exclamationPoint->setVisible(player::User::instance().events().checkNewEvents(false));
}

void UIEventsButtonDovizudiv::triggered() {
    player::openDialog(player::EVENTS_MAIN_DIALOG);
}

}  // namespace game::widgets
