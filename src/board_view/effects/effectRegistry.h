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

/// Of a stone that explodes, or of what flies to it before.
using StoneEffectShow = void (*)(EffectKit& kit, const match3::Explosion& explosion);
/// Of something that happens on a cell.
using ConcreteEffectShow = void (*)(EffectKit& kit, const CellEffect& effect);

// Null for an id of which there is nothing to see or hear.

StoneEffectShow getStoneEffect(const match3::ExplosionEffect* id);
StoneEffectShow getStoneStartEffect(const match3::StartEffect* id);
ConcreteEffectShow getConcreteEffect(const match3::ConcreteEffect* id);

}  // namespace game::board_view
