/*
 * Carries out what the settings controls ask for, without knowing the dialog that shows them. Most
 * actions report a design event and then call a manager, the device or the engine. The screen mode
 * is changed by an event sent through the repository, and the language by a server call whose
 * reply sets the configuration.
 */
#include "dialogs/settings/settingsActions.h"

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/analytics/Analytics.h"
#include "player/commands/Methods.h"
#include "player/social/SocialApi.h"
#include "services/sound/SoundManager.h"
#include "shell/DisplayState.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

using player::Analytics;
using services::SoundManager;
using shell::ApplicationConfig;

namespace {

// A reply without "response" leaves the language as it was. If the response has a null "lang",
// English is set.
void onLanguageSetComplete(const Value& reply) {
    if (reply.has("response")) {
        const Value& lang = reply["response"]["lang"];
        ApplicationConfig::getInstance().setServerLang(lang.isNull() ? "en" : lang.toText());
    }
}

}  // namespace

bool toggleMusic() {
    SoundManager& sound = context::AppContext::get<SoundManager>();
    // The event names the state being switched to, so it must be chosen before the change: with
    // music on it reports MusicToOFF, then switches, and the function returns false.
    Analytics::trackDesign(sound.musicEnable() ? "Interface:Settings:MusicToOFF" : "Interface:Settings:MusicToON", 1);
    sound.setMusicEnable(!sound.musicEnable());
    return sound.musicEnable();
}

bool toggleSounds() {
    SoundManager& sound = context::AppContext::get<SoundManager>();
    Analytics::trackDesign(sound.soundEnable() ? "Interface:Settings:SoundToOFF" : "Interface:Settings:SoundToON", 1);
    sound.setSoundEnable(!sound.soundEnable());
    return sound.soundEnable();
}

void toggleFullScreen() {
    using shell::DisplayState;
    const bool isFullScreen = DisplayState::getInstance().isFullScreen();
    Analytics::trackDesign(isFullScreen ? "Interface:Settings:SizeMin" : "Interface:Settings:SizeMax", 1);
    shell::Repository::getInstance()->dispatchEvent(
        events::Event(isFullScreen ? DisplayState::NORMAL : DisplayState::FULL_SCREEN_INTERACTIVE));
}

void openPrivacyPolicy() {
    Analytics::trackDesign("Interface:Settings:Privacy policy", 1);
    engine::Engine::current().device().openAddress(ApplicationConfig::getInstance().privacyUrl());
}

void exitGame() {
    // Reported first, since nothing after the quit can be relied on to run.
    Analytics::trackDesign("Interface:Settings:Exit", 1);
    engine::Engine::current().quit();
}

void chooseLanguage(const std::string& languageKey) {
    net::ApiConnector::getInstance().call(player::Methods::makeUserSetLanguage(languageKey), &onLanguageSetComplete);
}

std::string localizedPlayerId() {
    const shell::SocialUser& user = shell::Repository::getInstance()->socialUser;
    // On a phone one can play without a network account. There is no real user id then, so the
    // device's id identifies the player.
    const bool isAnonymous = ApplicationConfig::getInstance().isMobile() && !user.isActualUser();
    return player::SocialApi::getInstance().getLocalizedId(
        "settingsDialog_", isAnonymous ? engine::Engine::current().device().id() : user.userId);
}

}  // namespace game::dialogs
