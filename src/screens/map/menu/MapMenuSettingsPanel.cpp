/*
 * Connects the buttons of the map menu's shelf with what they open. The layout's elements are
 * bound to the fields first, and onUIInitialized() then gives each of them its listener. Four
 * buttons share openTabOnTap() and differ only in the tab they pass on; the fifth goes to the
 * repository instead of the dialog.
 */
#include "screens/map/menu/MapMenuSettingsPanel.h"

#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"

namespace game::screens {

using player::MapMenuDialogParams;

// The fields are null until these bindings are filled. onUIInitialized() dereferences all of them,
// so it relies on each name here being found in the layout.
const ClassInfo& MapMenuSettingsPanel::info() {
    static const ClassInfo info = ClassInfo::of<MapMenuSettingsPanel, UIElement>("screens.MapMenuSettingsPanel")
                                      .bind(&MapMenuSettingsPanel::_buttonSettings, "ButtonSettings")
                                      .bind(&MapMenuSettingsPanel::_buttonMail, "ButtonMailMap")
                                      .bind(&MapMenuSettingsPanel::_buttonRating, "ButtonLeadMap")
                                      .bind(&MapMenuSettingsPanel::_buttonInvite, "ButtonInviteFriends")
                                      .bind(&MapMenuSettingsPanel::_buttonMap, "ButtonMap");
    return info;
}

void MapMenuSettingsPanel::onUIInitialized() {
    openTabOnTap(*_buttonSettings, MapMenuDialogParams::SETTINGS);
    openTabOnTap(*_buttonMail, MapMenuDialogParams::MAIL);
    openTabOnTap(*_buttonRating, MapMenuDialogParams::RATING);
    openTabOnTap(*_buttonMap, MapMenuDialogParams::MAP);
    _buttonInvite->addEventListener(display::Event::TRIGGERED, {this, &MapMenuSettingsPanel::onInviteButtonClicked});
}

void MapMenuSettingsPanel::openTabOnTap(ui::UIButton& button, const char* tab) {
    // The closure copies the pointer to the tab's name, not the text, so a caller must pass a
    // string that outlives the listener, such as a constant.
    button.addEventListener(display::Event::TRIGGERED,
                            Delegate<void(display::Event&)>::closure(this, [tab](display::Event& /*event*/) {
                                player::openDialog(player::MAP_MENU_DIALOG, make<MapMenuDialogParams>(tab));
                            }));
}

void MapMenuSettingsPanel::onInviteButtonClicked(display::Event& /*event*/) {
    player::M3Repository::getInstance().showInviteDialog();
}

}  // namespace game::screens
