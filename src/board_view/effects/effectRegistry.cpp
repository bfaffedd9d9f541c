/*
 * Maps the effect ids of the rules to the functions that draw them. Three lookups, one for each
 * family of ids, hold their own constant table and share one linear search, which compares ids by
 * address. The caller gets a plain function pointer and calls it with the kit and the explosion or
 * cell effect; nothing is drawn or played during the lookup itself. An id without a row yields
 * null, so a caller has to test the result before calling it.
 */
#include "board_view/effects/effectRegistry.h"

#include <algorithm>

#include "board_view/effects/blastEffects.h"
#include "board_view/effects/boosterEffects.h"
#include "board_view/effects/cellEffects.h"
#include "board_view/effects/childEffects.h"
#include "board_view/effects/iceCreamEffects.h"
#include "board_view/effects/lollipopEffects.h"
#include "board_view/effects/plainEffects.h"
#include "board_view/effects/squareEffects.h"
#include "board_view/effects/superEffects.h"
#include "board_view/effects/wandEffect.h"
#include "board_view/mechanics/column/columnEffects.h"
#include "board_view/mechanics/start_boosters/startBoosterEffects.h"
#include "board_view/mechanics/wolf/wolfEffects.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::ConcreteEffect;
using match3::Explosion;
using match3::ExplosionEffect;
using match3::StartEffect;

namespace {

// One line of a table. Show is a function pointer type, which lets the search return null for a
// missing id.
template <class Id, class Show>
struct Row {
    // Ids are compared as pointers, so a row matches the very object that the rules hand over and
    // not an equal copy of it.
    const Id* id;
    Show show;
};

// The array is taken by reference so that N is deduced from it. A table can therefore gain or lose
// rows without a count to keep in step.
template <class Id, class Show, size_t N>
Show find(const Row<Id, Show> (&rows)[N], const Id* id) {
    // The search runs from the top and stops at the first match. If an id were listed twice, the
    // later row would have no effect.
    const auto found = std::ranges::find(rows, id, &Row<Id, Show>::id);
    return found != std::end(rows) ? found->show : nullptr;
}

}  // namespace

/// MARK, CHEST, PAW, SQUARE, SWIPE, EXCALIBUR and LOLLIPOP have nothing of their own: their children show them.
/// CLIMB_FLY is shown by the ClimbViews.
StoneEffectShow getStoneEffect(const ExplosionEffect* id) {
    using Id = ExplosionEffect;
    // Several ids may share one function: SUPER_LINE and SUPER_BOMB both give effectSuperFlash,
    // while MARK matches no row and gives null. KEY and ENERGY show a sparkle here; the flights of
    // KEY_CHILD and ENERGY_CHILD are found in the table of start effects.
    static const Row<Id, StoneEffectShow> ROWS[] = {
        {Id::NONE, effectStoneExplosion},
        {Id::NONE_OUT_CELL, effectStoneExplosion},
        {Id::BARRIER, effectStoneExplosion},
        {Id::DESTROY_BONUSES, effectStoneExplosion},
        {Id::GLASS, effectStoneExplosion},
        {Id::INKWELL, effectStoneExplosion},
        {Id::INVISIBLE, effectInvisible},
        {Id::NONE_OUT_CELL_INVISIBLE, effectInvisible},
        {Id::COMBINE_TWEEN, effectInvisible},
        {Id::KEY, effectSparkle},
        {Id::ENERGY, effectSparkle},

        {Id::HORIZONTAL, effectHorizontal},
        {Id::VERTICAL, effectVertical},
        {Id::CROSS, effectCross},
        {Id::DIAGONAL, effectDiagonal},
        {Id::CROSS_DIAGONAL, effectCrossDiagonal},
        {Id::BIG_CROSS, effectBigCross},
        {Id::BOMB, effectBomb},
        {Id::BIG_BOMB, effectBigBomb},
        {Id::RUNE, effectRune},

        {Id::SUPER, effectSuperFlash},
        {Id::SUPER_LINE, effectSuperFlash},
        {Id::SUPER_DIAGONAL, effectSuperFlash},
        {Id::SUPER_SQUARE, effectSuperFlash},
        {Id::SUPER_BOMB, effectSuperFlash},
        {Id::SUPER_SUPER, effectSuperSuper},

        {Id::ICE_CREAM_ROLL, effectIceCreamRoll},
        {Id::ICE_CREAM_ROLL_BONUS, effectIceCreamRollBonus},
        {Id::ICE_CREAM_SUPER, effectIceCreamSuper},
        {Id::PERK_SQUARE_BONUS, effectPerkSquareBonus},

        {Id::BOSS_AI_BONUS, effectBossAIBonus},
        {Id::MILK, effectMilk},
        {Id::SPAWN_STONE, effectSpawnStone},
    };
    return find(ROWS, id);
}

