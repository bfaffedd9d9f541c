// What the controls of the settings do, wherever they are shown. Each reports its design event.
#pragma once

#include <string>

namespace game::dialogs {

/// Each returns whether it is on now.
bool toggleMusic();
bool toggleSounds();
/// Switches between a window and the full screen.
void toggleFullScreen();
void openPrivacyPolicy();
void exitGame();
/// Tells the server. The texts change when it has answered.
void chooseLanguage(const std::string& languageKey);
/// The player's id as the support wants to hear it, with its caption.
std::string localizedPlayerId();

}  // namespace game::dialogs
