/*
 * Ties the menu's widgets to named nodes of the StartMenu template and gives the player two ways
 * into the game, both ending in flow::enterGame(true). A tap on play goes there at once. The
 * connect button goes there when its dialog closes and the player is logged in by then.
 */
#include "screens/main_menu/MainMenu.h"

#include "flow/enterGame.h"
#include "platform/tween/Delayed.h"
#include "player/social/SocialApi.h"
#include "services/text/T.h"

namespace game::screens {

const ClassInfo& MainMenu::info() {
    static const ClassInfo info = ClassInfo::of<MainMenu, UIOrientation>("screens.MainMenu")
                                      .bind(&MainMenu::_settingsPanel, "Settings")
                                      .bind(&MainMenu::_playButton, "btnBlock.ButtonPlay")
                                      .bind(&MainMenu::_playLabel, "btnBlock.ButtonPlay.tfLabel")
                                      .bind(&MainMenu::_connectButton, "btnBlock.ButtonFbConnect");
    return info;
}

void MainMenu::construct() {
    UIOrientation::construct();
    setName("MainMenu");
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates(ui::TemplateVariants::both("StartMenu", assets::CoreLoaderBase::UI));
}

void MainMenu::onUIInitialized() {
    _playButton->addEventListener(display::Event::TRIGGERED, {this, &MainMenu::onPlayClick});
    _connectButton->setConnectDialogCloseCallback({this, &MainMenu::onFacebookConnectDialogClosed});
    // Gives the label its first text; it can't be set earlier, since the label must be bound
    // first.
    onLangChanged();
}

void MainMenu::onLangChanged() {
    _playLabel->setText(services::T::domainText("common", "play"));
}

void MainMenu::play() {
    flow::enterGame(true);
}

void MainMenu::onFacebookConnectDialogClosed() {
    // The dialog's closing alone doesn't prove a login, so the login state is asked for. Without a
    // login the menu stays usable.
    if (player::SocialApi::getInstance().isLoginedIn()) {
        // Blocks the buttons during the half second, so that a tap on play can't enter the game a
        // second time.
        touchable = false;
        tween::Delayed::call(0.5, this, &MainMenu::play);
    }
}

}  // namespace game::screens
