#include "dialogs/system/PopupGameUpdate.h"

#include "dialogs/bases/showPicture.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/session/SessionManager.h"
#include "services/device/VersionExtension.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/GameUpdateParams.h"

namespace game::dialogs {

using display::Event;
using services::VersionExtension;
using shell::ApplicationConfig;
using shell::GAME_UPDATE_DIALOG;

const ClassInfo& PopupGameUpdate::info() {
    static const ClassInfo info = ClassInfo::of<PopupGameUpdate, DialogWindowScenery>("dialogs.PopupGameUpdate")
                                      .bind(&PopupGameUpdate::_tfTitle, "PopupCanvas.MainBgPopup.tfTitle")
                                      .bind(&PopupGameUpdate::_tfText, "PopupCanvas.tfText.tfText")
                                      .bind(&PopupGameUpdate::_buttonUpdate, "PopupCanvas.ButtonUpdate")
                                      .bind(&PopupGameUpdate::_buttonClose, "PopupCanvas.ButtonClose");
    return info;
}

void PopupGameUpdate::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupGameUpdate"});
}

void PopupGameUpdate::initialize() {
    const shell::GameUpdateParams& update = params(GAME_UPDATE_DIALOG);
    showPicture(*this, "IconUpdate");
    showRibbon(*this, false);
    _tfTitle->setText(update.title);
    _tfText->setText(update.message);
    _buttonClose->setVisible(!update.forceUpdate);
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &PopupGameUpdate::onCloseClick});
    _buttonUpdate->setLabel(update.updateBtnText);
    _buttonUpdate->takesDoubleClicks = false;
    _buttonUpdate->addEventListener(Event::TRIGGERED, {this, &PopupGameUpdate::onUpdateClick});
    if (ApplicationConfig::getInstance().isMobile()) {
        player::SessionManager::gameUpdateShow();
    }
}

void PopupGameUpdate::onUpdateClick(Event& /*event*/) {
    Cc::logch("App", "User click update game");
    sendAmplitude("update");
    if (!ApplicationConfig::getInstance().isMobile()) {
        Cc::logch("App", "Refreshing page");
        shell::Repository::getInstance()->reloadPage();
        return;
    }
    const std::string url = ApplicationConfig::getInstance().gameUrl();
    Cc::logch("App", "Open url: " + url);
    engine::Engine::current().device().openAddress(url);
    if (!params(GAME_UPDATE_DIALOG).forceUpdate) {
        close();
    }
}

void PopupGameUpdate::onCloseClick(Event& /*event*/) {
    sendAmplitude("close");
    close();
}

void PopupGameUpdate::sendAmplitude(std::string_view button) const {
    if (!ApplicationConfig::getInstance().isMobile()) {
        return;
    }
    player::Trackers::trackAmplitude(
        "UpdateClick", Value::map({{"UpdateType", params(GAME_UPDATE_DIALOG).forceUpdate ? "force" : "soft"},
                                   {"Button", button},
                                   {"CurrentGameVersion", VersionExtension::version()},
                                   {"CurrentGameBundle", VersionExtension::bundleVersion()},
                                   {"CurrentBuildVersion", VersionExtension::clientBuildVersion()}}));
}

}  // namespace game::dialogs
