#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A rabbit flies up from below the screen, deals with the stone as match3::getWandAction() says, and flies back. One
/// who is still there from the last wand goes at once.
void effectWand(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
