/*
 * Opens the connection dialog or, if it is open already, passes the new actions to it by an event
 * on the repository, so that there is never a second window for a second failure.
 */
#include "player/dialogs/ConnectDialog.h"

#include "net/ApiConnector.h"
#include "player/dialogs/openDialog.h"

namespace game::player {

bool ConnectDialog::show(Delegate<void()> onOk, Delegate<void()> onCancel, std::string textId) {
    shell::IDialogManager* const dialogs = findDialogManager();
    if (!dialogs || !dialogs->readyToShowDialogs() || !dialogs->isDialogRegistered(CONNECT_DIALOG.id)) {
        return false;
    }
    const Ref<ConnectDialogParams> params = make<ConnectDialogParams>();
    params->onOk = std::move(onOk);
    params->onCancel = std::move(onCancel);
    params->textId = std::move(textId);
    // This counts as shown, because the open dialog takes over the actions.
    if (dialogs->isWindowOpened(CONNECT_DIALOG.id)) {
        shell::Repository::getInstance()->dispatchEvent(ConnectFailureEvent(params));
        return true;
    }
    dialogs->removeAllLocks();
    dialogs->createWindow(CONNECT_DIALOG, params, {.top = true});
    return true;
}

bool ConnectDialog::showIfOffline(Delegate<void()> onRetry, std::string textId) {
    const bool isOffline = !net::ApiConnector::getInstance().online();
    // With the dialog already open, nothing is passed on here, unlike in a direct call of show().
    if (isOffline && !isDialogOpen(CONNECT_DIALOG.id)) {
        show(std::move(onRetry), &giveUp, std::move(textId));
    }
    // Tells of the connection, not of the dialog: the caller has to stop even where show() could
    // open nothing.
    return isOffline;
}

}  // namespace game::player
