// Effects of plain stones, and of bonuses that act at a distance.
#pragma once

#include "board_view/effects/EffectKit.h"

namespace game::board_view {

/// A burst in the stone's colour. The further a cascade goes, the higher it sounds.
void effectStoneExplosion(EffectKit& kit, const match3::Explosion& explosion);
/// Only plays a sound, and in a cascade not even that.
void effectInvisible(EffectKit& kit, const match3::Explosion& explosion);
/// A key or an energy goes off.
void effectSparkle(EffectKit& kit, const match3::Explosion& explosion);

/// A bubble of milk is hit; the last one bursts.
void effectMilk(EffectKit& kit, const match3::Explosion& explosion);
/// A stone makes room for one that is put in its place.
void effectSpawnStone(EffectKit& kit, const match3::Explosion& explosion);

}  // namespace game::board_view
