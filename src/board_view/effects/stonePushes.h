// The stones beside an explosion give way and come back. Stones that are falling or being shuffled aren't interrupted.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// Pushes the stones on both sides of the line through the stone away from it, the far ones later.
void applyExplosionLine(const EffectKit& kit, const match3::GameStone& stone, const match3::Direction* line);
/// Pushes the stones around the stone, the far ones less.
void applyBombExplosionForce(const EffectKit& kit, const match3::GameStone& stone);

}  // namespace game::board_view
