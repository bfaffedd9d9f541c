#include "dialogs/system/PolicyChangeDialog.h"

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/commands/Methods.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

void PolicyChangeDialog::initialize() {
    translate("tfTitle.tfTitle", "title");
    translate("tfDescr.tfDescr", "text");
    wireLink("ButtonPolicy", "policy", shell::ApplicationConfig::getInstance().privacyUrl());
    wireLink("ButtonUser", "terms", shell::ApplicationConfig::getInstance().termsUrl());
    wireButton("ButtonAccept", "accept", {this, &PolicyChangeDialog::onAcceptClick});
}

void PolicyChangeDialog::wireLink(std::string_view path, std::string_view labelId, std::string address) {
    const auto open = [address = std::move(address)] {
        if (!address.empty()) {
            engine::Engine::current().device().openAddress(address);
        }
    };
    wireButton(path, labelId, Delegate<void()>::closure(this, open));
    part(path).takesDoubleClicks = false;
}

void PolicyChangeDialog::onAcceptClick() {
    net::ApiConnector::getInstance().call(player::Methods::makeUserAcceptPolicy());
    close();
}

}  // namespace game::dialogs
