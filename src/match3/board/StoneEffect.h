// The bonuses that stones carry, and the sub-states of some mechanics' stones.
#pragma once

#include <span>
#include <string_view>

#include "match3/board/IdSet.h"

namespace game::match3 {

/// There is one object for each effect, shared by all boards and compared by its address. The numbers are data.
/// The name is also the key under which goals count the effect.
class StoneEffect {
public:
    int id;
    std::string_view name;
    /// Rank of a bonus when moves are rated, smaller is better; -1 for none.
    int combinationPriority = -1;
    /// The view is not rebuilt when a stone changes to or from this effect.
    bool skipViewUpdate = false;

    static const StoneEffect* const NONE;
    static const StoneEffect* const VERTICAL;
    static const StoneEffect* const HORIZONTAL;
    static const StoneEffect* const BOMB;
    static const StoneEffect* const SQUARE;
    static const StoneEffect* const DIAGONAL;
    static const StoneEffect* const BIG_BOMB;
    static const StoneEffect* const SUPER;
    static const StoneEffect* const ICE_CREAM;
    static const StoneEffect* const CLEW;
    static const StoneEffect* const MILK_2;
    static const StoneEffect* const MILK_3;
    static const StoneEffect* const SQUARE_BOMB;
    static const StoneEffect* const SQUARE_VERTICAL;
    static const StoneEffect* const SQUARE_HORIZONTAL;
    static const StoneEffect* const SQUARE_DIAGONAL;
    static const StoneEffect* const SQUARE_SQUARE;
    static const StoneEffect* const SUPER_BOMB;
    static const StoneEffect* const SWIPE;
    static const StoneEffect* const KEY;
    static const StoneEffect* const ENERGY;
    static const StoneEffect* const CLIMB;
    static const StoneEffect* const FLOWER_1;
    static const StoneEffect* const FLOWER_2;
    static const StoneEffect* const FLOWER_3;
    static const StoneEffect* const MOTION_1;
    static const StoneEffect* const MOTION_2;
    static const StoneEffect* const MOTION_3;
    static const StoneEffect* const MOTION_4;
    static const StoneEffect* const MOTION_5;
    /// In generator settings, stands for either line bonus; the generator replaces it with one of the two.
    static const StoneEffect* const VIRTUAL_LINE;
    /// Only in a level's balance: an entry for stones with a goal mark. No stone carries it, no name finds it.
    static const StoneEffect* const MARK;

    /// The effect of that name; NONE for every name that levels may not give.
    static const StoneEffect* getEffect(std::string_view effectName);
    /// For the kinds 1 to 5 of motion stones; null for any other number.
    static const StoneEffect* getMotionEffect(int subType);
    static const StoneEffect* getRandomLine(double random) { return random > 0.5 ? HORIZONTAL : VERTICAL; }

    static bool isNone(const StoneEffect* effect) { return effect == NONE; }
    static bool isLine(const StoneEffect* effect) { return effect == VERTICAL || effect == HORIZONTAL; }
    static bool isHorizontal(const StoneEffect* effect) { return effect == HORIZONTAL || effect == SQUARE_HORIZONTAL; }
    static bool isVertical(const StoneEffect* effect) { return effect == VERTICAL || effect == SQUARE_VERTICAL; }
    static bool isBomb(const StoneEffect* effect) { return effect == BOMB; }
    /// Whether the effect explodes one hit later, so that its stone has two levels.
    static bool isDelayed(const StoneEffect* effect) { return effect == BOMB || effect == BIG_BOMB; }
    static bool isSquare(const StoneEffect* effect) { return effect == SQUARE; }
    static bool isDiagonal(const StoneEffect* effect) { return effect == DIAGONAL; }
    static bool isSuper(const StoneEffect* effect) { return effect == SUPER; }
    static bool isIceCream(const StoneEffect* effect) { return effect == ICE_CREAM; }
    static bool isClaw(const StoneEffect* effect) { return effect == CLEW; }
    /// The regular bonuses and the three without a colour.
    static bool isBonus(const StoneEffect* effect) {
        return isRegularBonus(effect) || effect == SUPER || effect == ICE_CREAM || effect == SWIPE;
    }
    /// Whether the effect is a bonus whose stone keeps its colour.
    static bool isRegularBonus(const StoneEffect* effect) {
        return isLine(effect) || effect == BOMB || effect == SQUARE || effect == DIAGONAL;
    }
    static bool isFlowers(const StoneEffect* effect) {
        return effect == FLOWER_1 || effect == FLOWER_2 || effect == FLOWER_3;
    }
};

using StoneEffectSet = IdSet<StoneEffect>;

}  // namespace game::match3
