#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Leads wolves to their prey.
class WolfController : public CycleStartEndMechanicBase {
public:
    virtual void setupSource() {}
    /// Whether an explosion may hit its stone.
    virtual bool availableExplode(Explosion*) { return true; }
    virtual void update(Explosion*) {}
};

}  // namespace game::match3
