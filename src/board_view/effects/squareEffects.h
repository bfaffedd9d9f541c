// Squares don't explode where they are: each flies to a target that the rules chose. Most of these are shown for the
// target's explosion, whose parent is that of the square.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

void effectSquareChild(EffectKit& kit, const match3::Explosion& explosion);
/// A square that was swapped with another bonus carries that bonus.
void effectSquareBonusChild(EffectKit& kit, const match3::Explosion& explosion);
/// One of the squares launched by a pair of squares. A target that survives it wobbles.
void effectSquareSquareChild(EffectKit& kit, const match3::Explosion& explosion);

// With the perk, plain squares carry bombs.
void effectSquareBonusPerkChild(EffectKit& kit, const match3::Explosion& explosion);
void effectSquareSquareChildPerk(EffectKit& kit, const match3::Explosion& explosion);

/// Squares with bombs come from the sides of the screen, one for each child of this explosion.
void effectPerkSquareBonus(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
