/*
 * Lets the player move the game to another social network. The setup fills in the texts, hides the
 * networks that the configuration does not allow, and lines up the buttons. A tap locks the dialog
 * and starts the switch; when that completes, the connect manager takes over with the opener's
 * callback and the dialog closes.
 */
#include "dialogs/settings/ConnectDifferentNetwokDialog.h"

#include "player/dialogs/socialLoginDialogs.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/WindowUIAlignHelper.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& ConnectDifferentNetwokDialog::info() {
    using Self = ConnectDifferentNetwokDialog;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.ConnectDifferentNetwokDialog")
                                      .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&Self::_buttonFacebook, "PopupCanvas.ButtonFbConnect")
                                      .bind(&Self::_buttonOdnoklassniki, "PopupCanvas.ButtonOkConnect")
                                      .bind(&Self::_buttonVkontakt, "PopupCanvas.ButtonVkConnect");
    return info;
}

void ConnectDifferentNetwokDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupSocialConnect"});
}

void ConnectDifferentNetwokDialog::initialize() {
    const auto text = [](std::string_view id) { return services::T::domainText("socialNetworksDialog", id); };
    _analyticsKey = "connectDialog";
    setTfText("PopupCanvas.tfTitle.tfTitle", text("title"));
    setTfText("PopupCanvas.tfText", text("text"));
    ui::whenClicked(this, _buttonClose, [this] { close(); });
    ui::whenClicked(this, _buttonFacebook, [this] { switchTo("FB"); });
    ui::whenClicked(this, _buttonOdnoklassniki, [this] { switchTo("OK"); });

    // The code given here is the one checked against the configuration, and for the first two
    // buttons it must match the code passed to switchTo().
    const auto offer = [&](ui::UIButton& button, std::string_view networkCode, std::string_view label) {
        button.setLabel(text(label));
        button.setVisible(shell::ApplicationConfig::getInstance().isSocialNetworkAllowed(networkCode));
    };
    offer(*_buttonFacebook, "FB", "facebook");
    offer(*_buttonOdnoklassniki, "OK", "ok");
    offer(*_buttonVkontakt, "VK", "vk");
    // Comes after the labels and visibility are set, so the buttons are lined up in their final
    // state.
    shell::WindowUIAlignHelper({refTo(_buttonFacebook), refTo(_buttonOdnoklassniki), refTo(_buttonVkontakt)})
        .alignVerticalLine();
    _buttonVkontakt->setEnabled(false);  // the game has no client for this network
}

void ConnectDifferentNetwokDialog::switchTo(const std::string& networkCode) {
    // Switching is asynchronous, so the close button and both active network buttons are taken
    // away to prevent a second switch or leaving halfway. Nothing here restores them, because the
    // dialog closes once the switch completes.
    _buttonClose->setVisible(false);
    _buttonFacebook->setEnabled(false);
    _buttonOdnoklassniki->setEnabled(false);
    player::SocialNetworkConnectManager::getInstance().switchNetwork(
        networkCode, {this, &ConnectDifferentNetwokDialog::onSwitchCompleted});
}

void ConnectDifferentNetwokDialog::onSwitchCompleted() {
    // The opener's callback is handed to the manager instead of being called here, so the opener
    // continues when the manager decides. It is read from the parameters before close().
    player::SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(
        false, false, params(player::CONNECT_DIFFERENT_NETWORK_DIALOG).callback);
    close();
}

}  // namespace game::dialogs
