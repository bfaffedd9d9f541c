#pragma once

#include "flow/GameState.h"
#include "flow/start_screen/DovizudivPreloaderContainer.h"
#include "flow/start_screen/GameLogo.h"
#include "screens/main_menu/MainMenu.h"
#include "shell/states/StateIds.h"

namespace game::screens {

/// The first screen of a player who is not logged in to a social network: the start screen's picture with a menu.
class MainMenuState : public flow::GameState {
public:
    std::string_view stateName() const override { return shell::StateIds::MAIN_MENU; }
    display::DisplayObjectContainer* container() const override;

    void initialize() override;
    void start() override;
    void resize() override;
    void stop() override;
    /// Quits the game, on a phone.
    bool onEscapeButtonClicked() override;

private:
    /// In the player's language.
    void showLogo();

    Ref<flow::DovizudivPreloaderContainer> _container;
    Ref<flow::GameLogo> _logo;
    Ref<MainMenu> _menu;
    Hold _hearingLanguage;
};

}  // namespace game::screens
