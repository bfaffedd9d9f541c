// Selectors of stones by their general state. See Selectors.h for what a selector is.
#pragma once

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/generation/Selectors.h"

namespace game::match3::selectors {

inline bool ALL(GameCell*, GameStone* stone) {
    return stone && stone->countsAs() != StoneType::EMPTY;
}

inline bool MOVABLE(GameCell*, GameStone* stone) {
    return stone && stone->isMovable();
}

/// Whether a bonus may choose the stone as its target.
inline bool isDestructible(const GameStone* stone) {
    return stone && !stone->skipInBonusSelector &&
           ((!stone->isDelayedExplosion() && !stone->isIndestructible()) || stone->countsAs() == StoneType::SWIPE);
}

inline bool DESTRUCTIBLE(GameCell*, GameStone* stone) {
    return isDestructible(stone);
}

/// Something that keeps a stone from being played: a layer on it, or itself.
bool BLOCKERS(GameCell* cell, GameStone* stone);

/// A layer on the cell counts too, then also without a stone.
bool BLOCKERS_CELLS(GameCell* cell, GameStone* stone);

/// What a shuffle moves: free stones of a colour without a bonus, and of these kinds.
StoneSelector SHUFFLE_STONES(StoneTypeSet types);

}  // namespace game::match3::selectors
