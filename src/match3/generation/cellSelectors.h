// Selectors of cells by what the square itself carries. See Selectors.h for what a selector is.
#pragma once

#include <unordered_set>

#include "match3/board/GameCell.h"
#include "match3/generation/Selectors.h"

namespace game::match3::selectors {

// Any cells. A hole may hold a stone too.

inline bool ALL_CELLS(GameCell* cell) {
    return cell->getStone();
}
inline bool ALL_CELLS_ABS(GameCell*) {
    return true;
}
inline bool ALL_REAL_CELLS(GameCell* cell) {
    return cell->getStone() && !cell->isNull;
}

// Layers.

inline bool PUDDLE_CELLS(GameCell* cell) {
    return cell->hasPuddle();
}
inline bool INK_CELLS(GameCell* cell) {
    return cell->hasInk();
}
bool CELL_COLOR_1(GameCell* cell);
bool CELL_COLOR_2(GameCell* cell);

// Layers that explosions reach, because no barrier stands on them. Ice of exactly that thickness.

bool DESTRUCTABLE_PUDDLE_CELLS(GameCell* cell);
bool DESTRUCTABLE_INK_CELLS(GameCell* cell);
bool SINGLE_ICE_CELLS(GameCell* cell);
bool DOUBLE_ICE_CELLS(GameCell* cell);
bool TRIPLE_ICE_CELLS(GameCell* cell);

// The cells of each mechanic.

inline bool MIRROR_CELLS(GameCell* cell) {
    return !cell->isNull && cell->mirror;
}
inline bool POSTER_CELLS(GameCell* cell) {
    return !cell->isNull && cell->poster;
}
inline bool GHOST_SPAWNS(GameCell* cell) {
    return !cell->isNull && cell->isGhostSpawn();
}
inline bool SWAPBLOCK_CELLS(GameCell* cell) {
    return !cell->isNull && cell->hasSwapblocks();
}
inline bool CONVEYOR_CELLS(GameCell* cell) {
    return !cell->isNull && cell->isConveyor();
}
inline bool PLATFORM_CELLS(GameCell* cell) {
    return !cell->isNull && cell->isPlatform();
}
inline bool CONVEYOR_PLATFORM_CELLS(GameCell* cell) {
    return CONVEYOR_CELLS(cell) || PLATFORM_CELLS(cell);
}
inline bool COLUMN_CELLS(GameCell* cell) {
    return !cell->isNull && cell->isColumn();
}
inline bool COLUMN_WORK_CELLS(GameCell* cell) {
    return !cell->isNull && cell->workColumn();
}
/// Where the column takes one more hit.
bool BONUS_STATE_COLUMN_EXPLODE(GameCell* cell);
inline bool TELEPORT_CELLS(GameCell* cell) {
    return cell->isTeleportIn() || cell->isTeleportOut();
}
inline bool RUNE_ESCAPE(GameCell* cell) {
    return cell->isRuneEscape;
}
inline bool RUNE_PATH_CELLS(GameCell* cell) {
    return cell->runePath.size() > 1;
}
bool CLIMB_START_CELLS(GameCell* cell);
bool DROP_ARROWS(GameCell* cell);
inline bool MOTION_CELLS(GameCell* cell) {
    return cell->isMotion();
}
/// The entries of portals that cover the given cell.
CellSelector PORTAL_IN_AREA(const GameCell* targetCell);
bool ALL_MOTION_CONTROLLER(GameCell* cell);

CellSelector MOTION_PORTAL_IN(int id = 0);
CellSelector MOTION_PORTAL_OUT(int id = 0);
CellSelector PLATFORM_CELLS_WITH_ID(int id);
/// Where a wolf may walk. The stones that other wolves have claimed are read at each call, so the set must outlive the
/// selector.
CellSelector WOLF_PATH(const std::unordered_set<const GameStone*>& locked);

}  // namespace game::match3::selectors
