// The helpers that show something on the board, or wait for a touch there.
#pragma once

#include "lessons/level/TutorialLevelActionUtil.h"

namespace game::lessons {

/// Opens the action's cells in the overlay, puts the hand on one, and locks all stones but those of the unlocked cells.
class ActionFieldUtill : public TutorialLevelActionUtil {
    void execute() override;
};

/// Ends the action when the player presses a swipe stone, or picks a movable stone for a booster.
class ActionClickUtill : public TutorialLevelActionUtil {
    void execute() override;
    void complete();
};

/// Lets the hand draw the action's swipe over and over, except while the player draws his own.
class ShowSwipeUtill : public TutorialLevelActionUtil {
    void execute() override;
    void onDispose() override { view().hideSwipe(); }
    void showSwipe() const;

    match3::GameStone* _stone = nullptr;
    /// The path after the swipe stone.
    std::vector<match3::GameStone*> _list;
};

}  // namespace game::lessons
