// The flights of start boosters to their targets, from where StartBoostersView has thrown them.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

void effectSquareStartBooster(EffectKit& kit, const match3::Explosion& explosion);
/// The bonus that will take the target's place.
void effectSpawnStartBooster(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
