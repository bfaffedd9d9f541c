// Balls of ice cream that roll over the board, along the paths of match3/explosions/iceCreamWays.h.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A large ball, three cells wide. The stones that it eats stick to it.
void effectIceCreamRoll(EffectKit& kit, const match3::Explosion& explosion);
/// A small ball, which leaves bonuses behind.
void effectIceCreamRollBonus(EffectKit& kit, const match3::Explosion& explosion);
/// With a colour bomb: a giant cone in the middle of the board, and then the sweep.
void effectIceCreamSuper(EffectKit& kit, const match3::Explosion& explosion);

/// Large balls cross the whole board, the first after `startDelay` seconds. If an explosion is given, they carry the
/// stones of its children.
void showSweep(EffectKit& kit, float startDelay, const match3::Explosion* carried);

/// Whether a finished explosion's stone was a plain one under a large ball, in which case it doesn't burst.
bool isEaten(const match3::Explosion& explosion);

}  // namespace game::board_view
