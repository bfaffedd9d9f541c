/*
 * Lists the dialogs for alerts, errors, updates and a lost connection. The first three take their
 * texts from parameters, which the sample functions fill with the game's own translated texts,
 * while the last is opened without any.
 */
#include "player/dialogs/ConnectDialog.h"
#include "services/text/T.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

using services::T;

// Both button texts are set, so the alert offers a choice.
Ref<shell::AlertDialogParams> sampleAlert() {
    const auto params = make<shell::AlertDialogParams>();
    params->title = T::text("error_title");
    params->message = T::text("connectDialog_need_connect_to_continue");
    params->textOk = T::text("common_continue");
    params->textCancel = T::text("common_cancel");
    return params;
}

// Only a title and a message are given, with no text for a button.
Ref<shell::ErrorDialogWindowParams> sampleError() {
    const auto params = make<shell::ErrorDialogWindowParams>();
    params->title = T::text("disk_full_error_title");
    params->message = T::text("disk_full_error_message");
    return params;
}

Ref<shell::GameUpdateParams> sampleUpdate() {
    const auto params = make<shell::GameUpdateParams>();
    params->title = T::text("softUpdate_title_flash_reload");
    params->message = T::text("softUpdate_message_static_reload");
    params->updateBtnText = T::text("softUpdate_update");
    return params;
}

// The texts are fetched when a row's sample is made, because the table itself is filled at program
// start.
const DialogRows SYSTEM_ROWS{
    {.sample = {shell::ALERT_DIALOG, sampleAlert}, .closesOnBack = true},
    {.sample = {shell::ERROR_DIALOG, sampleError}, .closeButton = ""},
    {.sample = {shell::GAME_UPDATE_DIALOG, sampleUpdate}},
    {.sample = {player::CONNECT_DIALOG}, .closeButton = "PopupCanvas.ButtonUpdate"},
};

}  // namespace
}  // namespace game::test
