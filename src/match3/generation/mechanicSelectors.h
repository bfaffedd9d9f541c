// Selectors of the pieces that belong to a board's mechanics, and of the stones that these act on.
#pragma once

#include "match3/generation/blockerSelectors.h"

namespace game::match3::selectors {

inline constexpr auto GLASS = countingAs<StoneType::GLASS>;
inline constexpr auto GNOME = countingAs<StoneType::GNOME>;
inline constexpr auto HORN_STONES = ofKind<StoneType::HORN>;
inline constexpr auto FISH = ofKind<StoneType::FISH>;
inline constexpr auto CRAFT = ofKind<StoneType::CRAFT>;
inline constexpr auto SWIRL_STONE = ofKind<StoneType::SWIRL>;
inline constexpr auto PLATE = countingAs<StoneType::PLATE>;

inline bool DOUBLE_PLATE(GameCell* cell, GameStone* stone) {
    return PLATE(cell, stone) && stone->getLevel() > 1;
}

inline bool SWIPE_STONE(GameCell* cell, GameStone* stone) {
    return countingAs<StoneType::SWIPE>(cell, stone) && stone->isMovable();
}

/// Platform triggers that still need stones to explode beside them.
bool PLATFORM_TRIGGER_STONES(GameCell* cell, GameStone* stone);

/// Stones that animate on their own while the board is at rest.
inline bool ANIMATED_STONES(GameCell*, GameStone* stone) {
    return stone && (stone->countsAs() == StoneType::GHOST || stone->mark ||
                     (stone->ownKind() == StoneType::CHEST && stone->getLevel() == 3));
}

// Chests and ghosts.

inline constexpr auto CHEST_STONE = ofKind<StoneType::CHEST>;

/// Plain stones into which a chest may throw, none of the given kinds. The set is read at each call, so it must outlive
/// the selector. With allowMoving, moving stones are included.
StoneSelector REGULAR_CHEST(const StoneTypeSet& reqStoneTypes, bool allowMoving);
/// The same with stones that carry a bonus.
StoneSelector REGULAR_BONUS_CHEST(const StoneTypeSet& reqStoneTypes);

inline bool GHOST_CHEST(GameCell* cell, GameStone* stone) {
    return cell->isAvailableForGhost() && stone && stone->countsAs() != StoneType::GHOST && !stone->spawn;
}

/// At most `maximumToSelect` ghosts; 0 for all.
StoneSelector GHOST_STONES(int maximumToSelect);

inline bool RUNE(GameCell*, GameStone* stone) {
    return stone && stone->countsAs()->rune;
}

inline bool RUNE_WITHOUT_BLOCKERS(GameCell* cell, GameStone* stone) {
    return RUNE(cell, stone) && stone->notBlocked();
}

// Inkwells.

inline constexpr auto INKWELL = countingAs<StoneType::INKWELL>;

inline bool INKWELL_CAN_SPAWN(GameCell* cell, GameStone* stone) {
    return INKWELL(cell, stone) && !stone->isAmber() && !stone->isSand() && !stone->isInkElement();
}

/// Where an inkwell may spill.
bool FOR_INKWELL(GameCell* cell, GameStone* stone);

// Flowers.

inline constexpr auto FLOWER_STONES = ofKind<StoneType::FLOWER>;

/// Free flowers whose colours have no view yet.
bool FLOWER_NO_CREATED(GameCell* cell, GameStone* stone);
/// Flowers that ask for the colour of this stone.
StoneSelector FLOWER_STONES_BY_TYPE(const GameStone* gameStone);

// Milk, water and wolves.

inline constexpr auto MILK_STONES = countingAs<StoneType::MILK>;
inline constexpr auto WATER = ofKind<StoneType::WATER>;

inline bool MILK_WITHOUT_BLOKERS(GameCell* cell, GameStone* stone) {
    return MILK_STONES(cell, stone) && stone->notBlocked();
}

inline bool WATER_ACTIVE_IDLE(GameCell* cell, GameStone* stone) {
    return countingAs<StoneType::WATER>(cell, stone) && stone->level() > 0 && !stone->isAmber();
}

/// Includes water under sand.
template <int level>
bool freeWater(GameCell* cell, GameStone* stone) {
    return WATER(cell, stone) && stone->level() == level && !stone->isAmber() && !stone->isNet() &&
           !stone->isInkElement();
}
inline constexpr auto WATER_LVL1 = freeWater<1>;
inline constexpr auto WATER_LVL2 = freeWater<2>;

inline bool WOLF_STONES(GameCell* cell, GameStone* stone) {
    return countingAs<StoneType::WOLF>(cell, stone) && !stone->lockCombination;
}

inline bool isStunnedWolf(const GameStone* stone) {
    const WolfStoneInfo* wolf = stone->getInfo().wolf();
    return wolf && wolf->stunned;
}

/// Includes wolves that are locked because they can't walk now.
bool WOLF_UPDATE_STONES(GameCell* cell, GameStone* stone);

// Where climbing stones begin and end, whatever stands there.

bool CLIMB_CELLS(GameCell* cell, GameStone* stone);
bool CLIMB_OUT_VISISIBLE(GameCell* cell, GameStone* stone);
bool CLIMB_SPAWN_CELLS(GameCell* cell, GameStone* stone);

}  // namespace game::match3::selectors
