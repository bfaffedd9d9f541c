// Effects of the stone of all colours.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// The stone itself, in the colour that it takes with it.
void effectSuperFlash(EffectKit& kit, const match3::Explosion& explosion);
/// A flash flies from it to one of the stones that it takes.
void effectSuperChildFlash(EffectKit& kit, const match3::Explosion& explosion);
/// Two of them, swapped into each other.
void effectSuperSuper(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
