/*
 * Defines the table of stone effects and the constants that point into it. The constants are found
 * by name at compile time, and getEffect() searches the same table at run time, so both yield the
 * same addresses and effects can be compared as pointers. Ids serve as array indexes and as parts
 * of counting keys elsewhere, which makes them part of the contract of this table.
 */
#include "match3/board/StoneEffect.h"

#include <algorithm>
#include <array>

namespace game::match3 {

namespace {

// The columns are id, name, rank and skipViewUpdate. Equal ranks are intended to tie: both line
// effects have 5, and the diagonal cross and the swipe have 3. A stone without a bonus still has a
// rank, 7, which is worse than that of every ranked bonus. Ids must stay unique, since tables
// indexed by id would otherwise mix two effects up.
constexpr StoneEffect STONE_EFFECTS[] = {
    {1, "effect_none", 7},
    {2, "effect_vertical", 5},
    {3, "effect_horizontal", 5},
    {4, "effect_bomb", 4},
    {5, "effect_square", 6},
    {6, "effect_diagonal_cross", 3},
    {7, "effect_bomb_big", -1, true},
    {8, "effect_super", 2},
    {9, "effect_ice_cream", 1},
    {10, "effect_claw"},
    {11, "effect_milk_2"},
    {12, "effect_milk_3"},
    {13, "effect_square_bomb", -1, true},
    {14, "effect_square_vertical", -1, true},
    {15, "effect_square_horizontal", -1, true},
    {16, "effect_square_diagonal", -1, true},
    {17, "effect_square_square", -1, true},
    {18, "super_bomb", -1, true},
    {19, "effect_swipe", 3},
    {20, "effect_key"},
    {21, "effect_energy"},
    {22, "effect_climb"},
    {23, "effect_flower_1"},
    {24, "effect_flower_2"},
    {25, "effect_flower_3"},
    {26, "effect_motion_1"},
    {27, "effect_motion_2"},
    {28, "effect_motion_3"},
    {29, "effect_motion_4"},
    {30, "effect_motion_5"},
    {31, "effect_line"},
    {32, "mark"},
};
// Stops the build if the ids in the table don't suit the set type.
static_assert(StoneEffectSet::canHold(STONE_EFFECTS));

// A linear search that compares whole names and returns the address of the table entry itself, not
// of a copy. Null means that no entry has the name.
constexpr const StoneEffect* stoneEffectNamed(std::string_view name) {
    for (const StoneEffect& effect : STONE_EFFECTS) {
        if (effect.name == name) {
            return &effect;
        }
    }
    return nullptr;
}

}  // namespace

// Each name below must match a table entry exactly. A misspelt one would still compile and leave
// the constant null, because null is a valid compile-time result too. The order of the table
// doesn't matter here, unlike its names.
constinit const StoneEffect* const StoneEffect::NONE = stoneEffectNamed("effect_none");
constinit const StoneEffect* const StoneEffect::VERTICAL = stoneEffectNamed("effect_vertical");
constinit const StoneEffect* const StoneEffect::HORIZONTAL = stoneEffectNamed("effect_horizontal");
constinit const StoneEffect* const StoneEffect::BOMB = stoneEffectNamed("effect_bomb");
constinit const StoneEffect* const StoneEffect::SQUARE = stoneEffectNamed("effect_square");
constinit const StoneEffect* const StoneEffect::DIAGONAL = stoneEffectNamed("effect_diagonal_cross");
constinit const StoneEffect* const StoneEffect::BIG_BOMB = stoneEffectNamed("effect_bomb_big");
constinit const StoneEffect* const StoneEffect::SUPER = stoneEffectNamed("effect_super");
constinit const StoneEffect* const StoneEffect::ICE_CREAM = stoneEffectNamed("effect_ice_cream");
// The constant and its text differ: the search needs "effect_claw".
constinit const StoneEffect* const StoneEffect::CLEW = stoneEffectNamed("effect_claw");
constinit const StoneEffect* const StoneEffect::MILK_2 = stoneEffectNamed("effect_milk_2");
constinit const StoneEffect* const StoneEffect::MILK_3 = stoneEffectNamed("effect_milk_3");
constinit const StoneEffect* const StoneEffect::SQUARE_BOMB = stoneEffectNamed("effect_square_bomb");
constinit const StoneEffect* const StoneEffect::SQUARE_VERTICAL = stoneEffectNamed("effect_square_vertical");
constinit const StoneEffect* const StoneEffect::SQUARE_HORIZONTAL = stoneEffectNamed("effect_square_horizontal");
constinit const StoneEffect* const StoneEffect::SQUARE_DIAGONAL = stoneEffectNamed("effect_square_diagonal");
constinit const StoneEffect* const StoneEffect::SQUARE_SQUARE = stoneEffectNamed("effect_square_square");
constinit const StoneEffect* const StoneEffect::SUPER_BOMB = stoneEffectNamed("super_bomb");
constinit const StoneEffect* const StoneEffect::SWIPE = stoneEffectNamed("effect_swipe");
constinit const StoneEffect* const StoneEffect::KEY = stoneEffectNamed("effect_key");
constinit const StoneEffect* const StoneEffect::ENERGY = stoneEffectNamed("effect_energy");
constinit const StoneEffect* const StoneEffect::CLIMB = stoneEffectNamed("effect_climb");
constinit const StoneEffect* const StoneEffect::FLOWER_1 = stoneEffectNamed("effect_flower_1");
constinit const StoneEffect* const StoneEffect::FLOWER_2 = stoneEffectNamed("effect_flower_2");
constinit const StoneEffect* const StoneEffect::FLOWER_3 = stoneEffectNamed("effect_flower_3");
constinit const StoneEffect* const StoneEffect::MOTION_1 = stoneEffectNamed("effect_motion_1");
constinit const StoneEffect* const StoneEffect::MOTION_2 = stoneEffectNamed("effect_motion_2");
constinit const StoneEffect* const StoneEffect::MOTION_3 = stoneEffectNamed("effect_motion_3");
constinit const StoneEffect* const StoneEffect::MOTION_4 = stoneEffectNamed("effect_motion_4");
constinit const StoneEffect* const StoneEffect::MOTION_5 = stoneEffectNamed("effect_motion_5");
constinit const StoneEffect* const StoneEffect::VIRTUAL_LINE = stoneEffectNamed("effect_line");
constinit const StoneEffect* const StoneEffect::MARK = stoneEffectNamed("mark");

// Unknown and hidden names both end as NONE, so the result can be used without a null check. For
// example, "effect_bomb" gives BOMB, but "effect_bomb_big" gives NONE although the table has it.
const StoneEffect* StoneEffect::getEffect(std::string_view effectName) {
    // Merged bonuses only arise on boards, so level files and settings can't name them.
    static const std::array hidden = {
        BIG_BOMB,      CLEW,       SQUARE_BOMB, SQUARE_VERTICAL, SQUARE_HORIZONTAL, SQUARE_DIAGONAL,
        SQUARE_SQUARE, SUPER_BOMB, MARK};
    // The table search finds hidden effects as well, so they have to be sorted out afterwards by
    // address.
    const StoneEffect* effect = stoneEffectNamed(effectName);
    return effect && std::ranges::find(hidden, effect) == hidden.end() ? effect : NONE;
}

// Kind 1 is at index 0 and kind 5 at index 4. The range is checked before the cast, because for 0
// the index -1 would turn into a huge unsigned number.
const StoneEffect* StoneEffect::getMotionEffect(int subType) {
    static const std::array kinds = {MOTION_1, MOTION_2, MOTION_3, MOTION_4, MOTION_5};
    return subType >= 1 && subType <= std::ssize(kinds) ? kinds[static_cast<size_t>(subType - 1)] : nullptr;
}

}  // namespace game::match3
