#pragma once

namespace game::match3 {

class GameCell;
class GameStone;
struct ChestDataItem;

/// One throw of an opening chest.
struct ChestExplostionData {
    GameStone* chest;
    /// The stone that lands. For an item that is only a cell colour it is an empty stone with `spawnCellColor` set.
    GameStone* spawedStone;
    /// Stays `chestSpawnLocked` until the landing.
    GameCell* targetCell;
    /// The item's position among the `total` items that the chest holds for this opening.
    int index;
    int total;
    ChestDataItem* item;
};

}  // namespace game::match3
