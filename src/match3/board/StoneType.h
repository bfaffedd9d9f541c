// The kinds of stones that can stand on a board.
#pragma once

#include <span>
#include <string_view>
#include <vector>

#include "match3/board/IdSet.h"

namespace game::match3 {

/// There is one object for each kind, shared by all boards and compared by its address. The numbers are data: counters
/// build their keys from them.
class StoneType {
public:
    int id;
    std::string_view name;
    /// Can take part in a match.
    bool canMatch = false;
    /// One of the seven colours.
    bool regular = false;
    /// While such a stone stands on a cell, explosions do not reach the cell's own layers.
    bool barrier = false;
    /// Must leave the board through an exit.
    bool rune = false;
    /// A bonus without a colour.
    bool isSuperStone = false;
    /// The view is not rebuilt when a stone changes to or from this kind.
    bool skipViewUpdate = false;
    /// The view of an explosion waits for this kind's own animation.
    bool waitForExplosion = false;
    /// Seconds for which a destroyed stone still keeps its cell, before those above it may fall in.
    float unlockFallDelay = 0.15f;

    static const StoneType* const REGULAR_ANY;
    static const StoneType* const RANDOM;
    static const StoneType* const PLATFORM_BTN;
    static const StoneType* const PLATFORM_LEVER;
    static const StoneType* const RED;
    static const StoneType* const BLUE;
    static const StoneType* const GREEN;
    static const StoneType* const YELLOW;
    static const StoneType* const ORANGE;
    static const StoneType* const PURPLE;
    static const StoneType* const PINK;
    static const StoneType* const EMPTY;
    static const StoneType* const EMPTY_NET;
    static const StoneType* const EMPTY_COLUMN;
    static const StoneType* const SUPER;
    static const StoneType* const ICE_CREAM;
    static const StoneType* const PLATE;
    static const StoneType* const WATER;
    static const StoneType* const LOCK;
    static const StoneType* const RUNE_CLAW;
    static const StoneType* const RUNE_BALL;
    static const StoneType* const RUNE_PAW;
    static const StoneType* const RUNE_EYE;
    static const StoneType* const RUNE_ANY;
    static const StoneType* const MILK;
    static const StoneType* const SWIRL;
    static const StoneType* const FISH;
    static const StoneType* const CHEST;
    static const StoneType* const SWIPE;
    static const StoneType* const HORN;
    static const StoneType* const CRAFT;
    static const StoneType* const CRAFT_DESTROYED;
    static const StoneType* const GLASS;
    static const StoneType* const BLOCKER_MOVED;
    static const StoneType* const INKWELL;
    static const StoneType* const MOTION;
    static const StoneType* const GHOST;
    static const StoneType* const FLOWER;
    static const StoneType* const GNOME;
    static const StoneType* const WOLF;

    /// All types, in the order of their ids.
    static std::span<const StoneType> all();

    /// The kind that a level file or a setting names; EMPTY for any other text. "empty_column" and "craft_destroyed"
    /// cannot be named from outside.
    static const StoneType* getStoneType(std::string_view typeName);

    /// The first of these kinds with that name, in whatever case; null when there is none.
    static const StoneType* findStoneType(std::string_view name, std::span<const StoneType* const> types);

    /// Red, blue, green, yellow, orange, purple, pink.
    static std::span<const StoneType* const> regularsTypes();

    /// Picks one of the colours with a random number in [0, 1).
    static const StoneType* getRandomRegular(double random);
};

using StoneTypeSet = IdSet<StoneType>;

}  // namespace game::match3
