#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Moves platforms and what lies on them.
class PlatformController : public CycleStartEndMechanicBase {
public:
    virtual void setupSource() {}
    virtual void update(Explosion*) {}
};

}  // namespace game::match3
