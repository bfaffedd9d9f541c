/*
 * Builds the closing row of the episodes list with its fixed text, and turns a tap on it into the
 * dialog about the last location, shown in place of the open ones.
 */
#include "dialogs/map_menu/OverviewMapTabComingSoon.h"

#include "player/dialogs/mapEntryDialogs.h"
#include "services/text/T.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& OverviewMapTabComingSoon::info() {
    using Self = OverviewMapTabComingSoon;
    static const ClassInfo info = ClassInfo::of<Self, UIScrollableItem>("dialogs.OverviewMapTabComingSoon")
                                      .bind(&Self::_tfTitle, "tfTtitle")
                                      .bind(&Self::_touchButton, "TouchButton");
    return info;
}

void OverviewMapTabComingSoon::construct() {
    UIScrollableItem::construct();
    build("overviewMapItemEnd");
    _tfTitle->setText(services::T::domainText("overviewMapDialog", "txtComingSoon"));
    ui::whenClicked(this, _touchButton, [] {
        // Closed first, since closeAll() after createWindow() would take the new dialog away too.
        ui::DialogManager::getInstance().closeAll();
        ui::DialogManager::getInstance().createWindow(player::LAST_LOCATION_DIALOG);
    });
}

}  // namespace game::dialogs
