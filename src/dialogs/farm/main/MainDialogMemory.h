#pragma once

#include <map>
#include <string>

#include "platform/context/AppContext.h"

namespace game::dialogs {

/// What a tab has shown: for each task or building, a bit for each of the states that deserve the player's attention.
using ShowedData = std::map<std::string, unsigned>;

/// What the farm's main dialog remembers between its openings. It lasts for one run and is never saved.
struct MainDialogMemory : Object {
    static MainDialogMemory& instance() { return context::AppContext::getOrAdd<MainDialogMemory>(); }

    /// What each tab has shown, by the tab's id.
    std::map<std::string, ShowedData> showedTabs;
    bool helpArrowShown = false;
};

}  // namespace game::dialogs
