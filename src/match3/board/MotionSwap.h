#pragma once

#include <string>

namespace game::match3 {

class GameCell;

/// One step of a travelling stone.
struct MotionSwap {
    GameCell* currentCell;
    /// Null where the way ends.
    GameCell* nextCell;
    std::string motionType;
    std::string typeLine = {};

    GameCell* getCurrentCell() const { return currentCell; }
    GameCell* getNextCell() const { return nextCell; }
    const std::string& getMotionType() const { return motionType; }
};

}  // namespace game::match3
