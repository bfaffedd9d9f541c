/*
 * Registers the one story dialog, ComixDialog, under its key from the player module.
 */
#include "dialogs/story/ComixDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/ComixDialogParams.h"

namespace game::app {

void registerComixDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::ComixDialog>(player::COMIX_DIALOG);
}

}  // namespace game::app
