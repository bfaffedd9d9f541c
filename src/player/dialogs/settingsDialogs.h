#pragma once

#include "shell/dialogs/DialogKey.h"

namespace game::player {

inline constexpr shell::DialogKey<> SETTINGS_DIALOG{"SettingsDialog"};
/// The settings in a level, with a button that leaves it.
inline constexpr shell::DialogKey<> SMALL_SETTINGS_DIALOG{"SettingsDialogSmall"};

}  // namespace game::player
