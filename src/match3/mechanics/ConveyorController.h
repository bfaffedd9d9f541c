#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Carries stones along conveyors.
class ConveyorController : public CycleStartEndMechanicBase {
public:
    virtual void setupSource() {}
    virtual void update(Explosion*) {}
};

}  // namespace game::match3
