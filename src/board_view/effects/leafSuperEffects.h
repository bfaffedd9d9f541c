// Another look for the super stone: it bursts, and a leaf flies from it to each stone that it takes. This game's
// effectRegistry has the flashes of superEffects.h instead; these fit the same rows.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// The super stone itself, alone or swapped with any other bonus.
void effectSuper(EffectKit& kit, const match3::Explosion& explosion);
/// The leaf, before the explosion of the stone that it flies to.
void effectSuperChild(EffectKit& kit, const match3::Explosion& explosion);
/// Seconds for which match3::EffectsConfiguration must then let that explosion wait.
float getSuperChildDuration(const match3::Explosion& explosion);

}  // namespace game::board_view
