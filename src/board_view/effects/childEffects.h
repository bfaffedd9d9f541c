// What flies from a stone that works from afar to one of its targets, which explodes as it arrives.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// To a lock, a ghost or a road.
void effectKeyChild(EffectKit& kit, const match3::Explosion& explosion);
void effectHornChild(EffectKit& kit, const match3::Explosion& explosion);
/// To a stone that travels along a road, wherever it goes meanwhile.
void effectEnergyChild(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
