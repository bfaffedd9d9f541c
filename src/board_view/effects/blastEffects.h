// Effects of the bonuses that clear lines and areas. The stones that they hit burst by themselves, the far ones later.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

void effectHorizontal(EffectKit& kit, const match3::Explosion& explosion);
void effectVertical(EffectKit& kit, const match3::Explosion& explosion);
void effectCross(EffectKit& kit, const match3::Explosion& explosion);
void effectDiagonal(EffectKit& kit, const match3::Explosion& explosion);
void effectCrossDiagonal(EffectKit& kit, const match3::Explosion& explosion);
/// Three rows and three columns.
void effectBigCross(EffectKit& kit, const match3::Explosion& explosion);

void effectBomb(EffectKit& kit, const match3::Explosion& explosion);
void effectBigBomb(EffectKit& kit, const match3::Explosion& explosion);
/// Only plays a sound.
void effectRune(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
