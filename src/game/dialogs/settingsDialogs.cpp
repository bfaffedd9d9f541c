

/*
 * Binds the settings, network and install dialogs to their keys.
 */
#include "player/dialogs/settingsDialogs.h"

#include "dialogs/settings/ConnectDifferentNetwokDialog.h"
#include "dialogs/settings/InstallMobDialog.h"
#include "dialogs/settings/SettingsDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"

namespace game::app {

void registerSettingsDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::SettingsDialog>(player::SETTINGS_DIALOG);
    // The small settings key leads to the same class as the full one, and neither row passes an
    // argument that would tell the dialog which key it was made for.
    manager.registerDialog<dialogs::SettingsDialog>(player::SMALL_SETTINGS_DIALOG);
    manager.registerDialog<dialogs::ConnectDifferentNetwokDialog>(player::CONNECT_DIFFERENT_NETWORK_DIALOG);
    manager.registerDialog<dialogs::InstallMobDialog>(player::INSTALL_MOB_DIALOG);
}

}  // namespace game::app
