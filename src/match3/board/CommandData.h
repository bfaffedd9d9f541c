// What the tutorial and the mechanics hand to their commands and actions.
#pragma once

#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;
class GameStone;
struct ChestDataItem;
struct MotionSwap;

struct StonesVisibleCommandData {
    int posX;
    int posY;
    int radius;
};

/// Lets the player move stones, or keeps him from it, all but those at some places.
struct AvailableMoveStonesCommandData {
    bool allow;
    std::vector<Position> skipPositions;
    /// Those left out are shown as a match.
    bool showCombination;
};

/// One stone that comes out of a chest.
struct ChestExplostionData {
    GameStone* chest;
    GameStone* spawedStone;
    GameCell* targetCell;
    /// Its number within this opening, and how many there are.
    int index;
    int total;
    const ChestDataItem* item;
    /// The chest's view, from which the stone flies.
    Weak<Object> wrapper = {};
};

/// One move of a climbing stone.
struct ClimbStoneMoveData {
    explicit ClimbStoneMoveData(GameStone* climber) : climb(climber) {}

    /// Rounds without a free way.
    int pause = 0;
    /// With which the climber changes places.
    GameStone* stone = nullptr;
    GameStone* climb;
    int startX = 0;
    int startY = 0;
    MotionSwap* move = nullptr;
};

}  // namespace game::match3
