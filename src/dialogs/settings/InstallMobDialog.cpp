/*
 * Fills a window with one block per app store, taken from a small table, so that the set-up runs
 * as a single loop. A store that the configuration reports as unavailable keeps its block, but its
 * button is dimmed and takes no touches. A tap on an available one reports the click and then
 * opens the address found in the start parameters.
 */
#include "dialogs/settings/InstallMobDialog.h"

#include <fmt/format.h>

#include "platform/base/Utf8.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

namespace {

struct AppStoreOffer {
    // Also a part of element names, a text id and the analytics label: "AppStore" yields
    // PopupCanvas.AppStoreButton, PopupCanvas.tfAppStore and btnAppStore. Renaming it therefore
    // means changing the template and the texts too.
    const char* name;
    bool (shell::ApplicationConfig::*isAvailable)() const;
    const char* addressParameter;
};

constexpr AppStoreOffer APP_STORES[] = {
    {"AppStore", &shell::ApplicationConfig::hasAppStore, "appStoreUrl"},
    {"AmazonStore", &shell::ApplicationConfig::hasAmazon, "amazonStoreUrl"},
    {"GooglePlay", &shell::ApplicationConfig::hasGooglePlay, "googlePlayUrl"},
};

}  // namespace

void InstallMobDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "PopupInstallMob"});
}

void InstallMobDialog::initialize() {
    using services::T;
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    _analyticsKey = "InstallMobDialog";
    setTfText("PopupCanvas.tfTitle.tfTitle", utf8::upperCase(T::domainText("installMobDialog", "title")));
    ui::whenClicked(this, getButton("PopupCanvas.ButtonClose"), [this] {
        player::User::instance().hasLinkedAccount = true;  // so that it isn't offered again in this run
        close();
    });
    for (const AppStoreOffer& store : APP_STORES) {
        const bool isAvailable = (config.*store.isAvailable)();
        ui::UIButton* const button = getButton(fmt::format("PopupCanvas.{}Button", store.name));
        setTfText(fmt::format("PopupCanvas.tf{}", store.name), T::domainText("installMobDialog", store.name));
        button->setLabel(T::domainText("common", isAvailable ? "download_at" : "coming_soon"));
        button->setAlpha(isAvailable ? 1 : 0.4F);
        button->touchable = isAvailable;
        button->takesDoubleClicks = false;
        // Runs long after the loop has ended, so the captured reference must lead to the table's
        // entry, which lives as long as the program. A loop variable taken by value would be gone
        // by then.
        ui::whenClicked(this, button, [&store, &config] {
            player::CategoryInterface::buttonClickDialog(fmt::format("btn{}", store.name));
            engine::Engine::current().device().openAddress(config.parameter(store.addressParameter));
        });
    }
    loadImageToContainer("PopupCanvas.ContainerImage", "misc/ImageInstallMob.png");
}

}  // namespace game::dialogs
