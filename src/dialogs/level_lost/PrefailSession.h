#pragma once

#include <set>

#include "platform/context/AppContext.h"
#include "services/storage/LocalData.h"

namespace game::dialogs {

/// What the LevelPrefailDialog remembers until the game is restarted.
struct PrefailSession : Object {
    static PrefailSession& getInstance() { return context::AppContext::getOrAdd<PrefailSession>(); }

    /// The levels on which friends have been asked for moves, which is offered once.
    std::set<int> askedLevels;

    /// Whether the player doesn't want to be warned again of what a loss costs in live events. `checkLocalData` asks
    /// for a choice that was saved in an earlier run too.
    bool getEventPreLoseDialogNeverShow(bool checkLocalData = false) const {
        return _eventPreLoseDialogNeverShow ||
               (checkLocalData && services::LocalData::getInstance().getInt(NEVER_SHOW_KEY) == 1);
    }
    void setEventPreLoseDialogNeverShow(bool value = true, bool saveInLocalData = false) {
        _eventPreLoseDialogNeverShow = value;
        if (saveInLocalData) {
            services::LocalData::getInstance().setInt(NEVER_SHOW_KEY, value ? 1 : 0);
        }
    }

private:
    static constexpr const char* NEVER_SHOW_KEY = "EventPreLoseDialogNeverShow";

    bool _eventPreLoseDialogNeverShow = false;
};

}  // namespace game::dialogs
