// What the level and the mechanics note on a cell.
//
// A clone copies CellState as a whole. The CellLayout it is dealt itself, from the same level.
#pragma once

#include <vector>

#include "match3/board/Direction.h"
#include "match3/board/Position.h"

namespace game::match3 {

class CellColor;
class Poster;
struct ClimbData;
struct ColumnData;
struct ConveyorData;
struct ConveyorDirections;
struct DropData;
struct MotionData;
struct PlatformData;
struct SwapblockDataContainer;

/// What changes while the level is played.
struct CellState {
    /// A hole: part of the grid, but not of the board.
    bool isNull = false;
    int iceLevel = 0;
    int puddleLevel = 0;
    int inkLevel = 0;
    /// The ink mechanic's counter; 0 once the last ink is gone.
    int inkCounter = 0;
    const CellColor* cellColor = nullptr;

    /// No stone falls in or out.
    bool lockFall = false;
    /// The number of fall steps for which no stone passes this cell.
    int swapLocked = 0;
    bool spawnLocked = false;
    bool chestSpawnLocked = false;
    /// The number of stones spawned here in a row.
    int spawnInARow = 0;
    bool avaliableForPrimaryMove = false;
    /// A square bonus is already destroying this cell's content, so it can't be targeted.
    bool destroyFromSquare = false;
    /// Stones don't fall through this hole.
    bool blockEmptyFall = false;

    int teleportInId = 0;
    int teleportOutId = 0;
    int clinchId = 0;
    int ghostSpawn = 0;
    bool mirror = false;
    /// Moves with a platform that begins elsewhere.
    bool platformUnion = false;

protected:
    const Direction* _fallDirection = Direction::BOTTOM;
};

/// How the level is built here, and the mechanics that begin in this cell. Platforms and walls that move change some of
/// it, which a clone doesn't see: what a trial has to know belongs into CellState.
struct CellLayout {
    int roadType = 0;
    int borderType = 0;

    /// The poster whose top left corner is this cell.
    Poster* poster = nullptr;
    /// The cell is part of a poster and still covers it.
    bool activePoster = false;

    // Data of the mechanics. The first three hold state that counts in a trial; see CloneGame::copyCell().
    /// Set where new stones enter the board.
    DropData* dropData = nullptr;
    MotionData* motionData = nullptr;
    ColumnData* columnData = nullptr;
    ClimbData* climb = nullptr;
    SwapblockDataContainer* swapblocks = nullptr;

    PlatformData* platformData = nullptr;
    bool platformEmpty = false;
    double platformRotation = 0;
    ConveyorData* conveyorData = nullptr;
    ConveyorDirections* conveyorDirections = nullptr;
    bool conveyorEmpty = false;

    bool isRuneEscape = false;
    std::vector<Position> runePath;
};

}  // namespace game::match3
