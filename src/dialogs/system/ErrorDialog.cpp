#include "dialogs/system/ErrorDialog.h"

#include "dialogs/bases/showPicture.h"
#include "services/text/T.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"

namespace game::dialogs {

using display::Event;
using shell::ERROR_DIALOG;

const ClassInfo& ErrorDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<ErrorDialog, DialogWindowScenery>("dialogs.ErrorDialog")
            .bind(&ErrorDialog::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
            .bind(&ErrorDialog::_tfText, "PopupCanvas.tfText.tfText")
            .bind(&ErrorDialog::_buttonUpdate, "PopupCanvas.ButtonUpdate")
            .bind(&ErrorDialog::_buttonClose, "PopupCanvas.ButtonClose", ClassInfo::Need::Optional);
    return info;
}

void ErrorDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "ErrorDialog";
    setTemplates({.socialLandscape = "PopupGameUpdate"});
}

void ErrorDialog::initialize() {
    showPicture(*this, "IconWarning");
    showRibbon(*this, true);
    _tfTitle->setText(params(ERROR_DIALOG).title);
    _tfText->setText(params(ERROR_DIALOG).message);
    if (_buttonClose) {
        _buttonClose->setVisible(false);
    }
    const std::string& button = params(ERROR_DIALOG).button;
    _buttonUpdate->setLabel(button.empty() ? services::T::domainText("common", "continue") : button);
    _buttonUpdate->addEventListener(Event::TRIGGERED, {this, &ErrorDialog::onRefreshClick});
}

void ErrorDialog::onRefreshClick(Event& /*event*/) {
    params(ERROR_DIALOG).callback();
}

bool ErrorDialog::onEscapeButtonClicked() {
    params(ERROR_DIALOG).callback();
    return true;
}

}  // namespace game::dialogs
