#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A button or a lever has fired: a flash runs from it to each platform with its id that has somewhere to go, and these
/// glow until the flashes end.
void effectTrigerFlash(EffectKit& kit, const match3::GameStone& stone);

}  // namespace game::board_view
