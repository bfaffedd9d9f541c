/*
 * Turns the state of a social login into the texts, marks and buttons of the connect dialog. The
 * state has two sources, the status in the repository and the flags of SocialApi, and
 * updateStatus() merges them again on each LOGIN_CHANGED event. The buttons either cancel a
 * running login or close the dialog. close() stops listening first and then runs the callback of
 * whoever opened the dialog.
 */
#include "dialogs/account/SocialNetworkConnectDialog.h"

#include <fmt/format.h>

#include "dialogs/bases/showPicture.h"
#include "platform/util/Cc.h"
#include "player/social/NetworkCodes.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialEvent.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::dialogs {

using player::NetworkCodes;
using player::SocialApi;
using services::T;
using shell::SocNetStatus;

namespace {

SocNetStatus loginStatus() {
    return shell::Repository::getInstance()->socNetStatus;
}

const char* loginStatusName() {
    // The status is used as an index, so the names must keep the order of SocNetStatus, and a new
    // status needs a name here. The literals outlive the call, so returning a pointer to one is
    // fine.
    constexpr const char* NAMES[] = {"disconnected", "connecting", "connected", "failed", "syncing", "sync_complete"};
    return NAMES[static_cast<size_t>(loginStatus())];
}

}  // namespace

void SocialNetworkConnectDialog::initialize() {
    ConnectDialog::initialize();
    // The subscription is kept in a member so that close() can end it.
    _hearingTheLogin = player::SocialNetworkConnectManager::getInstance().listen(
        player::SocialEvent::LOGIN_CHANGED, {this, &SocialNetworkConnectDialog::onLoginChanged});
    const std::string network = SocialApi::getInstance().networkCode();
    // A network code that matches none of the three leaves all the icons off.
    showIcons(false, network == NetworkCodes::FB, network == NetworkCodes::OK, network == NetworkCodes::VK);
    _tfTitle->setText(T::domainText("connectDialog", "txtTitle"));
}

void SocialNetworkConnectDialog::updateStatus() {
    // A login event may still arrive after disposal, when the display objects used below must not
    // be touched.
    if (disposed()) {
        return;
    }
    const SocialApi& social = SocialApi::getInstance();
    const SocNetStatus status = loginStatus();
    Cc::log(fmt::format("FBConnectDialog.updateStatus,  status = {}, isLoginedIn = {}, isConnecting = {}",
                        loginStatusName(), social.isLoginedIn(), social.isLoginingIn()));
    // Either source can declare the player logged out. A status of Connected still counts as out
    // if SocialApi is neither logged in nor logging in, and Failed counts as out even if it is
    // logged in.
    const bool isOut = (!social.isLoginedIn() && !social.isLoginingIn()) || status == SocNetStatus::Disconnected ||
                       status == SocNetStatus::Failed;
    const bool isConnecting = !isOut && status == SocNetStatus::Connecting;
    const bool isComplete = !isOut && status == SocNetStatus::SyncComplete;

    // "connected" stands for both Connected and SyncComplete here; Syncing is replaced below.
    std::string textId = (isConnecting ? "connecting" : "connected") + _localizationPostfix;
    if (isOut) {
        // A login that the player cancelled is shown as disconnected, not as a failure.
        const bool hasFailed =
            status == SocNetStatus::Failed && social.getLastLoginError() != player::ISocialApi::ERROR_LOGIN_CANCELED;
        textId = (hasFailed ? "failed" : "disconnected") + _localizationPostfix;
    } else if (status == SocNetStatus::Syncing) {
        // Syncing uses the plain text, without the postfix that the others get.
        textId = "connecting";
    }
    _tfText->setText(T::domainText("connectDialog", textId));
    _cross->setVisible(isOut);
    showRibbon(*this, isOut);
    _check->setVisible(isComplete);
    // While syncing, or connected but not yet synchronised, neither button is shown, so the player
    // has to wait. After completion only the OK button is left.
    _buttonClose->setVisible(isOut || isConnecting);
    _buttonOk->setVisible(isOut || isConnecting || isComplete);
    _buttonOk->setLabel(isConnecting ? T::domainText("connectDialog", "btnCanel" + _localizationPostfix)
                                     : T::domainText("common", "continue"));
}

void SocialNetworkConnectDialog::onOkClick(display::Event& /*event*/) {
    Cc::log(fmt::format("FBConnectDialog.onOkClick,  fbStatus = {}", loginStatusName()));
    // While connecting, this button is labelled as cancel: it stops the login and leaves the
    // dialog open.
    loginStatus() == SocNetStatus::Connecting ? SocialApi::getInstance().cancelLogin() : close();
}

void SocialNetworkConnectDialog::onCloseClick(display::Event& event) {
    if (loginStatus() == SocNetStatus::Connecting) {
        Cc::log(fmt::format("FBConnectDialog.onCloseClick,  fbStatus = {}", loginStatusName()));
        // Unlike the OK button, this one cancels a running login and closes the dialog as well.
        SocialApi::getInstance().cancelLogin();
    }
    ConnectDialog::onCloseClick(event);
}

void SocialNetworkConnectDialog::close() {
    // Closing or the callback may release the last other reference, while _params is still needed
    // below.
    const Ref<Object> keptDuringCall = refTo(this);
    _hearingTheLogin.release();
    ConnectDialog::close();
    if (const auto opener = std::dynamic_pointer_cast<shell::DialogWindowParams>(_params)) {
        // The callback is taken out of the params before it runs, so a repeated or nested close()
        // can't run it again.
        std::exchange(opener->callback, {})();
    }
}

}  // namespace game::dialogs
