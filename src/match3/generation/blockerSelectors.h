// Selectors of what blocks a board: layers on stones and on cells, and pieces that only stand in the way.
#pragma once

#include <string_view>

#include "match3/generation/stoneSelectors.h"

namespace game::match3::selectors {

/// Stones that can't be played: covered by a layer, or blockers themselves.
bool BLOCKERS(GameCell* cell, GameStone* stone);
/// One goal's blockers: "destroyNet", "destroyAmber", "destroySand" or "ink_element". Any other text picks nothing.
StoneSelector BLOCKERS_BY_TYPE(std::string_view type);
/// All that must be out of the way before the camera moves on.
bool BLOCKERS_CAMERA(GameCell* cell, GameStone* stone);
/// Also selects cells with a layer of their own, even without a stone.
bool BLOCKERS_CELLS(GameCell* cell, GameStone* stone);

inline bool BARRIERS(GameCell*, GameStone* stone) {
    return stone && (stone->countsAs()->barrier || stone->isAmber() || stone->isSand());
}

// Layers on stones.

inline bool NET(GameCell*, GameStone* stone) {
    return stone && (stone->isNet() || stone->countsAs() == StoneType::EMPTY_NET);
}

inline bool AMBER(GameCell*, GameStone* stone) {
    return stone && stone->isAmber();
}

inline bool SAND(GameCell*, GameStone* stone) {
    return stone && stone->isSand();
}

inline bool SAND_ACTIVE_IDLE(GameCell* cell, GameStone* stone) {
    return SAND(cell, stone) && !stone->isNet();
}

inline bool INK_ELEMENT_STONES(GameCell*, GameStone* stone) {
    return stone && stone->isInkElement();
}

// Layers and marks on cells, whatever stands there.

inline bool ICE(GameCell* cell, GameStone*) {
    return cell && cell->hasIce();
}

inline bool INK(GameCell* cell, GameStone*) {
    return cell && cell->hasInk();
}

inline bool PUDDLE(GameCell* cell, GameStone*) {
    return cell->hasPuddle();
}

inline bool MIRROR_STONES(GameCell* cell, GameStone*) {
    return cell->mirror;
}

inline bool CELL_COLORS(GameCell* cell, GameStone*) {
    return cell && cell->cellColor;
}

inline bool INK_WITH_INK_ELEMENT(GameCell* cell, GameStone* stone) {
    return INK(cell, stone) || INK_ELEMENT_STONES(cell, stone);
}

/// Where ink can grow: inked cells, and stones with one layer of it.
inline bool INK_FOR_CONTROLLER(GameCell* cell) {
    const GameStone* stone = cell->getStone();
    return !(stone && stone->lockCombination) && (cell->hasInk() || (stone && stone->inkElementLevel == 1));
}

// What bars the way of motion stones.

bool MOTION_BLOCKERS_CELLS(GameCell* cell, GameStone* stone);
/// The same without flowers: a square only aims at those that ask for its colour.
bool MOTION_BLOCKERS_CELLS_SQUARE(GameCell* cell, GameStone* stone);

// What keys open.

inline constexpr auto LOCK = ofKind<StoneType::LOCK>;

inline bool LOCK_AND_GHOSTS2LVL(GameCell* cell, GameStone* stone) {
    return LOCK(cell, stone) || (ofKind<StoneType::GHOST>(cell, stone) && stone->level() > 1);
}

/// An entry of a portal that still needs keys.
bool PORTAL_IN(GameCell* cell, GameStone* stone);

inline bool NEED_KEY_DESTROY(GameCell* cell, GameStone* stone) {
    return PORTAL_IN(cell, stone) || LOCK(cell, stone) ||
           (countingAs<StoneType::GHOST>(cell, stone) && stone->getLevel() == 2);
}

}  // namespace game::match3::selectors
