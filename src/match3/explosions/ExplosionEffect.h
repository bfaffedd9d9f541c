// The kinds of explosions, with what each of them does besides hitting its stone.
#pragma once

#include <string>
#include <string_view>

namespace game::match3 {

/// One object for each kind, compared by its address.
class ExplosionEffect {
public:
    std::string_view name;
    /// The board's view waits for the stone's explosion animation.
    bool waitForExplosion = false;
    /// May break neighbouring barriers of that group.
    bool aGroup = false;
    bool cGroup = false;
    /// The effect is that of a rolling ice cream.
    bool rolled = false;
    /// Among several combinations of one swap, the one with this effect goes first.
    bool centered = false;
    /// No stone falls while the explosion and those it causes run.
    bool lockFall = false;
    bool changeEffects = false;
    /// Leaves the cell's own layers alone.
    bool witoutCell = false;
    /// The cells that a bonus of this kind hits are locked against swaps.
    bool usesCellDelay = false;
    /// The delay in seconds.
    float delay = 0;

    static const ExplosionEffect* const INVISIBLE;
    static const ExplosionEffect* const NONE;
    static const ExplosionEffect* const NONE_OUT_CELL;
    static const ExplosionEffect* const NONE_OUT_CELL_INVISIBLE;
    static const ExplosionEffect* const BARRIER;
    static const ExplosionEffect* const VERTICAL;
    static const ExplosionEffect* const HORIZONTAL;
    static const ExplosionEffect* const BOMB;
    static const ExplosionEffect* const BIG_BOMB;
    static const ExplosionEffect* const CROSS;
    static const ExplosionEffect* const CROSS_DIAGONAL;
    static const ExplosionEffect* const DIAGONAL;
    static const ExplosionEffect* const BIG_CROSS;
    static const ExplosionEffect* const SUPER;
    static const ExplosionEffect* const SUPER_SUPER;
    static const ExplosionEffect* const SUPER_LINE;
    static const ExplosionEffect* const SUPER_DIAGONAL;
    static const ExplosionEffect* const SUPER_SQUARE;
    static const ExplosionEffect* const SUPER_BOMB;
    static const ExplosionEffect* const ICE_CREAM_ROLL;
    static const ExplosionEffect* const ICE_CREAM_ROLL_BONUS;
    static const ExplosionEffect* const ICE_CREAM_SUPER;
    static const ExplosionEffect* const MARK;
    static const ExplosionEffect* const SQUARE;
    static const ExplosionEffect* const PAW;
    static const ExplosionEffect* const MILK;
    static const ExplosionEffect* const RUNE;
    static const ExplosionEffect* const CHEST;
    static const ExplosionEffect* const SWIPE;
    static const ExplosionEffect* const KEY;
    static const ExplosionEffect* const GLASS;
    static const ExplosionEffect* const BOSS_AI_BONUS;
    static const ExplosionEffect* const PERK_SQUARE_BONUS;
    static const ExplosionEffect* const ENERGY;
    static const ExplosionEffect* const COMBINE_TWEEN;
    static const ExplosionEffect* const CLIMB_FLY;
    static const ExplosionEffect* const INKWELL;
    static const ExplosionEffect* const EXCALIBUR;
    static const ExplosionEffect* const SPAWN_STONE;
    static const ExplosionEffect* const LOLLIPOP;
    static const ExplosionEffect* const DESTROY_BONUSES;

    std::string toString() const { return "ExplosionEffect{" + std::string(name) + "}"; }
};

}  // namespace game::match3
