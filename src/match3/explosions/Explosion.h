#pragma once

#include "match3/explosions/ExplosionEffect.h"

namespace game::match3 {

class GameStone;

/// The explosion of one stone, in the tree of those that it causes.
class Explosion {
public:
    explicit Explosion(GameStone* stone, const ExplosionEffect* kind = nullptr)
        : effect(kind ? kind : ExplosionEffect::NONE), _stone(stone) {}

    GameStone* stone() const { return _stone; }

    const ExplosionEffect* effect;

private:
    GameStone* _stone;
};

}  // namespace game::match3
