/*
 * Shows a title, a message and one or two labelled answers from the alert's parameters, and runs
 * the action that belongs to the player's choice. The close button and the escape button count as
 * cancel. Whichever way is taken, the action runs first and the dialog closes after it.
 */
#include "dialogs/system/AlertDialog.h"

#include "shell/dialogs/AlertDialogParams.h"

namespace game::dialogs {

using display::Event;
using shell::ALERT_DIALOG;

const ClassInfo& AlertDialog::info() {
    static const ClassInfo info = ClassInfo::of<AlertDialog, DialogWindowScenery>("dialogs.AlertDialog")
                                      .bind(&AlertDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&AlertDialog::_tfText, "PopupCanvas.tfText.tfText")
                                      .bind(&AlertDialog::_buttonOk, "PopupCanvas.ButtonContinue")
                                      .bind(&AlertDialog::_buttonCancel, "PopupCanvas.ButtonExit")
                                      .bind(&AlertDialog::_buttonClose, "PopupCanvas.ButtonClose");
    return info;
}

void AlertDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupGamePause"});
}

void AlertDialog::initialize() {
    const shell::AlertDialogParams& alert = params(ALERT_DIALOG);
    _tfTitle->setText(alert.title);
    _tfText->setText(alert.message);
    _buttonOk->setLabel(alert.textOk);
    _buttonCancel->setLabel(alert.textCancel);
    // An empty cancel text makes an alert with one answer. The OK button then moves halfway
    // between the two places: from 100, with the cancel button at 300, it goes to 200. The close
    // button stays and still cancels.
    if (alert.textCancel.empty()) {
        _buttonCancel->setVisible(false);
        _buttonOk->setX((_buttonOk->x() + _buttonCancel->x()) / 2);
    }
    _buttonOk->addEventListener(Event::TRIGGERED, {this, &AlertDialog::onOkClick});
    _buttonCancel->addEventListener(Event::TRIGGERED, {this, &AlertDialog::onCancelClick});
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &AlertDialog::onCancelClick});
}

void AlertDialog::onOkClick(Event& /*event*/) {
    params(ALERT_DIALOG).onOk();
    close();
}

void AlertDialog::onCancelClick(Event& /*event*/) {
    params(ALERT_DIALOG).onCancel();
    close();
}

bool AlertDialog::onEscapeButtonClicked() {
    // This can run even if the cancel button is hidden, so onCancel matters for an alert with one
    // answer too.
    params(ALERT_DIALOG).onCancel();
    close();
    return true;
}

}  // namespace game::dialogs
