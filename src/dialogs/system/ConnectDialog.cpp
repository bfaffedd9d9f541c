/*
 * Tells the player that the connection is lost and gathers the actions that wait for it, so one
 * dialog can answer for several failures. initialize() takes the first actions from the parameters
 * and, under the dialog's own id, listens for further failures, whose actions onAnotherFailure()
 * adds to the same lists. The OK button leads to retry(), at once if the game is online and
 * otherwise after a new check of the connection. closeAndRun() is the step that closes the dialog
 * and runs a list of actions.
 */
#include "dialogs/system/ConnectDialog.h"

#include <algorithm>

#include "dialogs/bases/showPicture.h"
#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "services/device/InternetExtension.h"
#include "services/text/T.h"
#include "shell/Repository.h"

namespace game::dialogs {

using display::Event;
using services::T;

namespace {

constexpr const char* CONNECT_TEXTS = "connectDialog";

void addOnce(std::vector<Delegate<void()>>& actions, const Delegate<void()>& action) {
    // Dead delegates and those already listed are left out, so an action that comes with two
    // failures runs once.
    if (action.isAlive() && std::ranges::find(actions, action) == actions.end()) {
        actions.push_back(action);
    }
}

}  // namespace

const ClassInfo& ConnectDialog::info() {
    static const ClassInfo info = ClassInfo::of<ConnectDialog, DialogWindowScenery>("dialogs.ConnectDialog")
                                      .bind(&ConnectDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&ConnectDialog::_tfText, "PopupCanvas.tfText.tfText")
                                      .bind(&ConnectDialog::_buttonOk, "PopupCanvas.ButtonUpdate")
                                      .bind(&ConnectDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&ConnectDialog::_check, "PopupCanvas.CheckSuccess")
                                      .bind(&ConnectDialog::_cross, "PopupCanvas.CrossError")
                                      .bind(&ConnectDialog::_imgInternet, "PopupCanvas.ConnectionIconBg")
                                      .bind(&ConnectDialog::_imgFacebook, "PopupCanvas.FacebookImgBg")
                                      .bind(&ConnectDialog::_okImg, "PopupCanvas.OkImgBg")
                                      .bind(&ConnectDialog::_vkImg, "PopupCanvas.VkImgBg");
    return info;
}

void ConnectDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupFacebookConnect"});
}

void ConnectDialog::initialize() {
    _analyticsKey = "connectDialog";
    _localizationPostfix = player::SocialApi::getInstance().networkCode() == "FB" ? "" : "_ok";
    _buttonOk->addEventListener(Event::TRIGGERED, {this, &ConnectDialog::onOkClick});
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &ConnectDialog::onCloseClick});
    showIcons(true, false, false, false);
    // The cast gives null if the parameters are missing or of another kind. The dialog then keeps
    // its general text and starts without actions.
    const auto* const failure = dynamic_cast<const player::ConnectDialogParams*>(_params.get());
    if (failure) {
        addCallbacks(failure->onOk, failure->onCancel);
    }
    // Without a cancel action the close button would have nothing to run, so it is hidden. This
    // has to come after addCallbacks().
    _buttonClose->setVisible(!_onCancelCallbacks.empty());
    if (name() == player::CONNECT_DIALOG.id) {  // not for a subclass under another id
        _listening = shell::Repository::getInstance()->listen(player::ConnectFailureEvent::ANOTHER_FAILURE,
                                                              {this, &ConnectDialog::onAnotherFailure});
    }
    updateStatus();
    // updateStatus() sets the general message, so the failure's own text has to be put in after
    // it.
    if (failure && !failure->textId.empty()) {
        _tfText->setText(T::domainText(CONNECT_TEXTS, failure->textId));
    }
}

void ConnectDialog::showIcons(bool imgInternet, bool imgFB, bool imgOK, bool imgVK) {
    // The internet icon is also the fallback: if all four arguments are false it is shown, so the
    // place is never empty.
    _imgInternet->setVisible(imgInternet || !(imgFB || imgOK || imgVK));
    _imgFacebook->setVisible(imgFB);
    _okImg->setVisible(imgOK);
    _vkImg->setVisible(imgVK);
}

void ConnectDialog::updateStatus() {
    _cross->setVisible(true);
    showRibbon(*this, true);
    _check->setVisible(false);
    _tfTitle->setText(T::domainText(CONNECT_TEXTS, "txtTitle_disconnect"));
    _tfText->setText(T::domainText(CONNECT_TEXTS, "need_connect_to_continue"));
    updateButton();
}

/// Without anything to try again it only closes.
void ConnectDialog::updateButton() {
    _buttonOk->setLabel(T::domainText(CONNECT_TEXTS, _onRetryCallbacks.empty() ? "ok" : "continue"));
}

void ConnectDialog::addCallbacks(const Delegate<void()>& onRetry, const Delegate<void()>& onCancel) {
    addOnce(_onRetryCallbacks, onRetry);
    addOnce(_onCancelCallbacks, onCancel);
}

void ConnectDialog::onAnotherFailure(player::ConnectFailureEvent& event) {
    const player::ConnectDialogParams& actions = *event.actions;
    addCallbacks(actions.onOk, actions.onCancel);
    // The new failure may bring the first action to retry, and then the label has to change from
    // "ok" to "continue".
    updateButton();
}

/// The connection may be back since the last time that the game has looked.
void ConnectDialog::onOkClick(Event& /*event*/) {
    if (net::ApiConnector::getInstance().online()) {
        retry();
        return;
    }
    // Disabled while the check runs, so a second press can't start another one. It need not be
    // enabled again, because onConnectionChecked() goes on to retry().
    _buttonOk->setEnabled(false);
    services::InternetExtension::getInstance()->checkNow({this, &ConnectDialog::onConnectionChecked});
}

void ConnectDialog::onConnectionChecked() {
    constexpr double SECONDS_TO_GO_ONLINE = 0.1;
    net::ApiConnector::getInstance().lockModeChange(0);
    // The check hands over no result, so retry() follows whether or not the connection is back.
    // The short wait gives the game time to go online first.
    tween::Delayed::call(SECONDS_TO_GO_ONLINE, this, &ConnectDialog::retry);
}

/// It closes first, so that an action which fails again opens a new dialog.
void ConnectDialog::closeAndRun(Actions actions) {
    // A delayed retry() may arrive when the dialog is closed already, and the actions must not run
    // then.
    if (closed()) {
        return;
    }
    // Listening ends before the actions run, so a failure that they cause isn't added to the lists
    // of this closed dialog.
    _listening.release();
    close();
    for (const Delegate<void()>& action : actions) {
        action();
    }
}

}  // namespace game::dialogs
