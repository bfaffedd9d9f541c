// The dialog manager for code that also runs without one: before the first screen, and in tests.
#pragma once

#include "shell/Repository.h"

namespace game::player {

/// Null while there are no dialogs.
inline shell::IDialogManager* findDialogManager() {
    return shell::Repository::getInstance() ? shell::Repository::getInstance()->dialogManager : nullptr;
}

/// Returns false when there are no dialogs: the callbacks among the parameters are then never called.
template <class Params>
bool openDialog(shell::DialogKey<Params> key,
                const Ref<typename shell::DialogKey<Params>::Parameters>& params = nullptr,
                shell::DialogRequestOptions options = {}) {
    shell::IDialogManager* const dialogs = findDialogManager();
    if (dialogs) {
        dialogs->createWindow(key, params, options);
    }
    return dialogs != nullptr;
}

inline bool isDialogOpen(std::string_view id) {
    return findDialogManager() && findDialogManager()->isWindowOpened(id);
}

/// A plain wait only darkens the game.
inline Hold holdWaitScreen(shell::WaitScreen look = shell::WaitScreen::WithoutLoader) {
    return findDialogManager() ? findDialogManager()->showWaitScreen(look) : Hold();
}

}  // namespace game::player
