#pragma once

#include "match3/mechanics/CycleEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Sets platforms off by buttons and levers.
class PlatformTrigerStonesController : public CycleEndMechanicBase {
public:
    virtual void setupSource() {}
    virtual void update(Explosion*) {}
};

}  // namespace game::match3
