#include "dialogs/map/mapNotices.h"

#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/mapDialogs.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/config/PlatformInfo.h"
#include "ui/images/ImageLoader.h"

namespace game::dialogs {

void BonusLocationOpenDialog::initialize() {
    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr",
              params(player::BONUS_LOCATION_OPEN_DIALOG).locationsData ? "txtLabel" : "txtLabelBought");
    wireButton("ButtonOk", "continue");
    part<DisplayObjectContainer>("MainBgPopup.ContainerBonusLocOpenImage")
        .addChild(make<ui::ImageLoader>("misc/dialogs/bonusLocOpen.png",
                                        ui::ImageLoaderOptions{.maxWidth = 480, .maxHeight = 320}));
}

void ComingSoonDialog::initialize() {
    translate("tfTitle.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr", "txtDescription");
    wireButton("ButtonClose", {}, {this, &ComingSoonDialog::onCloseClick});
    if (shell::ApplicationConfig::getInstance().communityUrl().empty() ||
        shell::PlatformInfo::getSocialPlatform() == "YM") {
        wireButton("ButtonPlay", "continue", {this, &ComingSoonDialog::onCloseClick});
    } else {
        wireButton("ButtonPlay", "btnCommunity", {this, &ComingSoonDialog::onCommunityClick});
        part("ButtonPlay").takesDoubleClicks = false;
    }
}

void ComingSoonDialog::onCommunityClick() {
    player::CategoryInterface::buttonClickDialog("btnCommunity");
    engine::Engine::current().device().openAddress(shell::ApplicationConfig::getInstance().communityUrl());
}

void ComingSoonDialog::onCloseClick() {
    player::CategoryInterface::buttonClickDialog("btnClose");
    close();
}

void PresentDialog::initialize() {
    translate("tfTitle.tfTitle", "chest_title");
    translate("tfDescr.tfDescr", "chest_message");
    wireButton("ButtonClose");
    wireButton("ButtonOk", "btnOk");
}

}  // namespace game::dialogs
