#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Spreads sand.
class SandController : public CycleStartEndMechanicBase {
public:
    virtual void update(Explosion*) {}
    virtual void updateSandCount(bool /*force*/, bool /*onInitialise*/) {}
};

}  // namespace game::match3
