/*
 * Holds a dialog back until the store can be used. checkAdditionalData() either passes straight on
 * to the base class or hides the dialog, listens for the store's answer and starts billing.
 * Success resumes the base class's check; an error does the same if _allowOffline is set, and
 * otherwise closes the dialog and offers a retry or an alert.
 */
#include "dialogs/bases/DialogWindowWithBilling.h"

#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/store/MobileBillingApi.h"
#include "services/text/T.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "ui/dialogs/DialogManager.h"

namespace game::dialogs {

using events::Event;

void DialogWindowWithBilling::checkAdditionalData() {
    player::SocialApi& store = player::SocialApi::getInstance();
    // Without billing support there is nothing to wait for, so the dialog goes on offline,
    // whatever _allowOffline says.
    _isBillingOffline = !store.isBillingSupported();
    if (_isBillingOffline || store.isBillingReady()) {
        DialogWindowScenery::checkAdditionalData();
        return;
    }
    hideWhileLoadData();
    // Both listeners are in place before initBilling(), so an answer given during that call isn't
    // missed.
    _hearingTheStore.push_back(store.listen(Event::COMPLETE, {this, &DialogWindowWithBilling::onBillingReady}));
    _hearingTheStore.push_back(store.listen(Event::ERROR, {this, &DialogWindowWithBilling::onBillingError}));
    store.initBilling();
}

void DialogWindowWithBilling::stopWaiting() {
    _hearingTheStore.clear();
    showComleteLoadData();
}

void DialogWindowWithBilling::onBillingReady(Event& /*event*/) {
    stopWaiting();
    DialogWindowScenery::checkAdditionalData();
}

void DialogWindowWithBilling::onBillingError(Event& event) {
    if (_allowOffline) {
        // Set before the check resumes, so that the code that fills the dialog already sees it.
        _isBillingOffline = true;
        onBillingReady(event);
        return;
    }
    close();  // still hidden: it was never filled
    // Bound to the dialog manager, because this dialog is closed by the time the player asks to
    // reopen it. The captured request keeps the window's name and parameter.
    const auto reopen = Delegate<void()>::closure(&ui::DialogManager::getInstance(), [request = queueNode()] {
        ui::DialogManager::getInstance().createWindowById(request->windowName, request->windowParam, {.top = true});
    });
    const std::string reason = event.data().asString();
    // A timeout leads to the connection dialog in any case, other errors only when the device is
    // offline. What remains is shown as an alert with the store's own reason.
    if (reason == player::MobileBillingApi::ERROR_TIMEOUT) {
        player::ConnectDialog::show(reopen, &player::ConnectDialog::giveUp, "shop_needs_connection");
    } else if (!player::ConnectDialog::showIfOffline(reopen, "shop_needs_connection")) {
        const auto alert = make<shell::AlertDialogParams>();
        alert->title = services::T::text("billing_unavailable_title");
        alert->message = reason;
        alert->textOk = services::T::text("common_ok");
        alert->textCancel = services::T::text("common_cancel");
        player::openDialog(shell::ALERT_DIALOG, alert);
    }
}

void DialogWindowWithBilling::close() {
    _hearingTheStore.clear();
    DialogWindowScenery::close();
}

void DialogWindowWithBilling::dispose() {
    // Repeated here because a dialog can be disposed of without close(); clearing an empty list
    // does no harm.
    _hearingTheStore.clear();
    DialogWindowScenery::dispose();
}

}  // namespace game::dialogs
