/*
 * Builds the start screen on two layers: the picture and the logo lie on the game layer, the menu
 * on the UI layer. initialize() creates all three, and each language change replaces the logo
 * through showLogo(), which ends in resize(). resize() uses the picture and the logo without
 * checks, so both must exist before it runs.
 */
#include "screens/main_menu/MainMenuState.h"

#include "platform/engine/Engine.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/IPreloader.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::screens {

display::DisplayObjectContainer* MainMenuState::container() const {
    return shell::ApplicationLayers::getInstance()->gameLayer.get();
}

void MainMenuState::initialize() {
    GameState::initialize();
    // Takes the picture over from the preloader. The cast yields null both for no container and
    // for one of another type, and then a new one is made.
    _container = std::dynamic_pointer_cast<flow::DovizudivPreloaderContainer>(
        shell::IPreloader::getInstance()->removeAndGetContainer());
    if (!_container) {
        _container = make<flow::DovizudivPreloaderContainer>();
    }
    _menu = make<MainMenu>();
    container()->addChild(_container);
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(_menu);
    showLogo();
    _hearingLanguage =
        _ed->listen(services::T::LANG_CHANGED, events::Listener::closure(this, [this](events::Event&) { showLogo(); }));
}

void MainMenuState::showLogo() {
    // Null on the first call, from initialize(). Later the old logo must go, since a logo is made
    // for one language.
    if (_logo) {
        _logo->removeFromParent(true);
    }
    _logo = make<flow::GameLogo>(shell::ApplicationConfig::getInstance().serverLang());
    container()->addChild(_logo);
    resize();
}

void MainMenuState::start() {
    GameState::start();
    if (player::User::instance().isNeedToAcceptPolicy()) {
        player::openDialog(player::POLICY_CHANGE_DIALOG);
    }
}

void MainMenuState::resize() {
    const shell::GameResizer& resizer = *shell::Repository::getInstance()->resizer();
    _container->resize(static_cast<float>(resizer.stageWidth()), static_cast<float>(resizer.stageHeight()));
    const Rectangle safeArea(static_cast<float>(resizer.uiX()), static_cast<float>(resizer.uiY()),
                             static_cast<float>(resizer.uiWidth()), static_cast<float>(resizer.uiHeight()));
    // The logo follows the picture's scale, its animation and the UI scale: 1.5, 1.2 and 0.5 give
    // 0.9.
    _logo->place(safeArea, _container->scaleX() * _container->getAnimationScale() * resizer.scaleUI());
}

void MainMenuState::stop() {
    GameState::stop();
    // Released before the logo is removed, so that a language change can't put a new one on a
    // stopped screen.
    _hearingLanguage.release();
    _menu->removeFromParent(true);
    _container->removeFromParent(true);
    _logo->removeFromParent(true);
}

// Returns true on other platforms too, where nothing else happens.
bool MainMenuState::onEscapeButtonClicked() {
    if (shell::ApplicationConfig::getInstance().isMobile()) {
        engine::Engine::current().quit();
    }
    return true;
}

}  // namespace game::screens
