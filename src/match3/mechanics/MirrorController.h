#pragma once

#include "platform/base/Object.h"

namespace game::match3 {

class Explosion;
class GameStone;

/// Mirrors stones.
class MirrorController : public Object {
public:
    virtual void setupSource() {}
    virtual void update(Explosion*) {}
    virtual void updateMirrors() {}
    virtual void updateAllStones() {}
    virtual void updateStone(GameStone*, bool /*updateView*/) {}
    /// Two bonuses are swapped together: one mirror serves both.
    virtual void superComboStones(GameStone*, GameStone*) {}
};

}  // namespace game::match3
