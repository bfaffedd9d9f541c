// Balls of ice cream that roll over the board, along the ways of match3/explosions/iceCreamWays.h.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A large one, three cells wide. The stones that it eats stick to it.
void effectIceCreamRoll(EffectKit& kit, const match3::Explosion& explosion);
/// A small one, which leaves bonuses behind.
void effectIceCreamRollBonus(EffectKit& kit, const match3::Explosion& explosion);
/// With a colour bomb: a giant cone in the middle of the board, and then the sweep.
void effectIceCreamSuper(EffectKit& kit, const match3::Explosion& explosion);

/// Large ones cross the whole board, the first of them after so many seconds. Where an explosion is given, each
/// carries the stones of its children.
void showSweep(EffectKit& kit, float startDelay, const match3::Explosion* carried);

/// Whether the stone of an explosion that has happened was a plain one under a large ball. It doesn't burst then.
bool isEaten(const match3::Explosion& explosion);

}  // namespace game::board_view
