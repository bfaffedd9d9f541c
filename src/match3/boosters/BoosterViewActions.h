// What is seen while a booster is in use; see ViewActions.h.
#pragma once

#include <string>

namespace game::match3 {

class GameStone;

/// The booster was picked, or its use has ended. While one is picked, taps on the board choose its targets.
struct BoosterModeAction {
    std::string name;
    bool isPicked;
    /// A marker follows the finger over the board.
    bool isAiming = false;
};

/// Marks the first of the two stones that are to be swapped, until RemoveBoosterMarksAction.
struct AddBoosterMarkAction {
    const GameStone* stone;
};

}  // namespace game::match3