/// CROSS_CHILD isn't listed, because it only waits.
StoneEffectShow getStoneStartEffect(const StartEffect* id) {
    using Id = StartEffect;
    // These ids are of another type than those above, so the compiler rejects a row put into the
    // wrong table. The functions have the same signature in both, however, so a wrong function in
    // a row would compile.
    static const Row<Id, StoneEffectShow> ROWS[] = {
        {Id::SUPER_CHILD, effectSuperChildFlash},
        {Id::KEY_CHILD, effectKeyChild},
        {Id::HORN_CHILD, effectHornChild},
        {Id::EXCALIBUR, effectExcalibur},

        {Id::SQUARE_CHILD, effectSquareChild},
        {Id::SQUARE_BONUS_CHILD, effectSquareBonusChild},
        {Id::SQUARE_SQUARE_CHILD, effectSquareSquareChild},
        {Id::SQUARE_BONUS_CHILD_PERK, effectSquareBonusPerkChild},
        {Id::SQUARE_SQUARE_CHILD_PERK, effectSquareSquareChildPerk},
        {Id::SQUARE_START_BOOSTER, effectSquareStartBooster},
        {Id::ENERGY_CHILD, effectEnergyChild},
        {Id::LOLLIPOP, effectLollipop},
        {Id::LOLLIPOP_SUPER, effectLollipopSuper},
        {Id::LOLLIPOP_ICE_CREAM, effectLollipopIceCream},

        {Id::PAW_CHILD, effectPawChild},
        {Id::SPAWN_START_BOOSTER, effectSpawnStartBooster},
        {Id::WAND, effectWand},
        {Id::WOLF_CHILD, effectWolfEatChild},
    };
    return find(ROWS, id);
}

/// PUDDLE_CREATE, INK_CREATE, PORTAL_IN, POSTER, FLOWER_TO_PANEL, WAND and HORN are shown by the cells and the stones
/// themselves.
ConcreteEffectShow getConcreteEffect(const ConcreteEffect* id) {
    using Id = ConcreteEffect;
    // The functions here take a CellEffect instead of an explosion. ICE and ICE_DESTROYED share
    // effectIce.
    static const Row<Id, ConcreteEffectShow> ROWS[] = {
        {Id::ICE, effectIce},
        {Id::ICE_DESTROYED, effectIce},
        {Id::PUDDLE, effectPuddle},
        {Id::INK, effectInk},
        {Id::INK_CREATE_FROM_SPOT, effectInkCreateFromSpot},
        {Id::INK_ELEMENT_CREATE, effectInkElementCreate},
        {Id::INKWELL_SPREAD, effectInkwellSpread},
        {Id::SAND_CREATE, sandCreateEffect},
        {Id::COLOR, effectColorChange},
        {Id::RUNE_ARROW, runeArrowEffect},
        {Id::COLUMN_DAMAGE, effectColumnDamage},
        {Id::COLUMN_DESTROY, effectColumnDestroy},
    };
    return find(ROWS, id);
}

}  // namespace game::board_view
