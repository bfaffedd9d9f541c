// The stones beside an explosion give way and come back. Those that fall or are shuffled go on with that.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// Those on both sides of the line through the stone, away from it, and the far ones later.
void applyExplosionLine(const EffectKit& kit, const match3::GameStone& stone, const match3::Direction* line);
/// Those around the stone, and the far ones less.
void applyBombExplosionForce(const EffectKit& kit, const match3::GameStone& stone);

}  // namespace game::board_view
