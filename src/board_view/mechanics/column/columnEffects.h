// Effects of columns. They show nothing on a cell without one.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// The part on the cell cracks; the effect's level is the one that it had.
void effectColumnDamage(EffectKit& kit, const CellEffect& effect);
/// All parts of the cell's column crumble.
void effectColumnDestroy(EffectKit& kit, const CellEffect& effect);

}  // namespace game::board_view
