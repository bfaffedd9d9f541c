#pragma once

#include "dialogs/leaderboard/LeaderboardPanel.h"

namespace game::dialogs {

/// The leaderboard in the map's menu.
class MenuLeaderboardTab : public LeaderboardPanel {
public:
    void construct() override {
        LeaderboardPanel::construct();
        setTemplates(blockTemplates("LeaderboardBlock"));
    }
};

}  // namespace game::dialogs
