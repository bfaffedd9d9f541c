// Effects of boosters and other things that come from outside the board.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// The sword flies in from the lower right, strikes the cell and leaves downwards.
void effectExcalibur(EffectKit& kit, const match3::Explosion& explosion);
/// A rocket for each target, from the left or the right edge of the screen.
void effectBossAIBonus(EffectKit& kit, const match3::Explosion& explosion);

/// A paw comes down on the target just before it explodes.
void effectPawChild(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
