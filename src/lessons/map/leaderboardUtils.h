// The three actions of the leaderboard's lesson. Each shows a hole, an arrow and its message, and waits for the player.
// One that has nothing to point at lets the lesson go on.
#pragma once

#include "dialogs/leaderboard/LeaderboardPanel.h"
#include "lessons/map/mapUtils.h"

namespace game::lessons {

class LeaderboardDialogUtil : public MapDialogUtil {
protected:
    std::string getActionType() const override { return actionsData().actionType; }
    /// Shows the arrow at the middle of the target's edge that the action's arrow names; without one at the top.
    void showArrowAtEdge() const;
};

/// Points at the menu's rating button, and waits until the leaderboard has opened.
class LeaderboardStartMapDialogUtil : public LeaderboardDialogUtil {
private:
    void execute() override;
    void openDialogHandler(std::string_view windowName);
};

/// Points at the leaderboard's info button, and waits until it is pressed.
class LeaderboardInfoMapDialogUtil : public LeaderboardDialogUtil {
private:
    void execute() override;
    void resize() override;
};

/// Shows the world's top, scrolls to its first reward and points at it, and waits for any touch.
class LeaderboardRewardMapDialogUtil : public LeaderboardDialogUtil {
private:
    void execute() override;
    void resize() override { followReward(); }
    void followReward();
    void delayedShow();
    void updateBlockers() const;

    Ref<dialogs::LeaderboardPanel> _leaderboard;
    bool _isShown = false;
};

}  // namespace game::lessons
