// The lollipop rises from the bottom of the board, on the side away from its target, and shoots flashes from its head.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// Shoots at the stone, and at all that explode with it.
void effectLollipop(EffectKit& kit, const match3::Explosion& explosion);
/// Shoots at a colour bomb, which clears the board.
void effectLollipopSuper(EffectKit& kit, const match3::Explosion& explosion);
/// Shoots at an ice cream, which sweeps the board.
void effectLollipopIceCream(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
