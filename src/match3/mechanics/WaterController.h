#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Spreads water.
class WaterController : public CycleStartEndMechanicBase {
public:
    virtual void update(Explosion*) {}
    virtual void updateWaterCount(bool /*force*/, bool /*onInitialise*/) {}
};

}  // namespace game::match3
