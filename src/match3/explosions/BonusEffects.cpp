/*
 * Looks up what a stone's bonus sets off when it explodes: the explosion effect, the start effect
 * of the stones it hits, and the extra rules of squares, keys and energy. The lookup compares
 * pointers, so an effect is found only by the shared StoneEffect object itself.
 */
#include "match3/explosions/BonusEffects.h"

#include <algorithm>

#include "match3/board/StartEffect.h"
#include "match3/board/StoneEffect.h"
#include "match3/explosions/ExplosionEffect.h"

namespace game::match3 {

namespace {

using E = StoneEffect;
using K = ExplosionEffect;
using S = StartEffect;

const BonusEffect EFFECTS[] = {
    {E::HORIZONTAL, K::HORIZONTAL},
    {E::VERTICAL, K::VERTICAL},
    {E::BOMB, K::BOMB},
    {E::BIG_BOMB, K::BIG_BOMB},
    {E::SUPER, K::SUPER, S::SUPER_CHILD},
    {E::ICE_CREAM, K::ICE_CREAM_ROLL},
    {E::SUPER_BOMB, K::SUPER_BOMB, S::SUPER_CHILD},
    {E::SQUARE, K::SQUARE, S::SQUARE_CHILD},
    {E::DIAGONAL, K::DIAGONAL},
    {E::KEY, K::KEY, S::KEY_CHILD, nullptr, true},
    {E::ENERGY, K::ENERGY, S::ENERGY_CHILD, nullptr, true},
    {E::MILK_2, K::MILK},
    {E::MILK_3, K::MILK},
    {E::SQUARE_BOMB, K::SQUARE, S::SQUARE_BONUS_CHILD, E::BOMB},
    {E::SQUARE_HORIZONTAL, K::SQUARE, S::SQUARE_BONUS_CHILD, E::HORIZONTAL},
    {E::SQUARE_VERTICAL, K::SQUARE, S::SQUARE_BONUS_CHILD, E::VERTICAL},
    {E::SQUARE_DIAGONAL, K::SQUARE, S::SQUARE_BONUS_CHILD, E::DIAGONAL},
    {E::SQUARE_SQUARE, K::SQUARE, S::SQUARE_SQUARE_CHILD, E::NONE},
};

}  // namespace

const BonusEffect* findBonusEffect(const StoneEffect* effect) {
    const auto found = std::ranges::find(EFFECTS, effect, &BonusEffect::effect);
    // For an array the iterator is a plain pointer into the static table, so callers may keep it.
    // The end is turned into null because it must not be dereferenced.
    return found != std::end(EFFECTS) ? found : nullptr;
}

}  // namespace game::match3
