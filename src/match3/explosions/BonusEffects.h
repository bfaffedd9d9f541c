// What follows when a stone with a bonus explodes.
#pragma once

namespace game::match3 {

class ExplosionEffect;
class StartEffect;
class StoneEffect;

struct BonusEffect {
    const StoneEffect* effect;
    /// The explosion effect of the bonus stone itself.
    const ExplosionEffect* explosionEffect;
    /// The start effect of the stones that it hits; null for none.
    const StartEffect* startEffect = nullptr;
    /// A square that was swapped with another bonus carries that bonus, or NONE after a second square. Null for all
    /// other bonuses.
    const StoneEffect* carried = nullptr;
    /// Its targets may include stones that can't be destroyed now.
    bool explodeIndestructable = false;
};

/// Null for an effect that hits nothing beside its stone.
const BonusEffect* findBonusEffect(const StoneEffect* effect);

}  // namespace game::match3
