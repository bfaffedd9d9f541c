/*
 * Gives inkwells two hooks with empty bodies, so calling them has no effect until a subclass
 * overrides them.
 */
#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class Explosion;

/// Spills inkwells.
class InkwellController : public CycleStartEndMechanicBase {
public:
    virtual void updateInk(Explosion*) {}
    virtual void updateInkwellCount(bool /*force*/) {}
};

}  // namespace game::match3
