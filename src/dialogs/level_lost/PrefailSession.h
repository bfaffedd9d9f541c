#pragma once

#include <set>

#include "platform/context/AppContext.h"

namespace game::dialogs {

/// What the LevelPrefailDialog remembers until the game is restarted.
struct PrefailSession : Object {
    static PrefailSession& getInstance() { return context::AppContext::getOrAdd<PrefailSession>(); }

    /// The levels on which friends have been asked for moves, which is offered once.
    std::set<int> askedLevels;
    /// The player doesn't want to be warned again of what a loss costs in live events.
    bool eventPreLoseDialogNeverShow = false;
};

}  // namespace game::dialogs
