// Which effect shows which id. How long the rules wait for each is the other half of this table:
// match3::EffectsConfiguration.
#pragma once

namespace game::match3 {
class ConcreteEffect;
class Explosion;
class ExplosionEffect;
class StartEffect;
}  // namespace game::match3

namespace game::board_view {

class EffectKit;
struct CellEffect;

/// Shows a stone's explosion, or what flies to the stone before it.
using StoneEffectShow = void (*)(EffectKit& kit, const match3::Explosion& explosion);
/// Shows something that happens on a cell.
using ConcreteEffectShow = void (*)(EffectKit& kit, const CellEffect& effect);

// These return null for an id that has neither picture nor sound.

StoneEffectShow getStoneEffect(const match3::ExplosionEffect* id);
StoneEffectShow getStoneStartEffect(const match3::StartEffect* id);
ConcreteEffectShow getConcreteEffect(const match3::ConcreteEffect* id);

}  // namespace game::board_view
