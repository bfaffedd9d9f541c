// Effects of the super stone (the colour bomb).
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// The super stone itself, in the colour that it destroys.
void effectSuperFlash(EffectKit& kit, const match3::Explosion& explosion);
/// A flash flies from the super stone to one of its targets.
void effectSuperChildFlash(EffectKit& kit, const match3::Explosion& explosion);
/// Two super stones swapped with each other.
void effectSuperSuper(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
