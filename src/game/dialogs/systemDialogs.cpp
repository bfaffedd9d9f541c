/*
 * Binds the alert, error, connection and game update dialogs to their keys, which come from shell
 * except for CONNECT_DIALOG, which is in player.
 */
#include "dialogs/system/AlertDialog.h"
#include "dialogs/system/ConnectDialog.h"
#include "dialogs/system/ErrorDialog.h"
#include "dialogs/system/PopupGameUpdate.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/ConnectDialog.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/GameUpdateParams.h"

namespace game::app {

void registerSystemDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::AlertDialog>(shell::ALERT_DIALOG);
    // Two headers called ConnectDialog.h are included, one under dialogs/system and one under
    // player/dialogs, so keep their full paths.
    manager.registerDialog<dialogs::ConnectDialog>(player::CONNECT_DIALOG);
    manager.registerDialog<dialogs::ErrorDialog>(shell::ERROR_DIALOG);
    manager.registerDialog<dialogs::PopupGameUpdate>(shell::GAME_UPDATE_DIALOG);
}

}  // namespace game::app
