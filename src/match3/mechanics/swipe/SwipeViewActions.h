// What the board's view shows of swipes; see match3/timeline/ViewActions.h.
#pragma once

#include <vector>

namespace game::match3 {

class GameStone;

/// The path that the player is drawing has changed, or the swipe is over.
struct SwipeUpdateViewAction {
    /// Null when no swipe is running.
    GameStone* swipeStone;
    /// The path, without the swipe stone.
    std::vector<GameStone*> listSelected;
    /// The stones that stay bright; all others fade.
    std::vector<GameStone*> listVisible;
};

}  // namespace game::match3
