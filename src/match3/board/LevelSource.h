#pragma once

#include <vector>

#include "match3/levels/FieldCellDataSource.h"

namespace game::match3 {

class GameCell;
class GameStone;

/// A level's board as its file describes it.
struct LevelSource {
    std::vector<FieldCellDataSource> src;
    int width = 0;
    int height = 0;
    /// How much of the board is seen at once.
    int activeWidth = 0;
    int activeHeight = 0;

    /// Whether the hand booster may clear the cell. If `stone` is null, the cell's stone is used.
    static bool checkIfStoneIsZurivHandTarget(const GameCell* cell, const GameStone* stone = nullptr);
};

}  // namespace game::match3
