/*
 * Drives a running game through the settings of its main menu, switches the music off and the
 * language to Russian, then starts the game again and checks that both choices were kept. The
 * label of the play button serves as the sign of the current language, before and after the
 * restart.
 */
#include <gmock/gmock.h>

#include "display/text/TextField.h"
#include "game/AppBase.h"
#include "services/sound/SoundManager.h"
#include "tests/game/RunningGame.h"

namespace game::test {

namespace {

// The cast to a reference throws if the node is no text field.
std::string playLabel(RunningGame& game) {
    return dynamic_cast<display::TextField&>(game.waitFor("MainMenu.ButtonPlay.tfLabel")).text();
}

TEST(MainMenuSettings, musicAndLanguageChangeAtOnceAndOutliveARestart) {
    RunningGame game(&make<app::AppBase>);
    game.tap("MainMenu.settingsButton");
    game.tap("Checkbox_music");
    game.waitFor("Checkbox_music.CheckIcon");
    EXPECT_EQ(game.find("ButtonExit"), nullptr);  // not before the first level is won
    game.tap("ButtonLanguage");
    game.player().seconds(0.5);
    game.picture("languages");
    game.tap("language_ru.languageItemButton");
    game.waitUntil("the menu is Russian", [&] { return playLabel(game) == "Играть"; });
    EXPECT_TRUE(game.find("preloader/logos/ru"));
    EXPECT_FALSE(game.find("preloader/logos/en"));
    game.picture("settings");

    game.quitAndStartAgain();
    EXPECT_EQ(playLabel(game), "Играть");
    EXPECT_FALSE(context::AppContext::get<services::SoundManager>().musicEnable());
    // Sound is a setting of its own, which the tap on the music checkbox must leave on.
    EXPECT_TRUE(context::AppContext::get<services::SoundManager>().soundEnable());
    game.resize(360, 640);
    game.player().seconds(0.5);
    game.picture("main-menu-tall");
}

}  // namespace

}  // namespace game::test
