// Projectiles that fly from a stone with a ranged effect to one of its targets, which explodes as they arrive.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A key flies to a lock, a ghost or a road.
void effectKeyChild(EffectKit& kit, const match3::Explosion& explosion);
void effectHornChild(EffectKit& kit, const match3::Explosion& explosion);
/// Energy flies to a stone that travels along a road, and follows it as it moves.
void effectEnergyChild(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
