// Effects of what lies on a cell, and of what comes over its stone.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

// Something breaks.

void effectIce(EffectKit& kit, const CellEffect& effect);
void effectPuddle(EffectKit& kit, const CellEffect& effect);
void effectInk(EffectKit& kit, const CellEffect& effect);

// Something comes.

/// A blot that flew here has landed.
void effectInkCreateFromSpot(EffectKit& kit, const CellEffect& effect);
void effectInkElementCreate(EffectKit& kit, const CellEffect& effect);
/// The inkwell itself, as it spits.
void effectInkwellSpread(EffectKit& kit, const CellEffect& effect);
void sandCreateEffect(EffectKit& kit, const CellEffect& effect);
void effectColorChange(EffectKit& kit, const CellEffect& effect);

/// Points the way by which a rune leaves.
void runeArrowEffect(EffectKit& kit, const CellEffect& effect);

/// The clip of ink that comes ("Create") or goes ("Destroy"). The last layer has a look of its own on some stones.
std::string inkElementClip(const match3::GameStone* stone, std::string_view change, int level);

}  // namespace game::board_view
