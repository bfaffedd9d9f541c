/*
 * Binds the farm's speech dialog, the single row of this feature, to its key.
 */
#include "dialogs/farm/speech/DiderSpeechDialog.h"
#include "game/dialogs/registerDialogs.h"

namespace game::app {

void registerSpeechDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::DiderSpeechDialog>(farm::SPEECH_DIALOG);
}

}  // namespace game::app
