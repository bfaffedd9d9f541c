// Effects of what lies on a cell, and of what comes over its stone.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

// Effects of something breaking.

void effectIce(EffectKit& kit, const CellEffect& effect);
void effectPuddle(EffectKit& kit, const CellEffect& effect);
void effectInk(EffectKit& kit, const CellEffect& effect);

// Effects of something appearing.

/// A blot that flew here has landed.
void effectInkCreateFromSpot(EffectKit& kit, const CellEffect& effect);
void effectInkElementCreate(EffectKit& kit, const CellEffect& effect);
/// The inkwell itself, as it spits.
void effectInkwellSpread(EffectKit& kit, const CellEffect& effect);
void sandCreateEffect(EffectKit& kit, const CellEffect& effect);
void effectColorChange(EffectKit& kit, const CellEffect& effect);

/// An arrow in the direction in which a rune leaves.
void runeArrowEffect(EffectKit& kit, const CellEffect& effect);

/// The id of the clip for ink that appears ("Create") or disappears ("Destroy"). The last layer has a look of its own
/// on some stones.
std::string inkElementClip(const match3::GameStone* stone, std::string_view change, int level);

}  // namespace game::board_view
