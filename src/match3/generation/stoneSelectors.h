// Selectors of stones by their general state. See Selectors.h for what a selector is.
#pragma once

#include <optional>
#include <unordered_set>

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "match3/generation/Selectors.h"

namespace game::match3::selectors {

// Building blocks for many selectors.

/// Stones that were made as this kind.
template <const StoneType* const& kind>
bool ofKind(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() == kind;
}

/// Stones that count as this kind.
template <const StoneType* const& kind>
bool countingAs(GameCell*, GameStone* stone) {
    return stone && stone->countsAs() == kind;
}

template <const StoneEffect* const& effect>
bool withEffect(GameCell*, GameStone* stone) {
    return stone && stone->effect() == effect;
}

// Empty or not.

inline bool ALL(GameCell*, GameStone* stone) {
    return stone && stone->countsAs() != StoneType::EMPTY;
}

inline bool ALL_WITH_EMPTY(GameCell*, GameStone* stone) {
    return stone;
}

inline constexpr auto EMPTY_STONES = countingAs<StoneType::EMPTY>;
inline constexpr auto EMPTY_COLUMN_STONES = countingAs<StoneType::EMPTY_COLUMN>;
inline constexpr auto RANDOM_TYPE_STONES = ofKind<StoneType::RANDOM>;

inline bool REGULAR_STONES(GameCell*, GameStone* stone) {
    return stone && stone->ownKind()->regular;
}

inline bool CAN_MATCH(GameCell*, GameStone* stone) {
    return stone && stone->countsAs()->canMatch && stone->countsAs() != StoneType::RANDOM;
}

// Moving and falling.

inline bool ALLOWED_MOVE(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() != StoneType::EMPTY && stone->allowedMove;
}

/// Stones that are moving in this step.
inline bool MOVED(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() != StoneType::EMPTY && !stone->movePath.empty();
}

inline bool MOVABLE(GameCell*, GameStone* stone) {
    return stone && stone->isMovable();
}

inline bool MOVABLE_FOR_BLINK(GameCell* cell, GameStone* stone) {
    return MOVABLE(cell, stone) && stone->countsAs() != StoneType::CRAFT;
}

inline bool MOVABLE_NO_RUNES(GameCell* cell, GameStone* stone) {
    return MOVABLE(cell, stone) && !stone->isIndestructible() && !stone->ownKind()->rune;
}

inline bool MOVABLE_NO_RUNES_NO_BONUS(GameCell* cell, GameStone* stone) {
    return MOVABLE_NO_RUNES(cell, stone) && !StoneEffect::isBonus(stone->effect());
}

inline bool FALLABLE(GameCell* cell, GameStone* stone) {
    return stone && stone->canFall() && !stone->isDestroyed() && !cell->lockFall && !cell->workColumn();
}

inline bool FALLABLE_FINISHED(GameCell*, GameStone* stone) {
    return stone && stone->finishFall;
}

/// Stones that can fall, ignoring temporary locks on the stone or its cell.
inline constexpr auto FALLABLE_IGRONE_BLOCK = MOVABLE;

/// An empty place into which a stone may fall now.
inline bool EMPTY_ALLOW_MOVE(GameCell* cell, GameStone* stone) {
    return stone && stone->ownKind() == StoneType::EMPTY && !cell->isNull && !cell->lockFall && !cell->workColumn() &&
           !cell->isLockMotion() && !stone->lockFall && stone->allowedMove;
}

inline bool EMPTY_OR_MOABLE(GameCell* cell, GameStone* stone) {
    return stone && !cell->isLockMotion() && (stone->ownKind() == StoneType::EMPTY || stone->isMovable());
}

/// The stones around which matches are searched for.
inline bool LAST_STEP_FINISH_MOVE(GameCell*, GameStone* stone) {
    return stone && stone->lastStepMove && !stone->lockCombination;
}

// Explosions.

/// Whether a bonus may choose the stone as its target.
inline bool isDestructible(const GameStone* stone) {
    return stone && !stone->skipInBonusSelector &&
           ((!stone->isDelayedExplosion() && !stone->isIndestructible()) || stone->countsAs() == StoneType::SWIPE);
}

inline bool DESTRUCTIBLE(GameCell*, GameStone* stone) {
    return isDestructible(stone);
}

bool DESTRUCTIBLE_FROM_POSTER(GameCell* cell, GameStone* stone);

/// Runes can't be destroyed until they reach an exit.
inline bool NO_RUNES(GameCell*, GameStone* stone) {
    return stone && !stone->isIndestructible() && !stone->lockCombination;
}

/// Stones that were hit and are waiting to explode.
inline bool DELAYED_EXPLOSION(GameCell* cell, GameStone* stone) {
    return ALL(cell, stone) && !stone->lockCombination && stone->isDelayedExplosion();
}

inline bool MARK(GameCell*, GameStone* stone) {
    return stone && stone->mark;
}

/// Stones that can become a bonus.
inline bool FOR_BONUS(GameCell* cell, GameStone* stone) {
    return MOVABLE(cell, stone) && !stone->isDelayedExplosion() && stone->countsAs()->regular;
}

// Bonuses and other effects.

inline bool BONUS(GameCell* cell, GameStone* stone) {
    return ALL(cell, stone) && StoneEffect::isBonus(stone->effect());
}

inline bool HORN_BONUS(GameCell* cell, GameStone* stone) {
    return BONUS(cell, stone) && !stone->lockCombination && !stone->lockExplode && !stone->isDelayedExplosion();
}

inline constexpr auto SQUARE_STONE = withEffect<StoneEffect::SQUARE>;
inline constexpr auto SUPER_STONE = withEffect<StoneEffect::SUPER>;
inline constexpr auto ENERGY_STONES = withEffect<StoneEffect::ENERGY>;
inline constexpr auto CLIMB_STONE = withEffect<StoneEffect::CLIMB>;

inline bool KEY_STONES(GameCell* cell, GameStone* stone) {
    return ALL(cell, stone) && stone->effect() == StoneEffect::KEY;
}

inline bool ICE_CREAM_MOVABLE(GameCell* cell, GameStone* stone) {
    return MOVABLE(cell, stone) && stone->effect() == StoneEffect::ICE_CREAM;
}

inline bool CLIMB_STONE_ANIMATE(GameCell* cell, GameStone* stone) {
    return !cell->isRuneEscape && CLIMB_STONE(cell, stone);
}

inline bool MOTION_OR_CLIMB_STONE(GameCell* cell, GameStone* stone) {
    return ofKind<StoneType::MOTION>(cell, stone) || CLIMB_STONE(cell, stone);
}

inline bool MILK_2(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() == StoneType::MILK && stone->effect() == StoneEffect::MILK_2;
}

inline bool MILK_3(GameCell*, GameStone* stone) {
    return stone && stone->ownKind() == StoneType::MILK && stone->effect() == StoneEffect::MILK_3;
}

// Selectors with parameters.

/// Level -1 stands for any. A bomb fits whatever its level.
StoneSelector BY_STONE_TYPE(const StoneType* stoneType, bool mark, int level);
StoneSelector BY_STONE_EFFECT(const StoneEffect* stoneEffect);
/// Without a set of effects, any effect matches.
StoneSelector BY_STONE_TYPE_EFFECTS(const StoneType* stoneType, std::optional<StoneEffectSet> effects, bool mark);
/// The other stones of the target's own type.
StoneSelector BY_STONE_TYPE_EFFECTS_NO_BLOCKERS(const GameStone* target, StoneEffectSet effects,
                                                bool skipLockCombination);
/// A net doesn't count as a blocker here.
StoneSelector BY_STONE_TYPE_NO_BLOCKERS(const StoneType* stoneType);

/// What a shuffle moves: free stones of a colour without a bonus, and of these kinds.
StoneSelector SHUFFLE_STONES(StoneTypeSet types = {});
/// Stones that a start booster may replace: none of the types that goals ask for.
StoneSelector START_BOOSTERS_STONES(StoneTypeSet reqStoneTypes);

StoneSelector CLIMB_STONE_MOVABLE(std::unordered_set<const GameStone*> ignore = {});
/// Without a set of effects, any effect matches.
StoneSelector MOTION_STONE(std::optional<StoneEffectSet> effects = {});

}  // namespace game::match3::selectors
