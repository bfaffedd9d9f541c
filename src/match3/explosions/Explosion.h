#pragma once

#include <vector>

#include "match3/explosions/ExplosionEffect.h"
#include "match3/explosions/Score.h"

namespace game::match3 {

class ConcreteEffect;
class GameStone;

/// The explosion of one stone, in the tree of those that it causes. Lives in its board's arena.
class Explosion {
public:
    explicit Explosion(GameStone* stone, const ExplosionEffect* kind = nullptr)
        : effect(kind ? kind : ExplosionEffect::NONE), _stone(stone) {}

    GameStone* stone() const { return _stone; }

    /// By what it was caused: the kind of its match's first explosion, else that of its parent; NONE for a root.
    const ExplosionEffect* parentEffect() const {
        return parentCombinationEffect ? parentCombinationEffect
               : parentExplosion       ? parentExplosion->effect
                                       : ExplosionEffect::NONE;
    }

    /// Seconds from its parent's explosion to this one.
    float delay() const { return _delay; }
    void addDelaySec(float seconds) { _delay += seconds; }

    /// Never null.
    const ExplosionEffect* effect;
    /// Those it causes.
    std::vector<Explosion*> explosions;
    /// Null for a root.
    Explosion* parentExplosion = nullptr;
    /// Set only for the stones around a match's centre.
    const ExplosionEffect* parentCombinationEffect = nullptr;

    /// Fired late by its mechanic, together with these others.
    bool delayedExplosion = false;
    std::vector<Explosion*> delayedTogether;

    /// Of two bonuses swapped together.
    bool isSuper = false;
    /// Which groups of neighbouring barriers may break, a bit for each.
    int barrierExploderFlag = 15;

    /// Its match made a bonus: this one, which comes in the place of one of the stones.
    bool isBonus = false;
    GameStone* createdBonus = nullptr;

    /// What exploding the stone's cell produced; null for nothing.
    const ConcreteEffect* cellExplosion = nullptr;
    std::vector<Score> scores;

    /// The last search through its tree that came by.
    unsigned lastSearch = 0;

private:
    GameStone* _stone;
    float _delay = 0;
};

}  // namespace game::match3
