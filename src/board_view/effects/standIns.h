// In the place of the squares' and the ice creams' own effects, until those are built.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

void standInTweenSquare(EffectAnimation& clip, Point from, Point to, float seconds);

void standInSquareChild(EffectKit& kit, const match3::Explosion& explosion);
void standInIceCreamRoll(EffectKit& kit, const match3::Explosion& explosion);
void standInIceCreamSuper(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
